import { expect, it } from 'vitest'
import { createDemo } from '../index'

it('everything on the shelves stands in a category, has a price and is drawn', async () => {
  const shop = createDemo()
  const { all, categories, brands } = shop.goods
  const images = new Set([...all.flatMap(goods => [...goods.pictures, ...goods.specs.flatMap(spec => spec.items.map(item => item.image))]), ...brands.map(brand => brand.logo), ...categories.flatMap(function images(category): string[] { return [category.image, ...category.children.flatMap(images)] })])
  images.delete('')
  const missing = []
  for (const image of images) {
    const response = await shop.request(new Request(`http://shop.test${image}`), '/demo')
    if (response.status !== 200) missing.push(image)
  }
  expect(missing).toEqual([])
  for (const goods of all) {
    expect(goods.category, goods.name).toBeDefined()
    expect(goods.variants.every(variant => Number.isInteger(variant.price) && variant.price > 0), goods.name).toBe(true)
  }
  const keys = all.flatMap(goods => goods.variants.map(variant => `${goods.id}:${variant.key}`))
  expect(new Set(keys).size).toBe(keys.length)
})
