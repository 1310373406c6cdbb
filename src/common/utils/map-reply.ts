import type { Reply } from '@/shell/api'

/** Converts the data of a successful reply. A failure passes through. */
export function mapReply<From, To>(reply: Reply<From>, convert: (data: From) => To): Reply<To> {
  return reply.ok ? { ...reply, data: convert(reply.data) } : reply
}
