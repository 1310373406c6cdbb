/*
 * Runs the address pages in a demo app: choosing an address for checkout or a prize, setting the
 * default, and adding or correcting one. Many tests stall or lose a request to fix the order in
 * which replies arrive, then compare the screen with the shop's records. Pages are opened either
 * directly by path or from the user page, which leaves a page to return to.
 */
import { expect, it, vi } from 'vitest'
import { navigateTo } from '@/kit/stack'
import { openApp, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallReply, stallRequest } from '@/testing/stall'

const BOOK = '/pages_user/address/address_list'
const cards = () => [...page.element().querySelectorAll<HTMLButtonElement>('.choose')]

it('returns the chosen address to checkout, and disables undeliverable ones', async () => {
  const { shop, storage } = await openApp('/pages/user/user', { as: 'lin' })
  // The variant and the quantity come along so that the list can tell which addresses the goods
  // can be delivered to. The last two are disabled for this one.
  navigateTo(BOOK, { specSku: shop.seeds.goods.redWine.variants[0].key, goodsNum: 1 })
  await page.settle()
  expect(cards().map(card => card.disabled)).toEqual([false, false, true, true])
  cards()[1].click()
  await page.settle()
  expect(page.path()).toBe('/pages/user/user')
  expect(storage.take('selectAddress')).toMatchObject({ address: '文三路90号3幢501室' })
  // Addresses are never persisted.
  expect(JSON.stringify(localStorage)).not.toContain('文三路')
})

it('keeps addresses, which hold ID numbers, out of the browser\'s cache', async () => {
  const { shop } = await openApp('/pages/user/user', { as: 'lin' })
  const fetch = vi.spyOn(globalThis, 'fetch')
  navigateTo(BOOK, { addressManagename: 1 })
  await page.settle()
  navigateTo('/pages_user/address/address_update', { id: shop.addresses.of(shop.people.lin)[0].id })
  await page.settle()
  // Two requests match, one for the list and one for the single address being edited, and both
  // must bypass the HTTP cache.
  expect(fetch.mock.calls.filter(([url]) => String(url).includes('UserAddress')).map(([, init]) => init?.cache)).toEqual(['no-store', 'no-store'])
})

it('sets the default address, and reverts after a refusal', async () => {
  const { shop } = await openApp(`${BOOK}?addressManagename=1`, { as: 'lin', shop: shop => shop.fail('api/user_address/setDefault', { reply: { msg: '稍后再试' } }) })
  const marks = () => cards().map(card => card.getAttribute('aria-checked'))
  cards()[1].click()
  await page.settle()
  expect(page.toast()).toBe('稍后再试')
  // The mark is back on the first address, since the shop refused the change.
  expect(marks()).toEqual(['true', 'false', 'false', 'false'])
  // The refusal was for one request, so the same tap now succeeds on screen and in the shop.
  cards()[1].click()
  await page.settle()
  expect(marks()).toEqual(['false', 'true', 'false', 'false'])
  expect(shop.addresses.defaultOf(shop.people.lin)?.street).toBe('文三路90号3幢501室')
})

it('keeps a correction and the new default, though an earlier reading of the list ends last', async () => {
  const { shop } = await openApp(`${BOOK}?addressManagename=1`, { as: 'lin' })
  // The change of default is held back while the shopper goes on to correct the other address.
  const setting = stallRequest('api/user_address/setDefault')
  cards()[1].click()
  await page.tap('编辑 世纪大道')
  await page.fill('详细地址:', '世纪大道200号')
  await page.tap('确认')
  // This reading of the list starts before the change of default is let through, and its reply is
  // released after it. It may thus still name the old default, which must not replace the new mark
  // on screen.
  const reading = stallReply('index/UserAddressList')
  await page.wait(1000)
  await setting()
  await reading()
  expect(page.text()).toContain('世纪大道200号')
  expect(cards().map(card => card.getAttribute('aria-checked'))).toEqual(['false', 'true', 'false', 'false'])
  expect(shop.addresses.defaultOf(shop.people.lin)?.street).toBe('文三路90号3幢501室')
})

it('claims a prize to an address as it was just corrected', async () => {
  const { shop } = await openApp('/pages/user/user', { as: 'lin' })
  navigateTo(BOOK, { fromBlind: 1, id: 1, spec_sku: shop.seeds.goods.redWine.variants[0].key })
  await page.settle()
  await page.tap('编辑 世纪大道')
  await page.fill('详细地址:', '世纪大道200号')
  await page.tap('确认')
  // Holds back the reading of the address, so the shopper picks the card while it is still under
  // way. The claim must carry the corrected street, and the expected array also allows no second
  // claim.
  const read = stallRequest('api/v2/AddressController')
  await page.wait(1000)
  cards()[0].click()
  await read()
  expect(sentTo(shop, '/api/blind_box/claim')).toMatchObject([{ address: '世纪大道200号' }])
})

it('fills a new address from a pasted text and saves it once, with a cleaned name', async () => {
  const { shop } = await openApp('/pages/user/user', { as: 'xin' })
  navigateTo(BOOK, { addressManagename: 1 })
  await page.settle()
  await page.tap('新建收货地址')
  await page.fill('粘贴地址', '浙江省杭州市西湖区文三路 90 号 王小明 13900001111')
  await page.tap('识别')
  expect(page.text()).toContain('浙江省-杭州市-西湖区')

  // Cleaning leaves nothing of a name made of punctuation, so the form must refuse it as if it
  // were empty.
  await page.fill('收货人:', '！！')
  await page.tap('确认')
  expect(page.toast()).toBe('请完善地址信息！')
  await page.fill('收货人:', '王 小明！')
  // The second tap falls while the first save may still be running. The list of the shop's
  // addresses below would show a duplicate.
  await page.tap('确认')
  await page.tap('确认')
  await page.wait(1000)
  expect(page.path()).toBe(BOOK)
  // The saved name has lost its space and exclamation mark, and the street has lost the gaps of
  // the pasted text.
  expect(shop.addresses.of(shop.people.xin).map(({ username, street }) => [username, street])).toEqual([['王小明', '文三路90号']])
  expect(page.text()).toContain('文三路90号')
})

it('asks for the name when a pasted text has none', async () => {
  // The reply has null for the name and a number for the phone. The form must treat the null as an
  // empty name, and not save the word "null".
  const data = { person: null, phonenum: 13_900_001_111, province: '浙江省', province_code: 330000, city: '杭州市', city_code: 330100, county: '西湖区', county_code: 330106, detail: '文三路' }
  await openApp('/pages_user/address/address_add', { as: 'xin', shop: shop => shop.fail('api/v2/TxAddressRecognition', { reply: { code: 200, data } }) })
  await page.tap('识别')
  await page.tap('确认')
  expect(page.toast()).toBe('请完善地址信息！')
})

it('keeps what was typed when an address cannot be saved', async () => {
  const { shop } = await openApp('/pages/user/user', { as: 'lin' })
  const [address] = shop.addresses.of(shop.people.lin)
  navigateTo('/pages_user/address/address_update', { id: address.id })
  await page.settle()
  await page.fill('详细地址:', '世纪大道 200 号')
  // Loses one request, so the second tap on the button goes through without any retyping.
  shop.fail('index/EditUserAddress', { lost: true })
  await page.tap('确认')
  expect(page.value('详细地址:')).toBe('世纪大道 200 号')
  // The button must be usable again after the failure, or the shopper could not retry.
  expect(page.isDisabled('确认')).toBe(false)
  await page.tap('确认')
  expect(page.toast()).toBe('修改地址成功')
  // This is the shop's own record, taken before the edit, so it shows the saved street. Editing
  // the street must not cost the address its default mark.
  expect(address).toMatchObject({ street: '世纪大道 200 号', isDefault: true })
})

it('makes an address the default one by a tap on the label of its switch', async () => {
  const { shop } = await openApp('/pages/user/user', { as: 'lin' })
  navigateTo('/pages_user/address/address_update', { id: shop.addresses.of(shop.people.lin)[1].id })
  await page.settle()
  // Taps the text beside the switch, which must turn it on just as the switch itself would.
  await page.tap('每次下单会默认推荐')
  await page.tap('确认')
  // Making the second address the default takes the mark from the first, so one default remains.
  expect(shop.addresses.of(shop.people.lin).map(({ isDefault }) => isDefault)).toEqual([false, true, false, false])
})
