/*
 * Takes one application for the gift from an empty form through the audit to the listed rewards.
 * Stalled requests hold the upload and the submission open, to test what the form does meanwhile.
 */
import { expect, it } from 'vitest'
import examples from '#demo/features/games/examples'
import { REVIEW_TIME } from '#demo/features/games/payouts'
import { openExample, page } from '@/testing/open-app'
import { stallRequest } from '@/testing/stall'
import { navigateTo } from '@/kit/stack'

const APPLY = '/api/favorite_app_apply_for'

async function submit() {
  await page.tap('提\u00A0\u00A0交')
  return page.toast()
}

it('checks the form, applies once, and lists the rewards after the audit', async () => {
  const { shop } = await openExample(examples.collect)
  expect(await submit()).toBe('请输入手机号')
  await page.fill('联系电话', '15400001111')
  expect(await submit()).toBe('请上传图片')
  const finishUpload = stallRequest('/api/v2/userUploadLogo')
  await page.choose('上传图片', new File(['x'], 'a.png', { type: 'image/png' }))
  // The phone number is checked before the unfinished upload, so this message comes first.
  expect(await submit()).toBe('请输入正确的手机号')
  await page.fill('联系电话', '13900001111')
  expect(await submit()).toBe('请等待图片上传完成')
  await finishUpload()

  const release = stallRequest(APPLY)
  await submit()
  await submit()
  await release()
  // Two submits during the stalled request must send one application. Filtering on `img` leaves
  // out requests that merely read the status.
  expect([page.toast(), page.has('提交审核中…'), shop.received.filter(({ params }) => params.img).length]).toEqual(['提交成功', true, 1])

  navigateTo('/pages_microPage/voteActive/content')
  // The audit passes while another page is open; coming back shows its result.
  await page.wait(REVIEW_TIME * 1000)
  await page.back()
  expect(page.text()).toMatch(/积分100.*优惠券￥10\.00无使用门槛/)
})
