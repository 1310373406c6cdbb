/*
 * Drives the account pages of the opened app by taps and typed text, and compares what they show
 * with the state of a simulated shop. openApp signs in as one of the shop's people and returns the
 * page driver with the shop. Tests prepare the shop's data and its failures before the action,
 * then read the requests it received. Where the order of events matters, a reply is held back
 * until the user has done something else. The session store and the page stack are imported
 * directly, since the screen does not show them in full.
 */
import { describe, expect, it } from 'vitest'
import { stack } from '@/kit/page'
import { navigateTo } from '@/kit/stack'
import { store } from '@/shell/store'
import { openApp } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'
import { stallRequest } from '@/testing/stall'

const SETTINGS = '/pages_user/edit_msg/edit_msg'

describe('the settings', () => {
  it('show whether a payment password is set, and refresh after setting it', async () => {
    const { page, shop } = await openApp(SETTINGS, { as: 'lin', shop: ({ people }) => { people.lin.payPassword = '' } })
    expect(page.has('138****8000')).toBe(true)
    expect(page.has('未设置')).toBe(true)

    await page.tap('支付密码')
    // The rows run in one open form. The last one leaves 123456 in the first field, so correcting
    // the repetition is enough to go on to the SMS code.
    for (const [password, repeated, wrong] of [
      ['', '', '密码必须为数字'],
      ['12345', '12345', '密码必须为6位纯数字'],
      ['123456', '123457', '输入密码不一致'],
    ]) {
      await page.fill('支付密码', password)
      await page.fill('确认密码', repeated)
      await page.tap('确定')
      expect(page.toast()).toBe(wrong)
    }
    await page.fill('确认密码', '123456')
    await page.tap('确定')
    expect(page.has('请输入验证码')).toBe(true)

    await page.tap('获取验证码')
    // The shop has a code for this number only once the page has requested it, so the tap above
    // has to come first.
    await page.fill('验证码', shop.shoppers.sentCode('13800138000')!)
    await page.tap('确定')
    expect([page.path(), page.toast(), shop.people.lin.payPassword]).toEqual([SETTINGS, '支付密码设置成功', '123456'])
    // The settings page was open underneath all along, so this shows that it refreshes on return.
    expect(page.has('已设置')).toBe(true)
  })

  it('offer the equity card only when it is on sale and enabled in the user centre', async () => {
    const entrance = (equity_entrance: number) => ({ vip_com: { component_data: { VipComponentInfo: { equity_entrance } } } })
    // A missing setting counts as enabled; an explicit 0 hides the card. The card itself is on
    // sale in all three cases, so the stored setting alone decides.
    for (const [storage, offered] of [[{}, true], [entrance(1), true], [entrance(0), false]] as const) {
      const { page } = await openApp(SETTINGS, { as: 'lin', storage })
      store.userCenter.card = 1
      await page.settle()
      expect(page.has('会员管理')).toBe(offered)
    }
  })

  it('sign out without a request', async () => {
    const { page, shop, storage } = await openApp(SETTINGS, { as: 'lin' })
    // Opening the page sends requests of its own, so the check below looks at those sent after
    // this count.
    const requestsBefore = shop.received.length
    await page.tap('退出登录')
    expect([page.path(), store.hasLogin, storage.get('token'), storage.get('userInfo')]).toEqual(['/pages/user/user', false, undefined, undefined])
    expect(shop.received.slice(requestsBefore).map(({ path }) => path)).not.toContain('/api/user_logout')
  })
})

describe('cancelling the account', () => {
  const CANCEL = '/pages_user/accountCancel/accountCancel'

  it('requires the checkbox and a confirmation, then signs out', async () => {
    const { page, shop, storage } = await openApp(CANCEL, { as: 'xin' })
    expect(page.isDisabled('申请注销')).toBe(true)
    await page.tap('申请注销即表示你自愿放弃账号内所有虚拟资产并同意')
    await page.tap('申请注销')
    // Declining the confirmation must leave the account in place. The checkbox stays ticked, so
    // the next tap on the button opens the dialog again.
    await page.tap('关闭')
    expect(shop.shoppers.all).toContain(shop.people.xin)
    await page.tap('申请注销')
    await page.tap('同意')
    // A stack of one page means that the user cannot go back to a page of the deleted account.
    expect([page.toast(), page.path(), storage.get('token'), stack.length]).toEqual(['账号已注销', '/pages/user/user', undefined, 1])
    expect(shop.shoppers.all).not.toContain(shop.people.xin)
  })

  it('leaves a page that was opened since', async () => {
    const { page } = await openApp(CANCEL, { as: 'xin' })
    await page.tap('申请注销即表示你自愿放弃账号内所有虚拟资产并同意')
    await page.tap('申请注销')
    // The request is held from before the confirmation, so the address page opens while the
    // cancellation is still pending. Once released, it has to clear that page too, not just the
    // one that sent it.
    const release = stallRequest('api/user_logout')
    await page.tap('同意')
    navigateTo('/pages_user/address/address_list')
    await page.settle()
    await release()
    expect([page.path(), stack.length]).toEqual(['/pages/user/user', 1])
  })

  it('changes nothing when the server refuses', async () => {
    const { page } = await openApp(CANCEL, { as: 'lin' })
    await page.tap('申请注销即表示你自愿放弃账号内所有虚拟资产并同意')
    await page.tap('申请注销')
    await page.tap('同意')
    // The button is enabled again, so the user can retry once the orders are finished.
    expect([page.toast(), store.hasLogin, page.isDisabled('申请注销')]).toEqual(['您还有未完成的订单，暂时无法注销', true, false])
  })
})

describe('binding a phone', () => {
  it('sends a foreign number with its calling code and stores it in the session', async () => {
    const { page, shop, storage } = await openApp('/pages_cart/bindUserPhone/bindUserPhone', { as: 'lin' })
    await page.tap('获取验证码')
    expect(page.toast()).toBe('请先输入手机号')
    await page.tap('绑定')
    expect(page.toast()).toBe('请先输入验证码')

    await page.tap('国家和地区代码 +86')
    await page.tap('中国香港 +852')
    await page.tap('确定')
    await page.fill('输入手机号码', '6123 4567')
    await page.tap('获取验证码')
    // The space in 6123 4567 is dropped and the calling code put in front. A foreign number also
    // goes with another type and state than a mainland one, which the next test pins down.
    expect(shop.received.at(-1)!.params).toEqual({ type: 1, state: 8, user_phone: '+85261234567' })
    expect(page.has('60s')).toBe(true)
    await page.fill('输入验证码', shop.shoppers.sentCode('+85261234567')!)
    await page.tap('绑定')
    expect(shop.received.at(-1)!.params).toMatchObject({ state: 1, user_phone: '+85261234567' })
    // The number has to reach both the live store and the saved copy, or the old one would return
    // after a reload.
    expect([store.userInfo.user_phone, storage.get('userInfo')?.user_phone]).toEqual(['+85261234567', '+85261234567'])
  })

  it('sends a mainland number unchanged', async () => {
    const { page, shop } = await openApp('/pages_cart/bindUserPhone/bindUserPhone', { as: 'lin' })
    await page.fill('输入手机号码', '13700001111')
    await page.tap('获取验证码')
    expect(shop.received.at(-1)!.params).toEqual({ type: '', state: 1, user_phone: '13700001111' })
  })
})

describe('messages', () => {
  const MESSAGES = '/pages_user/notice_message/notice_message'
  const dots = () => document.querySelectorAll('.page.top .dot').length

  it('marks one as read on opening or all at once; a refusal leaves it collapsed', async () => {
    const { page, shop } = await openApp(MESSAGES, { as: 'lin' })
    expect(dots()).toBe(4)
    // The refusal applies to one request: the tap on the second message gets through and takes the
    // dots from 4 to 3.
    shop.fail('/api/v2/readMessage', { reply: { msg: '' } })
    await page.tap('退款已到账')
    expect([dots(), document.querySelector('article.open')]).toEqual([4, null])
    await page.tap('优惠券即将到期')
    expect([dots(), document.querySelector('article.open b')?.textContent]).toEqual([3, '优惠券即将到期'])
    // Collapsing and reopening a message that is already read must not report it again.
    const requestsBefore = shop.received.length
    await page.tap('优惠券即将到期')
    await page.tap('优惠券即将到期')
    expect(shop.received).toHaveLength(requestsBefore)

    await page.tap('全部已读')
    expect(dots()).toBe(0)
    expect(shop.people.lin.messages.every(({ status }) => status === 1)).toBe(true)
  })

  it('opens the one tapped last, while another is still being marked', async () => {
    const { page } = await openApp(MESSAGES, { as: 'lin' })
    // One request is held while the second completes, so the dots go from 4 to 3, then to 2 on
    // release. The late reply must not open its own message over the one tapped last.
    const release = stallRequest('/api/v2/readMessage')
    await page.tap('退款已到账')
    await page.tap('优惠券即将到期')
    expect(dots()).toBe(3)
    await release()
    expect([dots(), document.querySelector('article.open b')?.textContent]).toEqual([2, '优惠券即将到期'])
  })

  it('retries a failed page', async () => {
    const { page, shop } = await openApp(MESSAGES, { as: 'lin' })
    // The first page of messages is already loaded, so this loss hits the one requested on
    // reaching the bottom.
    shop.fail('/api/v2/messageList', { lost: true })
    await page.reachBottom()
    await page.tap('加载失败，点击重试')
    expect(document.querySelectorAll('article')).toHaveLength(12)
    expect(page.has('已加载完毕')).toBe(true)
  })
})

it('help: a category lists its documents and reports each one opened', async () => {
  const { page, shop } = await openApp('/pages_user/aboutMe/aboutMe')
  await page.tap('配送说明')
  expect(page.has('运费如何计算')).toBe(true)
  await page.tap('运费如何计算')
  await page.tap('多久能收到商品')
  // The six cells belong to a table in the second document, so their number tells whether it is
  // open.
  expect(document.querySelectorAll('.page.top td')).toHaveLength(6)
  await page.tap('多久能收到商品')
  expect(document.querySelectorAll('.page.top td')).toHaveLength(0)
  // Three taps hit documents, but the last one closed its document and is not reported.
  expect(sentTo(shop, '/api/readHtypeArr')).toHaveLength(2)

  await page.back()
  await page.tap('商务合作')
  expect(page.has('暂无数据')).toBe(true)
  await page.back()
  shop.fail('/api/ShopHtypeArrList', { reply: { msg: '分类不存在' } })
  await page.tap('配送说明')
  // A refusal by the server shows as an empty list, without the offer to reload.
  expect([page.has('暂无数据'), page.has('重新加载')]).toEqual([true, false])
})

it('feedback keeps the input until it is sent successfully', async () => {
  const { page, shop } = await openApp('/pages_user/advice_feedback/advice_feedback', { as: 'lin' })
  await page.fill('留下您的手机号，方便联系沟通', '15412345678')
  await page.tap('提交')
  // Both mistakes show at once. The phone number is optional, though: emptied below, it no longer
  // stops the form.
  expect([page.has('请填写问题与建议'), page.has('手机号格式不正确')]).toEqual([true, true])

  await page.fill('问题或建议', '结算页面打不开')
  expect([page.has('请填写问题与建议'), page.has('7/500')]).toEqual([false, true])
  await page.fill('留下您的手机号，方便联系沟通', '')
  await page.choose('上传图片', new File(['a'], 'a.png', { type: 'image/png' }), new File(['b'], 'b.png', { type: 'image/png' }))
  // With the reply lost, the page cannot know whether the feedback was stored. So it keeps the
  // input, and the next attempt asks the user to accept a possible duplicate, even a minute later
  // and with another type chosen.
  shop.fail('/api/v2/userFeedbackSave', { lost: true })
  await page.tap('提交')
  await page.tap('我知道了')
  expect([page.isDisabled('提交'), page.value('问题或建议')]).toEqual([false, '结算页面打不开'])

  await page.tap('优化建议')
  await page.wait(60_000)
  await page.tap('提交')
  await page.tap('我明白可能会重复提交')
  await page.tap('仍要再次提交')
  expect(page.toast()).toBe('提交成功，谢谢您的建议与反馈！')
  expect(shop.received.at(-1)!.params).toEqual({ type: 2, content: '结算页面打不开', img_arr: '/demo/uploads/1,/demo/uploads/2', phone: '' })
})

it('a late reply does not close a page that was opened since', async () => {
  const { page, shop } = await openApp(SETTINGS, { as: 'lin' })
  navigateTo('/pages_user/service/service')
  navigateTo('/pages_user/advice_feedback/advice_feedback')
  await page.settle()
  await page.fill('问题或建议', '结算页面打不开')
  let answer = () => {}
  // The shop answers once this promise resolves, which lets the test leave the form first.
  shop.fail('/api/v2/userFeedbackSave', { after: new Promise<void>((resolve) => { answer = resolve }) })
  void page.tap('提交')
  // One turn of the event loop lets the tap send its request before the user goes back.
  await new Promise((resolve) => { setImmediate(resolve) })
  void page.back()
  answer()
  await page.settle()
  expect(page.toast()).toBe('提交成功，谢谢您的建议与反馈！')
  await page.wait(1500)
  // Going back left the service page on top of the settings. If the late success still closed a
  // page, after a delay or at once, the path would be that of the settings.
  expect(page.path()).toBe('/pages_user/service/service')
})

describe('the shop-keeper application', () => {
  const SHOP = '/pages_user/shopSet/shopSet'
  const form = {
    user_shop_name: '小满优选',
    user_shop_logo: '/logo.png',
    true_name: '林小满',
    company_phone: '0571-88886666',
    id_card_front_img: '/front.png',
    id_card_back_img: '/back.png',
    company_name: '小满贸易',
    areas: '浙江省-杭州市-西湖区',
    address: '文三路 1 号',
    remarks: '无',
    business_license: '/license.png',
    place_business: '/place.png',
  }

  it('loads the previous application, validates, and keeps the input after a refusal', async () => {
    const { page, shop } = await openApp(SHOP, { as: 'lin', shop: ({ people, fail }) => {
      // A sentAt of 0 is long past, so this application shows as refused and can be edited. Its
      // short phone number and empty remarks have to be corrected before it is sent.
      people.lin.keeper.application = { form: { ...form, company_phone: '12', remarks: '' }, sentAt: 0 }
      fail('/api/v2/userKeeperDetail', { lost: true })
    } })
    await page.tap('重新加载')
    expect(page.has('信息审核未通过')).toBe(true)
    await page.tap('提交')
    expect(page.toast()).toBe('请输入备注')
    await page.fill('备注:', '无')
    await page.fill('联系电话:', '0571-88886666')
    shop.fail('/api/v2/userKeeperEdit', { reply: { msg: '身份证照片不清晰' } })
    await page.tap('提交')
    expect([page.toast(), page.value('备注:')]).toEqual(['身份证照片不清晰', '无'])
    await page.tap('提交')
    // Two edits were sent, the first of them refused. The last one must hold the complete form,
    // the loaded fields as well as the two typed here.
    expect(shop.received.findLast(({ path }) => path === '/api/v2/userKeeperEdit')!.params).toEqual(form)
    expect(page.has('信息审核中')).toBe(true)
  })

  it('is read-only while in review', async () => {
    const { page } = await openApp(SHOP, { as: 'lin', loose: true, shop: ({ people }) => {
      // The shop counts in seconds, while Date.now() gives milliseconds. An application sent just
      // now is still in review.
      people.lin.keeper.application = { form, sentAt: Date.now() / 1000 }
    } })
    expect(page.has('信息审核中')).toBe(true)
    const inputs = [...page.element().querySelectorAll('input')]
    // On an empty list, every() below would be true, so the inputs have to be there first.
    expect(inputs.length).toBeGreaterThan(5)
    expect(inputs.every(input => input.readOnly)).toBe(true)
    expect(page.element().querySelector('[type=submit], .remove, .add')).toBeNull()
  })

  // Three changes are allowed, until a year after the last one: 2 made on 2026-03-05 leave 1 until
  // 2027.3.5. With 4 made, the remainder is -1 and the name is locked.
  it.each([
    [0, 0, '2027-06-01前还可修改3次', false],
    ['2026-03-05', 2, '2027.3.5前还可修改1次', false],
    ['2026-03-05', 4, '2027.3.5前还可修改-1次', true],
  ])('the name was changed on %s, %i times: %s', async (day, edits, note, locked) => {
    const { page } = await openApp(SHOP, { as: 'lin', shop: ({ people }) => {
      // A day of 0 passes through as 0, for a name never changed. The fixed +08:00 keeps the date
      // in the note the same whatever the time zone of the machine.
      Object.assign(people.lin.keeper, { edits, editedAt: day && Date.parse(`${day}T00:00+08:00`) / 1000 })
    } })
    expect(page.has(note)).toBe(true)
    // Being out of changes locks a single input; the rest of the form stays editable.
    expect([...page.element().querySelectorAll('input')].map(input => input.readOnly).filter(Boolean)).toHaveLength(locked ? 1 : 0)
  })
})
