import { findRegion } from '../core/regions'
import type { Shop } from '../core/shop'
import type { Shopper } from '../core/shoppers'
import { picture } from '../media/pictures'

/** The password of every demo account. */
export const PASSWORD = 'lanqiao88'
export const PAY_PASSWORD = '135790'

export const avatar = (icon: string, hue: number) => picture(icon, { hue, w: 200, h: 200, scale: 0.8 })

const idPhoto = (hue: number) => picture('identification-card', { hue, w: 640, h: 400 })
/** Two different pictures, so that a test notices when the sides are confused. */
export const idPhotos = { id_card_front_img: idPhoto(210), id_card_back_img: idPhoto(20) }

type Fields = Partial<Shopper> & Pick<Shopper, 'username'>

/** A shopper who can buy at once: with an address, an identity for customs and a payment password. */
export function addBuyer(shop: Shop, fields: Fields): Shopper {
  const shopper = shop.shoppers.add({ password: PASSWORD, payPassword: PAY_PASSWORD, avatar: avatar('smiling-face', 45), ...fields })
  const { username, user_phone } = shopper
  shop.addresses.add(shopper, { username, phone: user_phone, region: findRegion('310000_310100_310106'), street: '南京西路88号602室', label: 2, isDefault: true })
  shop.realNames.add(shopper, { true_name: username, user_phone, id_card: '310115199205183421', ...idPhotos, default: 1 })
  return shopper
}

/** A buyer whom `npm start` lists for signing in. `role` says there what the account is good for. */
export function addAccount(shop: Shop, role: string, fields: Fields & Pick<Shopper, 'user_phone'>): Shopper {
  const shopper = addBuyer(shop, fields)
  shop.shoppers.accounts.push({ shopper, role })
  return shopper
}

const NAMES = ['陈一诺', '小鹿妈妈', '阿柚', '北方的鱼', '沈知夏', 'Leo张', '木木', '江晚', '爱喝拿铁', '许嘉宁', '周末见', '桃桃', '顾南星', 'Anna', '老白', '苏小禾', '海盐汽水', '赵可可', '唐果', '叶子青', '慢慢来', '何以安', '大橙子']
const FACES = ['cat-face', 'dog-face', 'panda', 'sunflower', 'fox', 'tulip', 'koala', 'rabbit-face', 'peach', 'penguin', 'hamster']

/** Other people in the shop: team members, voters, authors. `from` skips names, to get different people than an earlier call. */
export const addCrowd = (shop: Shop, count: number, from = 0): Shopper[] => Array.from({ length: count }, (_, i) => from + i)
  .map(n => addBuyer(shop, { username: NAMES[n % NAMES.length], avatar: avatar(FACES[n % FACES.length], n * 47 % 360) }))
