/*
 * Answers the login call: finds the shopper by phone, compares the password, and gives both
 * failures the same message.
 */
import { userLogin } from '@/account/api'
import { refuse } from '../core/desk'
import type { Room } from '../core/shop'

const account: Room = ({ on, shoppers }) => {
  on(userLogin, ({ user_phone, user_password }) => {
    const shopper = shoppers.byPhone(user_phone)
    if (!shopper || shopper.password !== user_password) refuse('手机号或密码错误')
    return shoppers.signIn(shopper)
  })
}
export default account
