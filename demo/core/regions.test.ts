/*
 * Checks that pasted text is split into person, region and street, with the name on either side of
 * the address, and that text without a district gives undefined.
 */
import { expect, it } from 'vitest'
import { recognise } from './regions'

it.each([
  ['张三13800138000上海市浦东新区世纪大道100号', '张三', '上海市浦东新区', '世纪大道100号'],
  ['浙江省杭州市西湖区文三路90号3幢501室李小龙13900001111', '李小龙', '杭州市西湖区', '文三路90号3幢501室'],
  ['王芳，杭州西湖文三路90号', '王芳', '杭州市西湖区', '文三路90号'],
  ['南昌西湖区抚生路1号', '', '南昌市西湖区', '抚生路1号'],
])('parses the pasted address "%s"', (text, person, region, street) => {
  // Drops the province, so the table lists city and district only.
  const found = recognise(text)!
  expect({ ...found, region: found.region.slice(1).map(node => node.name).join('') }).toMatchObject({ person, street, region })
})
it('finds nothing without a district', () => expect(recognise('你好13800138000')).toBeUndefined())
