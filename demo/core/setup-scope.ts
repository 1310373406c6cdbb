let current = ''

/** The feature module that is being set up right now. Empty for the base seeds and once the shop is running. */
export const featureInSetup = () => current

export function inSetupOf<Result>(feature: string, setup: () => Result): Result {
  const outer = current
  current = feature
  try { return setup() }
  finally { current = outer }
}
