/*
 * Saves screenshots of the app's screens, one test per row of a table. A row gives a file name, an
 * address or a function that builds one from seeded data, a list of steps, and optionally whom to
 * open the app as. The test opens the address, plays the steps in order and numbers its pictures
 * as it goes. Nothing compares the pictures: a step that fails only logs a warning, and the
 * contrast measured at each picture is printed only if LOW is set.
 */
import { mkdirSync } from 'node:fs'
import { it } from 'vitest'
import { createDemo } from '#demo/index'
import { openApp } from './open-app'
/**
 * OUT must be set, because creating the folder throws on undefined while the file loads, before a
 * row can run. A W other than 390 also shortens the screen to 640 and scales the scroll steps. A
 * THEME above 1 makes showThemeColor reply with that number.
 */
const OUT = process.env.OUT!, W = Number(process.env.W ?? 390), THEME = Number(process.env.THEME ?? 1)
mkdirSync(OUT, { recursive: true })
const G = (n: string) => (s: any) => `/pages_user/goods_detail/goods_detail?goods_id=${s.seeds.goods[n].id}`
const U = '/pages_user/', C = '/pages_cart/'
const pay = (s: any) => `${U}payment/payment?address_type=0&order_id=${s.seeds.orders.unpaid.id}`
const S: [string, any, any[]?, any?][] = [
 ['a01-avatar', U+'setAvatar/setAvatar?isnotLogin=1'], ['a02-messages', U+'notice_message/notice_message'], ['a03-keeper', U+'shopSet/shopSet'],
 ['a04-platform', U+'login_phone/plantform'], ['a05-privacy', U+'login_phone/privacy'], ['a06-service', U+'login_phone/service'],
 ['a07-cancel', U+'accountCancel/accountCancel'], ['a08-notice', U+'accountCancel/notice'], ['a09-cs', U+'service/service'], ['a10-feedback', U+'advice_feedback/advice_feedback'],
 ['a11-doc', U+'aboutMe/aboutDetail?id=1&title=帮助', ['css=main button']], ['a12-help', U+'aboutMe/aboutMe'], ['a13-bind', C+'bindUserPhone/bindUserPhone', ['!', /^国家和地区/]],
 ['a14-paypw', U+'edit_msg/props/edit_passWord'], ['a15-settings', U+'edit_msg/edit_msg'], ['a16-apple', U+'login_phone/bindPhone', [], null],
 ['a17-code', U+'verification_login/verification_login', [], null], ['a18-register', U+'register/register', [], null], ['a19-reset', U+'pwd_reset/pwd_reset', [], null],
 ['a20-signin', U+'login_phone/login_phone', ['!', 'css=[type=submit]'], null],
 ['c01-cart', '/pages/cart/cart', ['!', 700, '!', -700, /明细/, '!', '关闭', /^(管理|编辑)$/]], ['c02-cart-empty', '/pages/cart/cart', [], 'xin'], ['c03-stores', C+'selectStore/selectStore'], ['c04-addresses', U+'address/address_list?addressManagename=1', ['!', /编辑/]],
 ['c05-newaddr', U+'address/address_add', ['!', 'css=.region']], ['c06-buyer', C+'submit_order/user'], ['c07-priv', C+'submit_order/privacy'],
 ['c08-giftpay', U+'payment/paymentCard?id=1&money=200&expire_time='+(Math.floor(Date.now()/1000)+1800)],
 ['c09-pay', pay, ['!', /^微信支付 ￥/, '!', '返回', '!', '未支付', 'wait', /^余额支付/, '余额支付 ￥158.00', '!', ...'135790', 'wait', '!', '活动说明']],
 ['c10-newreal', U+'realCert/newRealCert'], ['c11-reals', U+'realCert/realCert'],
 ['c12-submit', G('lipstick'), ['立即购买', '05 复古正红', '!', '立即购买', 'wait', '!', 600, '!', /^优惠券/, '!', '关闭', /^红包/, '!', '关闭', /^收货人身份证信息/, '!', '添加实名认证']],
 ['d01-home', '/pages/index/index', ['!', '?关闭', '!', 700, '!', 700, '!', 1500]],
 ['g01-goods', G('roseParfum'), ['!', 600, '!', 600, '!', -1200, '分享', '!', /海报/, 'wait']],
 ['g02-sheets', G('lipstick'), [/领券|领取/, '!', '关闭', /^服务|^保障/, '!', '关闭', /^参数/]],
 ['g03-comments', (s: any) => `${U}goods_detail/commentList?id=${s.seeds.goods.lipstick.id}`],
 ...['flashSale', 'groupBuy', 'luckyGroup', 'groupRebate', 'preSale', 'bargain', 'memberGoods', 'watermark', 'wholesale'].filter(n => (createDemo().seeds.goods as any)[n]).map(n => [`g1-${n}`, G(n), [330]] as any),
 ['g2-spec-pre', G('preSale'), [/定金|预订|预定/]], ['g2-spec-group', G('groupBuy'), [/开团|发起拼团/]],
 ['s01-closed', C+'white/white'], ['s02-net', '/pages/netError/netError'], ['s03-privacy', '/pages/privacyPage/privacyPage'], ['s04-notbuilt', '/pages/classify/classify'],
]
// A row without a fourth entry opens as 'lin'. An explicit null survives this mapping and becomes
// undefined in the call to openApp, so null and leaving the entry out are different things.
it.each(S.map(s => [s[0], s[1], s[2] ?? [], s[3] === undefined ? 'lin' : s[3]]))('%s', async (name: any, route: any, steps: any, as: any) => {
  // This demo only supplies ids for the address and isn't handed to openApp, so the seeds must
  // give the same ids each time a demo is created.
  const address = typeof route === 'string' ? route : route(createDemo())
  const { page, shop } = await openApp(address, { as: as ?? undefined, shop: (s: any) => { if (THEME > 1) for (let i = 0; i < 4; i++) s.fail('showThemeColor', { reply: { code: 200, msg: '', data: { theme_color: THEME } } }) } })
  const { tab } = page
  tab.setDefaultTimeout(4000)
  await tab.setViewportSize({ width: W, height: W === 390 ? 844 : 640 })
  let n = 0
  const shot = async () => { await tab.waitForTimeout(700); await tab.screenshot({ path: `${OUT}/${name}-${n++}.png`, timeout: 20000 })
    const low = await tab.evaluate(() => { const out = new Set<string>(); const P = (c: string) => (c.match(/[\d.]+/g) ?? []).map(Number); const L = (c: number[]) => c.slice(0, 3).map(v => (v /= 255) <= .03928 ? v / 12.92 : ((v + .055) / 1.055) ** 2.4).reduce((a, v, i) => a + v * [.2126, .7152, .0722][i], 0)
      for (const e of document.querySelectorAll('.page.top *')) { if (![...e.childNodes].some(t => t.nodeType === 3 && t.textContent!.trim()) || !(e as any).checkVisibility() || e.closest(':disabled')) continue
        const c = P(getComputedStyle(e).color); if (Math.max(...c.slice(0, 3)) - Math.min(...c.slice(0, 3)) > 40 || c[0] > 250) continue
        let bg = [255, 255, 255], o = 1, f = false; for (let p: any = e; p; p = p.parentElement) { const s = getComputedStyle(p); o *= Number(s.opacity); const b = P(s.backgroundColor); if (!f && (b[3] ?? 1) === 1) { bg = b; f = true } }
        const r = (L(bg) + .05) / (L(c.slice(0,3).map((v, i) => v * o + bg[i] * (1 - o))) + .05); if (r < 4.5) out.add(`${c} ${r.toFixed(1)} ${e.textContent!.trim().slice(0, 8)}`) }
      return [...out].slice(0, 5) }); if (low.length && process.env.LOW) console.warn('LOW', name, low.join(' | ')) }
  await tab.waitForLoadState('networkidle', { timeout: 20000 }); await tab.waitForTimeout(500)
  for (const s of steps) {
    try {
      // The order matters: '!' and 'wait' would otherwise be tapped as texts. Numbers scroll by a
      // distance meant for a width of 390, so 700 at W=320 scrolls about 574 pixels. Digits in
      // quotes are texts, which is how '135790' spreads into six taps. A leading ? is just
      // stripped.
      if (s === '!') await shot()
      else if (s === 'wait') await tab.waitForTimeout(2500)
      else if (typeof s === 'number') await tab.locator('.page.top > .scroller').evaluate((b, s) => b.scrollBy(0, s), s * W / 390)
      else if (typeof s === 'string' && s.startsWith('css=')) await tab.locator(`.page.top ${s.slice(4)}`).first().tap()
      else await page.tap(typeof s === 'string' ? s.replace(/^\?/, '') : s)
      // Gives the screen time to react before the next step. A failed step skips this pause, and
      // the following steps still run.
      await tab.waitForTimeout(400)
    } catch { console.warn('STEP', name, String(s)) }
  }
  // Outside the try, so a failure here fails the test. A row without steps still gets one picture,
  // ending in -0, and one with a single '!' gets -0 and -1. Each picture also measures greyish
  // text against its nearest opaque background: rgb(153, 153, 153) on white gives 2.8, below the
  // 4.5 limit.
  await shot()
}, 120000)
