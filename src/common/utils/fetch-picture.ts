/** For a canvas or the album. Rejects if the picture can't be had. */
export async function fetchPicture(address: string): Promise<Blob> {
  // iOS 15 and 16 refuse an address with Chinese characters.
  const url = address.replace(/[\s\P{ASCII}]+/gu, encodeURIComponent)
  // An <img> may have cached it without the headers that allow this request, and some servers leave them out of a 304.
  const response = await fetch(url, { cache: 'reload' })
  if (!response.ok) throw new Error(`${address} answered ${response.status}`)
  return response.blob()
}
