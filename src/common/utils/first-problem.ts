/** Checks a form in order: the text of the first row whose value is empty or false. */
export const firstProblem = (checks: [passes: unknown, text: string][]) => checks.find(([passes]) => !passes)?.[1]
