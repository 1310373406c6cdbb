import { now } from './clock'

/** Jobs for later. There are no timers: what is due runs before the next request, so tests only have to move the clock. */
export function createScheduler() {
  const jobs: { time: number, run: (time: number) => void }[] = []
  return {
    /** `time` is in Unix seconds. The job is given that time, to date its records and to schedule the next step from. */
    at(time: number, run: (time: number) => void) {
      jobs.push({ time, run })
      jobs.sort((a, b) => a.time - b.time)
    },
    /** A test whose clock is real passes a later time. */
    runDue(until = now()) {
      while (jobs.length && jobs[0].time <= until) {
        const { time, run } = jobs.shift()!
        run(time)
      }
    },
  }
}
