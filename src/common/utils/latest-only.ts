/**
 * For answers that replace each other: a price, a list, a total. Ask at the start of each request;
 * when its answer comes, the returned function says whether it is still the newest.
 */
export function latestOnly() {
  let newest = 0
  return () => {
    const mine = ++newest
    return () => mine === newest
  }
}
