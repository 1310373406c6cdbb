import type { EquityCardRule, Term } from './equity-card/api'

// Each is left for the next page, which takes it out.
declare module '@/kit/storage' {
  interface StorageKeys {
    /** The record for the rules page, or the HTML of an agreement. */
    vipContent: EquityCardRule | string
    equityCardTermList: Term[]
    /** When the shopper's card ends, in seconds; 0 without one. */
    equityCardEnd: number
    /** The monthly sign-in's rules, as HTML. */
    signContent: string
    /** The points mall's rules, as HTML. No page writes them. */
    pointContent: string
  }
}
