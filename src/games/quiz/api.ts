/*
 * Declares the requests of the quiz, from the event to the prize. `startQuiz` returns the first
 * step with its `test_id`, which the later calls of the attempt carry; `checkAnswer` then tells by
 * `has_next` whether `nextQuestion` or `quizResult` is due.
 */
import { mutation, query } from '@/shell/endpoint'
import type { Id, Infer } from '@/shell/schema'
import { amount, flag, id, list, number, optional, required, text } from '@/shell/schema'

export const quizEvent = query('GET /api/guessing_question').returns(optional({ id: required(id), event_name: text, rule: text }))

/** The URL of a QR code that opens `page` with `scene`. */
export const quizCode = query<{ page: string, scene: string }>('GET /api/getwxacodeunlimit').returns(required(text))

/** One question of an attempt (`test_id`). */
const QuizStep = {
  id: required(id),
  test_id: required(id),
  question: required({ id, title: text, img: text, is_radio: flag, answer: list({ id: required(id), title: text }) }),
}
export type QuizStep = Infer<typeof QuizStep>

export const startQuiz = mutation<{ event_id: Id }>('POST /api/guessing_question/test', { affects: 'nothing' }).returns(QuizStep)
/**
 * Names the attempt only, so the server decides which question follows.
 */
export const nextQuestion = mutation<{ test_id: Id }>('POST /api/guessing_question/next', { affects: 'nothing' }).returns(QuizStep)
/**
 * The reply isn't used, and thanks to `quiet` a failure shows no toast on the page the shopper has
 * gone to.
 */
export const abortQuiz = mutation<{ test_id: Id }>('POST /api/guessing_question/abort_test', { quiet: true })

/** `answer` holds the right options. */
const CheckResult = { answer: list({ id }), has_next: flag }
export type CheckResult = Infer<typeof CheckResult>
/**
 * `paper_question_id` is the `id` of the step, whereas `question_id` in each answer is the `id` of
 * the question inside it.
 */
export const checkAnswer = mutation<{ paper_question_id: Id, test_id: Id, answer: { id: Id, question_id: Id, title: string }[] }>('POST /api/guessing_question/check').returns(CheckResult)

/**
 * For a coupon the amount to show is `voucher.money`, as `readPrize` picks it.
 */
const QuizPrize = { reward_type: number, reward_value: amount, voucher: { money: amount }, create_time: text }
export type QuizPrize = Infer<typeof QuizPrize>
export const quizPrizes = query('GET /api/guessing_question/reward_list').returns(list(QuizPrize))

/** `more_than`: the percentage of participants beaten. */
export const quizResult = query<{ test_id: Id }>('GET /api/guessing_question/reward').returns({ more_than: text, reward: required(QuizPrize) })
