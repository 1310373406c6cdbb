import type { UserInfo } from '@/shell/store'
import { refuse } from './desk'

export interface Shopper extends Omit<UserInfo, 'token' | 'expiration_time'> {
  password: string
  /** The six digits; empty: none set yet. */
  payPassword: string
  apple_openid?: string
  /** Balance in cents. */
  money: number
  points: number
}

const DAY = 86_400

/** Who shops here, and who is signed in. */
export function createShoppers(say: (text: string) => void) {
  const all: Shopper[] = []
  const sessions = new Map<string, { shopper: Shopper, until: number }>()
  const codes = new Map<string, { code: string, until: number }>()
  const now = () => Math.floor(Date.now() / 1000)

  function add(fields: Partial<Shopper> & Pick<Shopper, 'user_phone' | 'password'>): Shopper {
    const id = 1001 + all.length
    const shopper: Shopper = {
      id,
      shop_id: 1,
      username: `用户${fields.user_phone.slice(-4)}`,
      avatar: '',
      user_sex: 0,
      is_distributor: 0,
      factor_status: 0,
      shopDistributionStatus: 0,
      sum: 0,
      payPassword: '',
      money: 0,
      points: 0,
      ...fields,
    }
    all.push(shopper)
    return shopper
  }

  return {
    all,
    add,
    byPhone: (phone: string) => all.find(shopper => shopper.user_phone === phone),
    byToken(token: string) {
      const session = sessions.get(token)
      return session && session.until > now() ? session.shopper : undefined
    },
    remove(shopper: Shopper) {
      all.splice(all.indexOf(shopper), 1)
      for (const [token, session] of sessions) {
        if (session.shopper === shopper) sessions.delete(token)
      }
    },
    /** Opens a session; the record is what the app keeps. */
    signIn(shopper: Shopper): UserInfo {
      const token = `t${shopper.id}-${Math.random().toString(36).slice(2)}`
      const until = now() + 30 * DAY
      sessions.set(token, { shopper, until })
      const { password, payPassword, apple_openid, money, points, ...info } = shopper
      return { ...info, token, expiration_time: until }
    },
    /** "Sends" a code: it stands on the console of the demo shop. One code a phone, good for five minutes and one use. */
    sendCode(phone: string) {
      const code = String(Math.floor(100_000 + Math.random() * 900_000))
      codes.set(phone, { code, until: now() + 300 })
      say(`验证码 ${phone}: ${code}`)
      return code
    },
    useCode(phone: string, code: string) {
      const sent = codes.get(phone)
      if (!sent || sent.code !== String(code)) refuse('验证码错误')
      codes.delete(phone)
      if (sent.until < now()) refuse('验证码已过期')
    },
  }
}
