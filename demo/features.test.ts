/*
 * Tests how feature modules plug into the demo shop: isolated seeding, set-up through `shop.use`,
 * events, scheduled work and additions to existing pages. The cases build shops with `createDemo`,
 * some with a module defined on the spot, and look at what `use` returns or at the replies an
 * `apiClient` gets.
 */
import { describe, expect, it, vi } from 'vitest'
import { CodeFor, registerSendCode, userRegister } from '@/account/api'
import { componentsList, componentsOne } from '@/decoration/api'
import { orderList } from '@/orders/api'
import { userCenter } from '@/shell/shop-api'
import { apiClient } from './api-client'
import { MINUTE, now } from './core/clock'
import type { Feature } from './core/features'
import { defineFeature } from './core/features'
import { paginate } from './core/paginate'
import type { Demo } from './index'
import { allFeatures, createDemo } from './index'
import { seedOrder } from './seeds/orders'
import { addBuyer } from './seeds/people'

/**
 * Later keys win in the spread, so a module under a built-in name replaces that one, and a new
 * name comes after the built-in ones.
 */
const shopWith = (features: Record<string, Feature>) => createDemo({ features: { ...allFeatures, ...features } })

describe('the features of the demo shop', () => {
  /** What other features' tests take for granted. */
  const sharedData = (shop: Demo) => ({
    shoppers: Object.values(shop.people).map(shopper => ({
      name: shopper.username,
      money: shopper.money,
      points: shopper.points,
      member: Boolean(shop.members.record(shopper)),
      messages: shopper.messages.length,
      vouchers: [...shop.coupons.left(shopper), ...shop.envelopes.left(shopper)].map(voucher => voucher.title),
      cart: shop.carts.lines(shopper).map(line => line.id),
      addresses: shop.addresses.of(shopper).length,
      orders: shop.orders.of(shopper).map(order => order.id),
    })),
    promotions: Object.values(shop.seeds.goods).map(goods => [goods.name, shop.activities.promotionOf(goods)?.promotional_goods_title]),
  })

  it('leave the shared shoppers\' money, benefits and orders and the named goods as seeded (use addAccount and seeds.goodsFor)', () => {
    // A shop without features holds just the shared seeds, so a feature that gives a shared
    // shopper a coupon or puts a promotion on a named product shows up as a difference.
    expect(sharedData(createDemo())).toEqual(sharedData(createDemo({ features: {} })))
  })

  it('seed the same data every time', () => {
    const random = vi.spyOn(Math, 'random')
    createDemo()
    expect(random).not.toHaveBeenCalled()
    random.mockRestore()
  })
})

describe('a feature module', () => {
  // A factory, because two modules with the same code must still be separate ones. Each buys tea
  // for its own buyer and lists the payments its listener hears.
  const buying = () => defineFeature((shop) => {
    const paid: number[] = []
    shop.events.on('orderPaid', order => paid.push(order.id))
    const buyer = addBuyer(shop, { username: '买家' })
    return { paid, buyer, order: seedOrder(shop, buyer, shop.seeds.goods.tea) }
  })

  it('gets the same ids and sees none of the seeding, whatever other modules there are', () => {
    const feature = buying()
    const summary = (shop: Demo) => {
      const { paid, buyer, order } = shop.use(feature)
      return { paid, buyer: buyer.id, order: order.id, stock: order.lines[0].variant.stock }
    }
    const alone = summary(createDemo({ features: { feature } }))
    // The module does hear its own order being paid, which keeps the next comparison from passing
    // on an empty list.
    expect(alone.paid).toEqual([alone.order])
    // The modules on either side also buy tea, yet the ids, `paid` and the stock left must equal
    // those of the module on its own.
    expect(summary(shopWith({ before: buying(), feature, after: buying() }))).toEqual(alone)
  })

  it('can use a module that comes later, which is set up once', () => {
    const later = buying()
    // Asks for `later` before its turn has come. `toBe` compares identity, so a second set-up with
    // a second order would fail.
    const earlier = defineFeature(shop => shop.use(later).order)
    const shop = shopWith({ earlier, later })
    expect(shop.use(earlier)).toBe(shop.use(later).order)
  })

  it('fails when it registers a second handler for an endpoint', () => {
    expect(() => shopWith({ second: defineFeature(({ on }) => on(orderList, () => [])) })).toThrow('already has a handler')
  })

  it('moves an order on as time passes, step by step', async () => {
    const steps: number[] = []
    const shop = createDemo({ features: { shell: allFeatures.shell, courier: defineFeature(({ events, scheduler, orders }) => {
      events.on('orderPaid', order => scheduler.at(now() + MINUTE, (time) => {
        orders.ship(order)
        // Counts from `time`, when shipping was due, not from now(): an order paid at minute 0 is
        // received at minute 2 even when both steps run late.
        scheduler.at(time + MINUTE, () => orders.receive(order))
      }))
      for (const event of ['orderShipped', 'orderReceived'] as const) events.on(event, order => steps.push(order.status))
    }) } })
    seedOrder(shop, shop.people.lin, shop.seeds.goods.tea)
    await apiClient(shop).send(userCenter)
    expect(steps).toEqual([])
    // Two minutes in milliseconds: both steps are due, and a single request must run them in
    // order, shipped (1) before received (2).
    vi.setSystemTime(Date.now() + 120_000)
    await apiClient(shop).send(userCenter)
    expect(steps).toEqual([1, 2])
  })

  it('learns who registered, and who invited them', async () => {
    const shop = createDemo()
    const registered = vi.fn()
    shop.events.on('registered', registered)
    const { get } = apiClient(shop)
    const user_phone = '13900001111'
    await get(registerSendCode, { user_phone, state: CodeFor.register, sur_type: 4 })
    await get(userRegister, { user_phone, password: 'a', password_confirm: 'a', code: shop.shoppers.sentCode(user_phone)!, sur_type: 4, shop_id: 1, user_pid: String(shop.people.mei.id) })
    expect(registered).toHaveBeenCalledExactlyOnceWith(shop.shoppers.byPhone(user_phone), shop.people.mei)
  })

  it('adds to the user centre, the home page and the campaign page', async () => {
    const shop = shopWith({ extra: defineFeature(({ userCentre, decoration }) => {
      // `baseInfo` is merged field by field, so the new envelope amount must appear next to
      // `user_money` instead of replacing it.
      userCentre.extend(() => ({ giftCard: 3, baseInfo: { group_envelope: '1.50' } }))
      decoration.addBlock({ position: 11, component_name: 'extra_com', component_data: {} })
      const link = { url: '/pages/cart/cart', icon: 'egg', hue: 40 }
      decoration.addLinks('campaigns', { ...link, title: '测试活动' }, { ...link, title: '游客活动', serves: visitor => !visitor })
    }) })
    const { get } = apiClient(shop, shop.people.lin)
    expect(await get(userCenter)).toMatchObject({ giftCard: 3, baseInfo: { group_envelope: '1.50', user_money: '5000.00' } })
    expect((await get(componentsList, {})).slice(0, 2)).toMatchObject([{ component_name: 'search_com' }, { component_name: 'extra_com' }])

    const contents = async (template_view_id?: string) => {
      const rows = await get(componentsList, { template_view_id })
      return JSON.stringify(await get(componentsOne, { componentsOneData: rows.map(row => ({ ...row, component_id: row.id })) }))
    }
    // The first array item is the whole match, so it is skipped; the captured number is the id of
    // the page behind the campaign link.
    const [, campaigns] = (await contents()).match(/"活动中心".*?microPage\?id=(\d+)/)!
    // One lookahead demands the first link, the other forbids the one whose `serves` accepts only
    // an absent shopper, as this client is signed in.
    expect(await contents(campaigns)).toMatch(/^(?=.*测试活动)(?!.*游客活动)/)
  })
})

it('paginate reads the one size key that the endpoint has', () => {
  // Numeric strings are accepted: page 2 with two rows a page leaves just the third item.
  expect(paginate([1, 2, 3], { page: '2', size: '2' }, 'size')).toEqual([3])
  // @ts-expect-error the wrong key is a type error too
  expect(() => paginate([1, 2, 3], { page: 1, limit: 2 }, 'size')).toThrow('pages by "size"')
})
