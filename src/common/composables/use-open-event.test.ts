/*
 * Mounts a small component that loads an event through `useOpenEvent` and shows it with
 * `LoadState`, then checks what the shopper sees. Replies that mean the event is not open must
 * toast and lead back to `/below`; a network failure must leave the page in place with a retry.
 */
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import { defineComponent, h } from 'vue'
import type { Reply } from '@/shell/api'
import { openComponent } from '@/testing/mount'
import { page } from '@/testing/open-app'
import LoadState from '../components/LoadState.vue'
import { isRunning, useOpenEvent } from './use-open-event'

type EventReply = Reply<{ start_time: number, end_time: number } | null>
const now = Date.parse('2026-06-01T10:00:00+08:00') / 1000
const event = (from: number, until: number): EventReply => ({ ok: true, msg: '', data: { start_time: now + from, end_time: now + until } })

async function open(...replies: EventReply[]) {
  await openComponent(defineComponent(() => {
    // Each request takes the next reply. Once they are used up, a running event answers, which is
    // what the retry after a failure gets.
    const load = useOpenEvent(async () => replies.shift() ?? event(-60, 60), { closedText: '活动未开启', isOpen: isRunning })
    return () => h(LoadState as unknown as Component, { load }, () => '进行中')
  }))
}

// An event that ends exactly at `now` counts as over, because `isRunning` compares strictly.
it.each<[string, EventReply, string]>([
  ['absent', { ok: true, data: null, msg: '' }, '活动未开启'],
  ['still to come', event(60, 120), '活动未开启'],
  ['over', event(-60, 0), '活动未开启'],
  ['refused', { ok: false, reason: 'refused', code: 400, msg: '暂无资格' }, '暂无资格'],
])('says so and goes back when the event is %s', async (_, reply, text) => {
  await open(reply)
  expect(page.toast()).toBe(text)
  expect(page.has('进行中')).toBe(false)
  await page.wait(800)
  expect(page.path()).toBe('/below')
})

it('stays and offers a retry after a network failure', async () => {
  await open({ ok: false, reason: 'offline', msg: '' })
  await page.wait(2000)
  await page.tap('重新加载')
  expect([page.path() === '/below', page.text()]).toEqual([false, '进行中'])
})
