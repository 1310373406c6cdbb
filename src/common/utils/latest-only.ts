/**
 * Guards against out-of-order replies. Call the result at the start of each request;
 * the function that it returns tells whether that request is still the latest.
 */
export function latestOnly() {
  let newest = 0
  return () => {
    const mine = ++newest
    return () => mine === newest
  }
}
