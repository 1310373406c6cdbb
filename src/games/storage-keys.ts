import type { Id } from '@/shell/schema'
import type { CheckResult, QuizStep } from './quiz/api'
import type { Participation } from './vote/api'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** A vote's rules, from its page to the rules page. */
    voteContent: string
    /** The quiz that the shopper has chosen to play: without a step, it has not been started yet. */
    quizAttempt: { event: Id, step?: QuizStep, checked?: CheckResult }
  }
  interface MemoryKeys {
    /** The shopper's entry, with an identity number, from the vote's page to the form. */
    myOP: Participation
  }
}
