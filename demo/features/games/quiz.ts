/*
 * Runs a quiz of fixed questions in rounds that belong to one shopper. An attempt's `answers`
 * array holds both the score and the progress: its length is the index of the next question.
 * Starting a round returns the first question, checking an answer may extend the array, and the
 * next question is read from its length. The answer that completes a round also pays the reward,
 * which is looked up by the score.
 */
import { abortQuiz, checkAnswer, nextQuestion, quizCode, quizEvent, quizPrizes, quizResult, startQuiz } from '@/games/quiz/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { clockTime, now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { perShopper } from '#demo/core/per-shopper'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { pageCode, picture } from '#demo/media/pictures'
import { cash, coupon, figure, isToday, payOut, points } from './payouts'

const ID = 1
const PER_DAY = 5
const figureOf = (name: string, hue: number) => picture(name, { hue, w: 640, h: 320, scale: 0.7 })

/** `right` holds indexes of options; a question with several is multiple choice. */
export const QUESTIONS = [
  { title: '只有产自哪个国家特定产区的起泡酒，才能叫“香槟”？', img: figureOf('clinking-glasses', 40), options: ['意大利', '法国', '西班牙', '智利'], right: [1] },
  { title: '购买跨境商品时，清关需要哪些信息？', img: '', options: ['真实姓名', '身份证号', '工作单位', '学历证明'], right: [0, 1] },
  { title: '防晒霜上的 SPF 值主要表示对哪种光线的防护？', img: figureOf('sun', 200), options: ['红外线', '蓝光', '中波紫外线 UVB'], right: [2] },
  { title: '以下哪些是咖啡豆的著名产地？', img: figureOf('hot-beverage', 25), options: ['埃塞俄比亚', '冰岛', '哥伦比亚', '巴西'], right: [0, 2, 3] },
]
/** By the number of right answers. */
const REWARDS = [undefined, undefined, points(30), coupon(800, 5900), cash(288)]

/**
 * Each entry of `answers` tells whether that question was answered correctly.
 */
interface Attempt { id: number, at: number, answers: boolean[], isAborted?: boolean }

export function quiz(shop: Shop) {
  const { on } = shop
  const attempts = perShopper<Attempt[]>(() => [])
  const nextId = idSequence(7000)
  // Searches the shopper's own attempts and treats an aborted one as ended, so it can neither be
  // continued nor show a result.
  const find = (shopper: Shopper, id: Id) => attempts(shopper).find(attempt => sameId(attempt.id, id) && !attempt.isAborted) ?? refuse('本次答题已结束')
  const isFinished = ({ answers }: Attempt) => answers.length === QUESTIONS.length
  const score = ({ answers }: Attempt) => answers.filter(Boolean).length
  // Question 0, option 1 becomes 11; question 1, option 0 becomes 20. Ids stay distinct with up to
  // 10 options to a question.
  const optionId = (question: number, option: number) => (question + 1) * 10 + option

  // `answers` may be given to begin with a round already partly or fully answered. Such a round is
  // not paid here, since payment happens only in `checkAnswer`.
  function start(shopper: Shopper, answers: boolean[] = []) {
    const attempt: Attempt = { id: nextId(), at: now(), answers }
    attempts(shopper).unshift(attempt)
    return attempt
  }

  /** The first question that has no answer yet. */
  function stepOf(attempt: Attempt) {
    const index = attempt.answers.length
    // After the last answer the index lies beyond the array, which leads to the refusal.
    const { title, img, options, right } = QUESTIONS[index] ?? refuse('已经是最后一题了')
    return { id: index + 1, test_id: attempt.id, question: { id: 101 + index, title, img, is_radio: right.length === 1, answer: options.map((title, i) => ({ id: optionId(index, i), title })) } }
  }

  function prizeOf(attempt: Attempt) {
    // `REWARDS` needs an entry for each score from 0 to the number of questions. Scores 0 and 1
    // give type 0, which `quizPrizes` filters out.
    const reward = REWARDS[score(attempt)]
    const worth = reward && (reward.kind === 'coupon' ? { voucher: { money: figure(reward) } } : { reward_value: figure(reward) })
    return { reward_type: reward ? { coupon: 1, points: 2, cash: 3 }[reward.kind] : 0, ...worth, create_time: clockTime(attempt.at) }
  }

  on(quizEvent, () => ({ id: ID, event_name: '环球知识王', rule: `1. 每轮${QUESTIONS.length}道题，每天可以挑战${PER_DAY}轮。\n2. 答对2题得积分，答对3题得优惠券，全部答对得现金红包。\n3. 中途放弃也计一轮。` }))
  on(quizCode, (target, { baseUrl }) => pageCode(target, baseUrl))
  on(startQuiz, ({ event_id }, { shopper }) => {
    if (!sameId(event_id, ID)) refuse('活动不存在')
    // Every round started today counts, including aborted and unfinished ones.
    if (attempts(shopper).filter(({ at }) => isToday(at)).length >= PER_DAY) refuse('今日答题次数已用完')
    return stepOf(start(shopper))
  })
  on(checkAnswer, ({ test_id, paper_question_id, answer }, { shopper }) => {
    const attempt = find(shopper, test_id)
    const index = Number(paper_question_id) - 1
    // An index equal to the length is the open question and a lower one is a repeat; a higher one
    // would skip ahead and is refused.
    if (!QUESTIONS[index] || index > attempt.answers.length) refuse('题目不存在')
    const right = QUESTIONS[index].right.map(option => optionId(index, option))
    // Only the first answer counts. A repeat after a lost reply is told the same.
    if (index === attempt.answers.length) {
      // The lengths must agree and every right id must be present. For right ids 20 and 21,
      // sending only 20 fails on length, and sending 20 twice fails because 21 is missing.
      attempt.answers.push(answer.length === right.length && right.every(id => answer.some(option => sameId(option.id, id))))
      // Stays inside this block so that repeating the last answer does not pay again.
      const reward = isFinished(attempt) && REWARDS[score(attempt)]
      if (reward) payOut(shop, shopper, reward, '答题有奖')
    }
    return { answer: right.map(id => ({ id })), has_next: index + 1 < QUESTIONS.length }
  })
  on(nextQuestion, ({ test_id }, { shopper }) => stepOf(find(shopper, test_id)))
  on(abortQuiz, ({ test_id }, { shopper }) => {
    // Does not use `find`, because that refuses an aborted attempt, and a repeated abort should
    // succeed.
    const attempt = attempts(shopper).find(({ id }) => sameId(id, test_id)) ?? refuse('答题记录不存在')
    // A finished round is not marked, so its result remains available.
    attempt.isAborted = !isFinished(attempt)
    return null
  })
  on(quizPrizes, (_, { shopper }) => attempts(shopper).filter(isFinished).map(prizeOf).filter(prize => prize.reward_type))
  on(quizResult, ({ test_id }, { shopper }) => {
    const attempt = find(shopper, test_id)
    // The list is indexed by score, like `REWARDS`: three right answers give 81.
    return isFinished(attempt) ? { more_than: [3, 18, 52, 81, 99][score(attempt)], reward: prizeOf(attempt) } : refuse('请先答完全部题目')
  })

  return { id: ID, attempts, start }
}
