/*
 * Drives the commission list in the demo shop and compares the filters sent with the rows and
 * totals shown.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/affiliate/examples'
import { openExample, page } from '@/testing/open-app'
import { sentTo } from '@/testing/sent'

/**
 * The set drops duplicates, so a single entry means that all visible rows share that status. A row
 * without a known label throws.
 */
const statuses = () => new Set([...page.element().querySelectorAll('.commission-row')].map(row => row.textContent!.match(/未入账|已入账|已退款/)![0]))

it('filters by codes that are not the records\' own', async () => {
  const { shop } = await openExample({ ...examples.commissions, query: { iswait: 1 } })
  expect(statuses()).toEqual(new Set(['未入账']))
  await page.tapElement('.filters button', 1)
  await page.tap('已退款')
  expect(statuses()).toEqual(new Set(['已退款']))
  // The filter's 2 means pending, while a record's own 2 means refunded.
  expect(sentTo(shop, '/api/v2/ConsumptionListNew').map(({ status }) => status)).toEqual(['2', '3'])
})

it('sends a search once when a filter is chosen during its delay', async () => {
  const { shop } = await openExample(examples['member-commissions'])
  await page.tap('查看合计')
  expect(page.text()).toContain('订单总数量：11')
  await page.fill('输入订单号', '404404')
  await page.tap('分销级别')
  await page.tap('一级分销')
  // Outlasts the search delay. The request of the opening is cut off below, leaving one that
  // carries both the order number and the level.
  await page.wait(300)
  expect(sentTo(shop, '/api/v2/ConsumptionListNew').slice(1)).toEqual([{ page: '1', size: '10', distribution_type: '1', status: '', order_no: '404404', wx_userId: page.query().id }])
  expect(page.text()).toMatch(/还没有分销记录哦~.*订单总数量：0/)
})
