import { confirm } from '@/kit/dialog'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { deleteAddress } from './api'

/** Deletes an address after a confirmation. True when it was deleted. */
export async function removeAddress(id: Id): Promise<boolean> {
  if (!await confirm('您确定删除吗？')) return false
  const reply = await call(deleteAddress, { id })
  if (!reply.ok) toast(reply.msg)
  return reply.ok
}
