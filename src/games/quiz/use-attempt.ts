/*
 * Drives one quiz attempt as a small state machine held in `step`, `selected` and `checked`.
 * `proceed` is the one way forward: without a check result it sends the answer, with one it
 * fetches the next question or goes to the result page. The attempt is mirrored in storage as
 * `quizAttempt`, which has to be written before the page opens, since an address alone starts
 * nothing.
 */
import { ref, shallowRef, watch } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { useOpenEvent } from '@/common/composables/use-open-event'
import { useTimers } from '@/common/composables/use-timers'
import { confirm } from '@/kit/dialog'
import { onUnload, usePage, useWayBack } from '@/kit/page'
import { storage } from '@/kit/storage'
import { toast } from '@/kit/toast'
import type { Reply } from '@/shell/api'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import type { CheckResult, QuizStep } from './api'
import { abortQuiz, checkAnswer, nextQuestion, startQuiz } from './api'

export type Mark = 'plain' | 'selected' | 'right' | 'wrong'

const PAUSE_SECONDS = 3
const UNREADABLE = '题目加载失败，请重试'

/** One attempt at the quiz: answer, check, a pause that shows the right options, then the next question or the result. */
export function useAttempt() {
  const page = usePage()
  const { title = '', id = '' } = page.query
  const checked = shallowRef<CheckResult>()
  let starting: Promise<Reply<QuizStep | undefined>> | undefined
  const step = useOpenEvent(start, { closedText: UNREADABLE, reloads: false })
  const selected = ref<Id[]>([])
  /** Seconds left of the pause. */
  const time = ref(0)
  const timers = useTimers()
  const { busy, run } = useBusy()

  /** Each start spends one of the shopper's attempts, so a retry while one is under way waits for that. */
  function start() {
    // Callers during a pending start get the same promise; it is cleared on success and failure
    // alike, so a later retry can send a new request.
    return starting ??= resumeOrStart().finally(() => { starting = undefined })
  }

  /** A reload and a step in the history go on with the last attempt, or leave. */
  async function resumeOrStart(): Promise<Reply<QuizStep | undefined>> {
    const attempt = storage.take('quizAttempt')
    if (!sameId(attempt?.event, id)) return { ok: false, reason: 'refused', code: 0, msg: '请重新开始答题' }
    // An entry with a step is an attempt under way and is resumed; one without a step is a fresh
    // start.
    if (attempt!.step) {
      // No new pause begins for a restored check result: the next `proceed` goes straight to
      // `moveOn`.
      checked.value = attempt!.checked
      return { ok: true, data: attempt!.step, msg: '' }
    }
    const reply = await call(startQuiz, { event_id: id })
    // Puts the entry back when the request got no answer, so that a retry passes the event check
    // above. After a refusal it stays gone.
    if (!reply.ok && reply.reason === 'offline') storage.set('quizAttempt', attempt)
    return reply
  }
  // Saves on a new step and on a check result, so a reload during the pause finds both.
  watch([() => step.data, checked], ([step, checked]) => { if (step) storage.set('quizAttempt', { event: id, step, checked }) })

  function select(option: Id) {
    if (step.data?.question.is_radio) selected.value = [option]
    else selected.value = selected.value.includes(option) ? selected.value.filter(other => !sameId(other, option)) : [...selected.value, option]
  }

  function markOf(option: Id): Mark {
    // Comes first, so that the right options are marked even if the shopper didn't select them.
    if (checked.value?.answer.some(right => sameId(right.id, option))) return 'right'
    if (!selected.value.includes(option)) return 'plain'
    return checked.value ? 'wrong' : 'selected'
  }

  async function check(current: QuizStep) {
    const { id: paper_question_id, test_id, question } = current
    // Filters the question's own options, so the answer goes out in their order, not in the order
    // of the taps.
    const answer = question.answer.filter(({ id }) => selected.value.includes(id)).map(({ id, title }) => ({ id, question_id: question.id, title }))
    if (!answer.length) return toast('请先选择答案')
    const reply = await call(checkAnswer, { paper_question_id, test_id, answer })
    // Ignores a late reply when the question has changed or already has a result, which would
    // otherwise start a second pause.
    if (step.data !== current || checked.value) return
    if (!reply.ok || !reply.data) return toast(reply.ok ? UNREADABLE : reply.msg)
    checked.value = reply.data
    time.value = PAUSE_SECONDS
    timers.every(1000, () => time.value--)
    // The display counts 3, 2, 1. Clearing the timers stops the ticking, and setting 0 makes the
    // end the same whether or not the third tick came first.
    timers.after(PAUSE_SECONDS * 1000, () => {
      timers.clear()
      time.value = 0
      void proceed()
    })
  }

  async function moveOn(current: QuizStep, { has_next }: CheckResult) {
    const { test_id } = current
    if (!has_next) {
      // Removed before leaving, or a step back in the history would resume the finished attempt.
      storage.remove('quizAttempt')
      return void page.reLaunch('/pages_microPage/crazyPuzzles/endPage', { test_id, title })
    }
    const reply = await call(nextQuestion, { test_id })
    if (step.data !== current) return
    if (!reply.ok || !reply.data) return toast(reply.ok ? UNREADABLE : reply.msg)
    // These three changes belong together without a wait between them: the watcher runs after them
    // and stores the new step without the old result.
    step.data = reply.data
    selected.value = []
    checked.value = undefined
  }

  /** A question is checked once: after that, this only tries to move on. */
  const proceed = () => run(() => checked.value ? moveOn(step.data!, checked.value) : check(step.data!))

  // Lets the confirm dialog end with the page, if that unloads while the question is still open.
  const unloaded = new AbortController()
  onUnload(() => unloaded.abort())

  const leave = async () => {
    if (!await confirm({ title: '警告', text: '请确认是否放弃本次答题', cancelText: '继续答题', confirmText: '放弃', signal: unloaded.signal })) return
    // Whatever the server answers, nobody is kept here.
    void call(abortQuiz, { test_id: step.data!.test_id })
    // Keeps a later visit to the same address from resuming the attempt that was given up.
    storage.remove('quizAttempt')
    page.navigateBack()
  }
  // Steps in only once a question is there; before that there is nothing to give up, and `leave`
  // would have no `test_id` to send.
  useWayBack(() => Boolean(step.data) && leave())

  return { title, step, time, busy, select, markOf, proceed }
}
