/*
 * Checks the seeded assortment as a whole, so that an entry added with a wrong picture, price or
 * category shows up here. The first test requests each picture from the demo shop and looks at the
 * variants; the second guards the sizes and the separation that other features count on.
 */
import { expect, it } from 'vitest'
import { createDemo } from '../index'

it('every goods has a category, a price and pictures that can be drawn', async () => {
  const shop = createDemo()
  const { all, categories, brands } = shop.goods
  const images = new Set([...all.flatMap(goods => [...goods.pictures, ...goods.specs.flatMap(spec => spec.items.map(item => item.image))]), ...brands.map(brand => brand.logo), ...categories.flatMap(function images(category): string[] { return [category.image, ...category.children.flatMap(images)] })])
  images.delete('')
  const missing = []
  for (const image of images) {
    const response = await shop.request(new Request(`http://shop.test${image}`), '/demo')
    if (response.status !== 200) missing.push(image)
  }
  // Comparing the list, not its length, makes a failure print the missing paths.
  expect(missing).toEqual([])
  for (const goods of all) {
    expect(goods.category, goods.name).toBeDefined()
    expect(goods.variants.every(variant => Number.isInteger(variant.price) && variant.price > 0), goods.name).toBe(true)
  }
  const keys = all.flatMap(goods => goods.variants.map(variant => `${goods.id}:${variant.key}`))
  expect(new Set(keys).size).toBe(keys.length)
})

it('the biggest category and goods group fill more than two pages of 20, and each feature has goods of its own', () => {
  const { goods, seeds } = createDemo()
  expect(goods.of(goods.categories[0].id).length).toBeGreaterThan(40)
  expect(goods.groups[0].goods.length).toBeGreaterThan(40)
  const shares = Object.values(seeds.goodsFor)
  expect(shares.every(share => share.length)).toBe(true)
  // A goods in two shares would make the set smaller than the list.
  expect(new Set(shares.flat()).size).toBe(shares.flat().length)
})
