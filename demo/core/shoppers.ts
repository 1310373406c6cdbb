import { clockTime, DAY, MINUTE, now } from './clock'
import { idSequence } from './ids'
import type { MessageNotice, ShopKeeperForm } from '@/account/api'
import type { UserInfo } from '@/shell/shop-api'
import { refuse } from './router'

export interface Shopper extends Omit<UserInfo, 'token' | 'expiration_time'> {
  id: number
  password: string
  /** Six digits, or empty if not set. */
  payPassword: string
  apple_openid?: string
  /** Balance in cents. */
  money: number
  points: number
  /** The newest first. */
  messages: MessageNotice[]
  /** The shopper's own shop: its approved name and logo, and the latest application. */
  keeper: { name: string, logo: string, edits: number, editedAt: number, application?: { form: ShopKeeperForm, sentAt: number } }
}

const CODE_LIFETIME = 5 * MINUTE

/** Accounts, sessions and SMS codes. */
export function createShoppers(log: (text: string) => void) {
  const all: Shopper[] = []
  const sessions = new Map<string, { shopper: Shopper, until: number }>()
  const codes = new Map<string, { code: string, until: number }>()
  const nextId = idSequence(1000)
  const nextMessageId = idSequence(0)

  function add(fields: Partial<Shopper> & Pick<Shopper, 'password'>): Shopper {
    const id = nextId()
    const { user_phone = `17${String(id).padStart(9, '0')}` } = fields
    if (all.some(other => other.user_phone === user_phone)) throw new Error(`${user_phone} belongs to another shopper`)
    const shopper: Shopper = {
      id,
      user_phone,
      shop_id: 1,
      username: `用户${user_phone.slice(-4)}`,
      avatar: '',
      user_sex: 0,
      is_distributor: 0,
      factor_status: 0,
      shopDistributionStatus: 0,
      sum: 0,
      payPassword: '',
      money: 0,
      points: 0,
      messages: [],
      keeper: { name: '', logo: '', edits: 0, editedAt: 0 },
      ...fields,
    }
    all.push(shopper)
    return shopper
  }

  function endSessions(shopper: Shopper) {
    for (const [token, session] of sessions) {
      if (session.shopper === shopper) sessions.delete(token)
    }
  }

  return {
    all,
    /** The shoppers that `npm start` offers for signing in, with what each is good for. */
    accounts: [] as { shopper: Shopper, role: string }[],
    add,
    byId: (id: unknown) => all.find(shopper => shopper.id === Number(id)),
    byPhone: (phone: string) => all.find(shopper => shopper.user_phone === phone),
    byToken(token: string) {
      const session = sessions.get(token)
      return session && session.until > now() ? session.shopper : undefined
    },
    /** Opens a session and returns the record that the app stores. */
    signIn(shopper: Shopper): UserInfo {
      const token = `t${shopper.id}-${Math.random().toString(36).slice(2)}`
      const until = now() + 30 * DAY
      sessions.set(token, { shopper, until })
      const { password, payPassword, apple_openid, money, points, messages, keeper, ...info } = shopper
      return { ...info, token, expiration_time: until }
    },
    /** Also ends all of the shopper's sessions. */
    changePassword(shopper: Shopper, password: string) {
      shopper.password = password
      endSessions(shopper)
    },
    remove(shopper: Shopper) {
      all.splice(all.indexOf(shopper), 1)
      endSessions(shopper)
    },
    /** Adds a message to the shopper's inbox. `content` is HTML. */
    notify(shopper: Shopper, title: string, content: string, { sign = '#FF4D4F', at = now(), read = false } = {}) {
      shopper.messages.unshift({ id: nextMessageId(), title, content, create_time: clockTime(at), status: read ? 1 : 0, sign })
    },
    /** Logs an SMS code instead of sending it. It replaces the phone's earlier code, and is good for five minutes. */
    sendCode(phone: string) {
      const code = String(Math.floor(100_000 + Math.random() * 900_000))
      codes.set(phone, { code, until: now() + CODE_LIFETIME })
      log(`验证码 ${phone}: ${code}`)
      return code
    },
    /** For tests: the latest code sent to a phone. */
    sentCode: (phone: string) => codes.get(phone)?.code,
    /** Verifies a code and uses it up. A wrong code can be retried. */
    useCode(phone: string, code: string) {
      const sent = codes.get(phone)
      if (!sent) refuse('验证码已失效，请重新获取')
      if (sent.until < now()) refuse('验证码已过期，请重新获取')
      if (sent.code !== String(code)) refuse('验证码错误')
      codes.delete(phone)
    },
  }
}
