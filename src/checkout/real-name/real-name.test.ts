/*
 * Checks the ID number helpers directly, and the identity pages through the opened app. The page
 * cases fill in and tap as a shopper would, then compare what the page shows with what the fake
 * shop stored or received.
 */
import { expect, it } from 'vitest'
import { navigateTo } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'
import { stallReply } from '@/testing/stall'
import { isIdCard, maskIdCard } from './id-card'

// Either case of the final X passes. Month and day are checked by range only, so 0230 passes,
// while month 13 and day 00 fail. Seventeen characters or a trailing space fail too.
it.each([
  ['310115199205183421', true],
  ['11010119900230123x', true],
  ['31011519921318342X', false],
  ['310115199205003421', false],
  ['31011519920518342', false],
  ['110101199002301234 ', false],
])('validates the ID number %s: %s', (text, is) => expect(isIdCard(text)).toBe(is))

it('masks the middle of an ID number', () => {
  // Only the seventeen digits match: three stay, ten become eleven asterisks, four stay, and the X
  // follows untouched.
  expect(maskIdCard('11010119900230123X')).toBe('110***********0123X')
  expect(maskIdCard('310115199205183421')).toBe('310***********3421')
})

it('adds an identity once, and returns the chosen one without persisting it', async () => {
  const { shop, storage } = await openApp('/pages/user/user', { as: 'xin' })
  navigateTo('/pages_user/realCert/realCert', { fromSubmit: 1 })
  await page.settle()
  await page.tap('添加实名认证')
  await page.fill('姓名', '陈新')
  await page.fill('手机号', '13700137000')
  // This first attempt must store nothing, as `saved` below may hold only one identity.
  await page.fill('身份证号', '123')
  await page.tap('保存')
  expect(page.toast()).toBe('请输入正确的身份证号')
  await page.fill('身份证号', '310115199205183421')
  await page.choose('上传身份证人像面', new File(['a'], 'front.png', { type: 'image/png' }))
  await page.choose('上传身份证国徽面', new File(['b'], 'back.png', { type: 'image/png' }))
  await page.tap('保存')
  const saved = shop.realNames.of(shop.people.xin)
  // Different file names show that each photo ends up in its own field.
  expect(saved.map(one => [one.id_card_front_img, one.id_card_back_img].map(address => shop.files.at(address).name))).toEqual([['front.png', 'back.png']])

  await page.tap('使用此实名')
  expect(page.path()).toBe('/pages/user/user')
  // The next page gets the identity under `realCert`, yet its number must not reach
  // `localStorage`.
  expect(JSON.stringify(localStorage)).not.toContain('310115199205183421')
  expect(storage.take('realCert')).toMatchObject({ true_name: '陈新' })
})

it('sends an edited record back as it came, apart from the change', async () => {
  // The numeric phone, the null photo, the textual default and the extra `user_id` must all
  // survive the form. The back photo is absent, and is sent as an empty string.
  const record = { id: '7', true_name: '陈新', user_phone: 13700137000, id_card: '310115199205183421', id_card_front_img: null, default: '1', user_id: 3 }
  const { shop } = await openApp('/pages_user/realCert/newRealCert?id=7', { as: 'xin', shop: shop => shop.fail('api/v2/showIdCard', { reply: { code: 200, data: record } }) })
  await page.fill('姓名', '陈欣')
  await page.tap('保存')
  expect(shop.received.find(({ path }) => path === '/api/v2/editIdCard')?.params).toEqual({ ...record, true_name: '陈欣', id_card_back_img: '' })
})

it('keeps a new default identity, though an earlier reading of the list ends last', async () => {
  const { shop } = await openApp('/pages_user/realCert/realCert', { as: 'lin', shop: ({ realNames, people }) => void realNames.add(people.lin, { true_name: '林大海', user_phone: '13900001111', id_card: '11010119900230123X', id_card_front_img: '', id_card_back_img: '', default: 0 }) })
  await page.tap('林大海')
  await page.fill('姓名', '林大洋')
  // Holds back the list's reply until `reading()` is called, after the new default has been
  // tapped.
  const reading = stallReply('api/v2/idCardList')
  await page.tap('保存')
  const marks = () => [...page.element().querySelectorAll('[role=radio]')].map(mark => mark.getAttribute('aria-checked'))
  await page.tapElement('[role=radio]', 1)
  await reading()
  // The late reply must not undo the tap: the second identity stays the default on the page and in
  // the shop, and the new name is shown.
  expect([marks(), page.has('林大洋'), shop.realNames.of(shop.people.lin).map(one => one.default)]).toEqual([['false', 'true', 'false'], true, [0, 1, 0]])
})
