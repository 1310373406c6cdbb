import type { Id } from '@/shell/schema'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** The programme's rules as HTML, from the centre to the rules page. */
    description: string
    /** The invitee whose orders the statement lists. */
    invitationId: Id
  }
}
