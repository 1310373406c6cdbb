/*
 * Serves a shopper's delivery addresses and identity records, and puts an address on a claimed
 * prize or an existing order. Forms are checked and their region names resolved before anything is
 * stored, so a refused request changes nothing. Records are looked up, added and removed through
 * the shop's stores together with the shopper, and handlers here mostly translate between the
 * form's fields and the stored ones.
 */
import type { AddressForm, UserAddress } from '@/checkout/address/api'
import { addAddress, addressDetail, addressesFor, addressList, changeOrderAddress, claimBlindBox, deleteAddress, editAddress, recogniseAddress, saveAddressIdCard, setDefaultAddress } from '@/checkout/address/api'
import { addRealName, deleteRealName, editRealName, realName, realNameList, setDefaultRealName } from '@/checkout/real-name/api'
import type { Sent } from '@/shell/schema'
import { refuse, withMessage } from '#demo/core/router'
import { delivers, freightFor } from '#demo/core/freight'
import { paginate } from '#demo/core/paginate'
import type { Region } from '#demo/core/regions'
import { findRegion, recognise } from '#demo/core/regions'
import type { Shop } from '#demo/core/shop'
import { addressRecord } from '#demo/records/address'

/** Delivery addresses, and identity records for customs. */
export function addressEndpoints(shop: Shop) {
  const { on, addresses, realNames, goods: catalogue, orders, prizes } = shop

  // Turns a form into the stored fields, for adding and editing alike. Names and streets of
  // nothing but spaces are refused, though accepted ones are stored untrimmed. A label that is
  // missing, 0 or not a number becomes 1, and the region needs all three names to be resolved.
  function read({ username, phone, province, city, area, address, is_label, is_default }: AddressForm) {
    if (!username?.trim() || !phone || !address?.trim()) refuse('请完善地址信息')
    return {
      username,
      phone: String(phone),
      region: findRegion([province, city, area]) ?? refuse('请选择所在地区'),
      street: address,
      label: Number(is_label) || 1,
      isDefault: Number(is_default) === 1,
    }
  }

  on(addressList, (_, { shopper }) => addresses.of(shopper).map(address => addressRecord(address, shopper)))
  on(addressesFor, ({ specSku }, { shopper }) => {
    // Variants without a key are skipped, so they can't match a request by accident.
    const goods = catalogue.all.find(goods => goods.variants.some(variant => variant.key && variant.key === String(specSku)))
    // Marks each address as deliverable or not instead of leaving any out. An address without a
    // region is never deliverable; if no goods matched the variant, any region will do.
    return addresses.of(shopper).map((address): Sent<typeof UserAddress> => ({
      ...addressRecord(address, shopper),
      is_deliver: address.region && (!goods || delivers(goods, address.region)) ? 1 : 0,
    }))
  })
  on(addressDetail, ({ id }, { shopper }) => addressRecord(addresses.get(shopper, id), shopper))
  on(addAddress, (form, { shopper }) => {
    addresses.add(shopper, read(form))
    return withMessage('新增地址成功')
  })
  on(editAddress, (form, { shopper }) => {
    const address = addresses.get(shopper, form.id)
    // Has to be read before the assignment below overwrites it.
    const wasDefault = address.isDefault
    // The identity card is replaced as a whole, so a field missing from the form doesn't keep its
    // former value.
    Object.assign(address, read(form), { idCard: { number: form.id_card ?? '', front: form.id_card_front_img ?? '', back: form.id_card_back_img ?? '' } })
    // The form has already set the flag on this address. makeDefault is called when the flag is
    // new, as the store's other addresses are beyond the reach of this assignment.
    if (address.isDefault && !wasDefault) addresses.makeDefault(shopper, address.id)
    return withMessage('修改地址成功')
  })
  on(setDefaultAddress, ({ id }, { shopper }) => {
    addresses.makeDefault(shopper, id)
    return withMessage('设置成功')
  })
  on(deleteAddress, ({ id }, { shopper }) => {
    addresses.remove(shopper, id)
    return withMessage('删除成功')
  })
  on(recogniseAddress, ({ address }) => {
    const found = recognise(address ?? '') ?? refuse('未识别到地址信息，请检查后重试')
    // The region comes as a path of three levels, from province to county, and each level's id is
    // sent as its code.
    const [province, city, county] = found.region
    return {
      person: found.person,
      phonenum: found.phone,
      province: province.name,
      province_code: province.id,
      city: city.name,
      city_code: city.id,
      county: county.name,
      county_code: county.id,
      town: '',
      town_code: '',
      detail: found.street,
    }
  })
  on(saveAddressIdCard, ({ id, id_card, id_card_front_img, id_card_back_img }, { shopper }) => {
    addresses.get(shopper, id).idCard = { number: id_card, front: id_card_front_img, back: id_card_back_img }
    return null
  })
  on(claimBlindBox, ({ id, username, phone, province, city, district, address }, { shopper }) => {
    // Resolved before the claim, so an unknown region is refused while the prize is still
    // unclaimed.
    const region = findRegion([province, city, district]) ?? refuse('请选择所在地区')
    prizes.claim(shopper, id, { username, phone, region, street: address })
    return withMessage('领取成功')
  })
  on(changeOrderAddress, ({ order_id, username, phone, province, city, district, address }, { shopper }) => {
    const order = orders.get(shopper, order_id)
    // The order must still be in this status and must not be one for pick-up, since its receiver
    // is about to be replaced.
    if (order.status !== -2 || order.pickUp) refuse('订单状态已变化，不能修改地址')
    const region = findRegion([province, city, district]) ?? refuse('请选择所在地区')
    // One line that can't be delivered to the new region is enough to refuse the change.
    if (order.lines.some(line => !delivers(line.goods, region))) refuse('该地址暂不支持配送')
    // Both calls use the order's own lines and goods total, so a difference can come from the
    // region alone.
    const freightTo = (region: Region) => freightFor(order.lines, order.sums.goods, region).total
    // The order's sums are not recalculated here, so the change is allowed only if the freight
    // stays equal: 10 to 10 passes, while 10 to 0 is refused just like 10 to 15.
    if (freightTo(region) !== freightTo(order.receiver.region)) refuse('该地址运费不同，请重新下单')
    // Comes last, after every check, and replaces the receiver as a whole.
    order.receiver = { username, phone, region, street: address }
    return withMessage('修改成功')
  })

  on(realNameList, (paging, { shopper }) => paginate(realNames.of(shopper), paging, 'limit'))
  // Answers with a shallow copy, so the response object isn't the stored record itself.
  on(realName, ({ id }, { shopper }) => ({ ...realNames.get(shopper, id) }))
  on(addRealName, (form, { shopper }) => {
    realNames.add(shopper, form)
    return withMessage('添加成功')
  })
  on(editRealName, (form, { shopper }) => {
    realNames.edit(shopper, form)
    return withMessage('修改成功')
  })
  on(setDefaultRealName, ({ id }, { shopper }) => {
    realNames.makeDefault(shopper, id)
    return withMessage('设置成功')
  })
  on(deleteRealName, ({ id }, { shopper }) => {
    realNames.remove(shopper, id)
    return withMessage('删除成功')
  })
}
