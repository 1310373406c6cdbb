/** For a canvas or the album. Rejects if the picture can't be had. */
export async function fetchPicture(address: string): Promise<Blob> {
  // iOS 15 and 16 refuse an address with Chinese characters.
  const url = address.replace(/[\s\P{ASCII}]+/gu, encodeURIComponent)
  // An <img> may have cached the picture without the headers that allow this request.
  const response = await fetch(url, { cache: 'no-cache' })
  if (!response.ok) throw new Error(`${address} answered ${response.status}`)
  return response.blob()
}
