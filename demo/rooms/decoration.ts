/*
 * Answers the app's tracking call with null and records nothing.
 */
import { buriedPoint } from '@/common/beacon'
import type { Room } from '../core/shop'

const decoration: Room = ({ on }) => {
  on(buriedPoint, () => null)
}
export default decoration
