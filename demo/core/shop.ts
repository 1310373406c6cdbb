/*
 * Assembles the shop from its parts: one object holds the state, the business rules and the
 * router's methods, and many parts receive that object to reach each other. Construction goes in
 * stages: shoppers and router first, then the bulk of the parts, then promotions, and last a
 * wrapper around the router's request. That wrapper brings time-dependent state up to date before
 * a request is handled.
 */
import { createPromotions } from '../activities'
import { createActivities } from './activities'
import { createAddresses } from './addresses'
import { createCarts } from './carts'
import { createCheckout } from './checkout'
import { createCoupons } from './coupons'
import { createDecoration } from './decoration'
import { createEvents } from './events'
import { createFiles } from './files'
import type { Goods } from './goods'
import { createGoods } from './goods'
import { loosen } from './loosen'
import { createMembers } from './members'
import { createOrders } from './orders'
import { createPayments } from './payments'
import { perShopper } from './per-shopper'
import { createPrizes } from './prizes'
import { createRealNames } from './real-names'
import { createReductions } from './reductions'
import { createReviews } from './reviews'
import type { Rewards } from './rewards'
import { createRouter } from './router'
import { createScheduler } from './scheduler'
import type { Shopper } from './shoppers'
import { createShoppers } from './shoppers'
import { createStores } from './stores'
import { createSubsidies } from './subsidies'
import { createUserCentre } from './user-centre'
import { createVouchers } from './vouchers'
import { createWallets } from './wallets'

/**
 * The demo shop's in-memory state and business rules, without any data.
 * Seeds fill it, and features add the endpoints.
 */
export function createShop({ log = () => {} }: { log?: (text: string) => void } = {}): Shop {
  const shoppers = createShoppers(log)
  // The cast promises more than the object holds yet: until the Object.assign below is done, it
  // has only log and shoppers.
  const shop = { log, shoppers } as Shop
  const router = createRouter<Shopper>({
    shopperOf: token => shoppers.byToken(token),
    // Evaluated when a reply is loosened, not now, so shop.goods exists by then and names added
    // later are included.
    loosen: data => loosen(data, new Set([...shop.goods.all, ...shop.goods.brands].map(({ name }) => name))),
  })
  // The whole literal is evaluated before anything is copied. A factory called here may therefore
  // keep the shop for later but must not read another part, such as shop.goods, while it is being
  // created; createReductions, for example, reads shop.activities only inside its methods.
  Object.assign(shop, router, {
    goods: createGoods(shop),
    favourites: perShopper(() => new Map<Goods, number>()),
    history: perShopper(() => new Map<Goods, number>()),
    reviews: createReviews(),
    members: createMembers(),
    files: createFiles(),
    stores: createStores(),
    addresses: createAddresses(),
    realNames: createRealNames(),
    wallets: createWallets(),
    subsidies: createSubsidies(shop),
    coupons: createCoupons(),
    envelopes: createVouchers('新人红包'),
    activities: createActivities(),
    reductions: createReductions(shop),
    carts: createCarts(shop),
    checkout: createCheckout(shop),
    orders: createOrders(shop),
    prizes: createPrizes(),
    payments: createPayments(shop),
    rewards: {},
    events: createEvents(),
    scheduler: createScheduler(),
    decoration: createDecoration(),
    userCentre: createUserCentre(),
  } satisfies Omit<Shop, keyof typeof router | 'log' | 'shoppers' | 'promotions'>)
  // Created after the assignment, so the other parts are already on the shop when createPromotions
  // receives it.
  shop.promotions = createPromotions(shop)
  // Replaces the request that Object.assign copied from the router. It calls router.request, not
  // shop.request, which would recurse without end. Scheduled jobs run first, then overdue orders
  // and group promotions are closed, so the handler sees the state as of now without any timers.
  shop.request = (incoming, base) => {
    shop.scheduler.runDue()
    shop.orders.closeOverdue()
    shop.promotions.groupBuys.closeOverdue()
    shop.promotions.groupRebates.closeOverdue()
    return router.request(incoming, base)
  }
  return shop
}

type Router = ReturnType<typeof createRouter<Shopper>>
/**
 * The types are circular: createReductions takes a Shop, and its return type is one of the fields.
 * A new part needs a field here and an entry in createShop, where `satisfies` makes the compiler
 * report a missing one.
 */
export interface Shop extends Router {
  log: (text: string) => void
  shoppers: ReturnType<typeof createShoppers>
  goods: ReturnType<typeof createGoods>
  /** Each shopper's favourites and browsing history, with the time of each entry. */
  favourites: (shopper: Shopper) => Map<Goods, number>
  history: (shopper: Shopper) => Map<Goods, number>
  reviews: ReturnType<typeof createReviews>
  members: ReturnType<typeof createMembers>
  files: ReturnType<typeof createFiles>
  stores: ReturnType<typeof createStores>
  addresses: ReturnType<typeof createAddresses>
  realNames: ReturnType<typeof createRealNames>
  wallets: ReturnType<typeof createWallets>
  subsidies: ReturnType<typeof createSubsidies>
  coupons: ReturnType<typeof createCoupons>
  envelopes: ReturnType<typeof createVouchers>
  activities: ReturnType<typeof createActivities>
  reductions: ReturnType<typeof createReductions>
  carts: ReturnType<typeof createCarts>
  checkout: ReturnType<typeof createCheckout>
  orders: ReturnType<typeof createOrders>
  prizes: ReturnType<typeof createPrizes>
  payments: ReturnType<typeof createPayments>
  /**
   * Starts as an empty object, so a reader must expect either reward to be absent.
   */
  rewards: Rewards
  events: ReturnType<typeof createEvents>
  scheduler: ReturnType<typeof createScheduler>
  decoration: ReturnType<typeof createDecoration>
  userCentre: ReturnType<typeof createUserCentre>
  promotions: ReturnType<typeof createPromotions>
}
