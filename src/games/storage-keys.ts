import type { Participation } from './vote/api'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** A vote's rules, from its page to the rules page. */
    voteContent: string
  }
  interface MemoryKeys {
    /** The shopper's entry, with an identity number, from the vote's page to the form. */
    myOP: Participation
  }
}
