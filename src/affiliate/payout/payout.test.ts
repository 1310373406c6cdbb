/*
 * Runs the binding pages against a demo shop, by tapping and typing as a shopper would, and
 * compares the screen with the requests that the shop received. Faults set with `shop.fail` and
 * replies held back with `stallRequest` bring about losses, refusals and late answers. A fault has
 * to be set before the action that it should hit. The first group covers Alipay and the second the
 * bank card; the last two cases cover the read-only view.
 */
import { describe, expect, it } from 'vitest'
import affiliate from '#demo/features/affiliate'
import examples from '#demo/features/affiliate/examples'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import type { Demo } from '#demo/index'
import { stallRequest } from '@/testing/stall'

/**
 * Reading a registration and submitting one both use this path, so a fault or a stall set on it
 * hits whichever request comes next.
 */
const REGISTER = '/api/yeepay_register_saas_micro'
const [CARD, ID_NUMBER, PHONE] = ['6222020200112239999', '310115199205183421', '13800138000']
const photo = () => new File(['photo'], 'id.jpg', { type: 'image/jpeg' })
/**
 * Gives the scheme of each photo's address: `blob` for a picture just chosen on the device, `data`
 * for one that came from the shop.
 */
const photos = () => [...page.element().querySelectorAll<HTMLImageElement>('.id-photo img')].map(({ src }) => src.split(/[:,]/)[0])

async function enterCode(shop: Demo, phone: string) {
  await page.tap('获取验证码')
  await page.fill('code', shop.shoppers.sentCode(phone)!)
}
/**
 * Finds the field by the text that it shows, so `pick('浙江省', '江苏省')` changes a province that was
 * already chosen.
 */
async function pick(field: string, option: string) {
  await page.tap(field)
  await page.tap(option)
}

describe('binding Alipay', () => {
  it('has one countdown for both tabs, from 60 to 0', async () => {
    const { shop } = await openExample(examples['bind-account'])
    await page.tap('获取验证码')
    expect(page.toast()).toBe('请输入手机号码')
    // This number belongs to an account that is bound already, so the refusal gets the text that
    // `requestCode` puts in.
    await page.fill('支付宝账号:', shop.use(affiliate).distributor.user_phone)
    await page.tap('获取验证码')
    expect(page.toast()).toBe('该号码已被绑定！')

    await page.fill('支付宝账号:', PHONE)
    await page.tap('获取验证码')
    await page.tap('银行卡')
    expect(page.isDisabled('60')).toBe(true)
    // After 60 seconds the button still shows 0 and stays disabled. It takes one more second, 61
    // in all, to become usable again.
    await page.wait(60_000)
    expect(page.isDisabled('0')).toBe(true)
    await page.wait(1000)
    expect(page.isDisabled('获取验证码')).toBe(false)
  })

  it('is sent once, and opens the centre', async () => {
    const { shop } = await openExample(examples['bind-account'])
    await page.fill('支付宝账号:', PHONE)
    await enterCode(shop, PHONE)
    await page.tap('绑定')
    expect(page.toast()).toBe('请输入真实姓名')
    await page.fill('真实姓名:', '林小满')
    // Two taps fall into the time when the reply is held back and a third comes after it, while
    // the success toast is up. None but the first may reach the shop.
    const release = stallRequest('UserBindAliPay')
    await page.tap('绑定')
    await page.tap('绑定')
    await release()
    await page.tap('绑定')
    // As long as the delay that `submit` gives to `leaveWithToast`; the path changes only after
    // it.
    await page.wait(2000)
    expect([page.path(), sentTo(shop, '/index/UserBindAliPay').length]).toEqual([examples.centre.route, 1])
  })
})

/** The bank card's fields, each with the prompt for it. */
const fields = (shop: Demo): [string, () => Promise<unknown>][] => [
  ['请选择银行', () => page.tap('选择银行:').then(page.reachBottom).then(() => page.tap('宁波银行'))],
  ['请输入银行卡号', () => page.fill('银行卡号:', CARD)],
  ['请输入真实姓名', () => page.fill('真实姓名:', '林小满')],
  ['请输入身份证号', () => page.fill('身份证号:', ID_NUMBER)],
  ['请上传身份证人像面', () => page.choose('上传身份证人像面', photo())],
  ['请上传身份证国徽面', () => page.choose('上传身份证国徽面', photo())],
  ['请选择省', () => pick('省', '浙江省')],
  ['请选择市', () => pick('市', '杭州市').then(() => pick('区', '西湖区')).then(() => pick('浙江省', '江苏省'))],
  ['请选择市', () => pick('市', '南京市')],
  ['请选择区', () => pick('区', '玄武区')],
  ['请输入详细地址', () => page.fill('address', '中山路1号')],
  ['请输入手机号', () => page.fill('手机号:', '13900001111')],
  ['请输入验证码', () => enterCode(shop, '13900001111')],
]

describe('binding a bank card', () => {
  it('asks for each field in turn, keeps them through failures, and stores none', async () => {
    const { shop } = await openExample(examples['bind-account'])
    await page.tap('银行卡')
    // Each round taps before it fills, so the toast has to name exactly the next gap. 请选择市 comes
    // up twice: the list goes back from 浙江省 to 江苏省 after a district was picked, and a new province
    // must empty the city and the district below it.
    for (const [prompt, fill] of fields(shop)) {
      await page.tap('申请')
      expect(page.toast()).toBe(prompt)
      await fill()
    }

    // The submission itself is lost, so the shop holds no record, and the form must ask for
    // another try instead of reporting success.
    shop.fail(REGISTER, { lost: true })
    await page.tap('申请')
    await page.wait(3000)
    expect(page.toast()).toBe('提交失败，请重新提交')
    // The record is read before the form is sent again.
    shop.fail(REGISTER, { after: Promise.resolve() }, { reply: { msg: '系统繁忙' } })
    // One tap runs into the refusal and the other gets through. Nothing is typed in between, so
    // the form must have kept its values, the code among them.
    for (let i = 0; i < 2; i++) await page.tap('申请')
    expect([page.isDisabled('绑定成功'), page.value('银行卡号:'), photos()]).toEqual([true, CARD, ['blob', 'blob']])
    // A submission is told from a read by its `code`. The numbers in the two photo addresses
    // follow the order of the uploads, which would show front and back being swapped.
    expect(sentTo(shop, REGISTER).find(params => params.code)).toMatchObject({
      business_role: 'SHARE_MERCHANT',
      merchant_subject_info: { signName: '林小满', shortName: '林小满' },
      merchant_corporation_info: { legalLicenceType: 'ID_CARD', legalLicenceNo: ID_NUMBER, legalLicenceFrontUrl: expect.stringContaining('file=1&'), legalLicenceBackUrl: expect.stringContaining('file=2&') },
      account_info: { bankAccountType: 'DEBIT_CARD', bankCode: 'NBCB' },
      product_info: [{ productCode: 'T1' }],
    })
    expect(JSON.stringify({ ...localStorage })).not.toMatch(new RegExp(`${CARD}|${ID_NUMBER}|id-photos`))
  })

  it('lets a sent-back registration be corrected, though a photo is lost, and sends back what it does not know', async () => {
    const { shop } = await openExample(examples['bank-card-sent-back'], { shop(shop) {
      const { accounts, applicant } = shop.use(affiliate)
      // The form has no field for `request_no`, so it can only come back by way of the stored
      // record that `toRegistration` spreads.
      Object.assign(accounts(applicant).bank!, { request_no: 'R7' })
      shop.fail('/api/yeepay/get_img', { lost: true })
    } })
    await page.tap('银行卡')
    expect(page.text()).toMatch(/审核意见:身份证国徽面照片不清晰.*宁波银行.*浙江省\s*杭州市\s*西湖区/)
    // One of the two pictures failed to load. Its stored address is still in the form, which is
    // why replacing the other photo is enough to submit later on.
    expect(photos()).toEqual(['data'])
    await page.tap('删除图片1')
    shop.fail('/api/yeepay/upload', { reply: { msg: '照片不清晰' } })
    await page.choose('上传身份证国徽面', photo())
    // The old photo was deleted and the new one refused, so neither may be on show.
    expect([page.toast(), photos()]).toEqual(['照片不清晰', []])
    await page.choose('上传身份证国徽面', photo())
    await enterCode(shop, shop.use(affiliate).applicant.user_phone)
    await page.tap('申请')
    // Acceptance makes the form load the record again. That read is the last request, and the
    // submission is the one before it.
    expect(sentTo(shop, REGISTER).at(-2)).toMatchObject({ request_no: 'R7' })
    expect([page.isDisabled('绑定成功'), page.has('审核意见')]).toEqual([true, false])
  })

  it('opens the form when the registration could not be loaded, and keeps what was typed when it arrives', async () => {
    await openExample(examples['bank-card-sent-back'], { shop: shop => shop.fail(REGISTER, { lost: true }) })
    await page.tap('银行卡')
    await page.fill('银行卡号:', CARD)
    await page.tap('重新加载')
    // The card number differs from the blank that it started with, so `followRecord` leaves it
    // alone. The ID number was still blank and takes the record's value.
    expect([page.value('银行卡号:'), page.value('身份证号:')]).toEqual([CARD, ID_NUMBER])
  })

  it('never replaces a registration that could not be loaded, nor sends the form once it is late', async () => {
    const { shop } = await openExample(examples['bank-card-sent-back'], { shop(shop) {
      const { accounts, applicant } = shop.use(affiliate)
      Object.assign(accounts(applicant).bank!, { request_no: 'R7' })
      // The first loss hits the load on opening and the second the load that `submit` starts, so
      // the first tap ends without knowing whether a registration exists.
      shop.fail(REGISTER, { lost: true }, { lost: true })
    } })
    await page.tap('银行卡')
    // The prompts are of no interest here. The form only has to be complete, or `firstGap` would
    // end `submit` before it looks at the record.
    for (const [, fill] of fields(shop)) await fill()
    const sent = () => sentTo(shop, REGISTER).filter(({ code }) => code)
    await page.tap('申请')
    const release = stallRequest(REGISTER)
    await page.tap('申请')
    // Long enough for `submit` to give up waiting. The record that is released afterwards may fill
    // the form but must not set off the sending.
    await page.wait(15_000)
    await release()
    expect(sent()).toEqual([])
    await page.tap('申请')
    // With the record there, the next tap sends at once: the stored `request_no` together with the
    // card number that was typed.
    expect(sent()).toMatchObject([{ request_no: 'R7', account_info: { bankCardNo: CARD } }])
  })

  // The first example opens the editable form and the second the read-only view; both have to
  // recover from the same three losses.
  it.each(['bank-card-sent-back', 'bound-accounts'] as const)('offers to load again what was lost: %s', async (example) => {
    await openExample(examples[example], { shop(shop) {
      for (const path of ['/api/bank_code', '/api/areas/index', '/api/yeepay/get_img']) shop.fail(path, { lost: true })
    } })
    await page.tap('银行卡')
    expect([page.text(), photos()]).toEqual([expect.not.stringMatching(/银行卡号.*浙江省/), ['data']])
    // Two separate retries: one action does not bring back everything that was lost.
    for (const action of ['点击刷新', '加载失败，点击重试']) await page.tap(action)
    expect([page.text(), photos()]).toEqual([expect.stringMatching(/(宁波|招商)银行.*浙江省 ?杭州市 ?西湖区/), ['data', 'data']])
    expect(page.has('点击刷新')).toBe(false)
  })
})

it('the read-only view masks its numbers', async () => {
  await openExample(examples['bound-accounts'])
  await page.tap('银行卡')
  // An ID number of 18 characters keeps 3 in front and 4 at the end, which leaves 11 stars.
  expect(page.text()).toMatch(/135\*{4}1801.*招商银行.*\*{4} 4567.*310\*{11}3421/)
  // The pictures' data is cut out first, as it could hold long runs of digits by chance. Eleven
  // digits in a row would then be a whole phone number or part of a card or ID number.
  expect(page.element().innerHTML.replace(/src="data:[^"]+"/g, '')).not.toMatch(/\d{11}|<input|id-photos/)
  expect(photos()).toEqual(['data', 'data'])
})

it('the read-only view names an account that was bound in its place', async () => {
  const { shop } = await openExample(examples['bound-accounts'])
  const { accounts, distributor } = shop.use(affiliate)
  await page.tap('修改绑定')
  await page.fill('支付宝账号:', PHONE)
  await enterCode(shop, PHONE)
  await page.tap('绑定')
  // Changed in the shop alone, so the digits 9999 can appear below only if the view reads the
  // record again on return.
  Object.assign(accounts(distributor).bank!, { application_status: 'REVIEW_BACK', account_info: { bankCode: 'NBCB', bankCardNo: CARD } })
  await page.wait(2000)
  // Binding has opened the centre on top of the form, so it takes two steps back to reach the
  // view.
  await page.back()
  await page.back()
  expect(page.text()).toContain('138****8000')
  await page.tap('银行卡')
  expect(page.text()).toMatch(/宁波银行.*\*{4} 9999/)
})
