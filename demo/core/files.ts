/** What shoppers sent in: each file has an address from then on. */
export function createFiles() {
  const files: File[] = []
  return {
    save: async (file: File) => `/demo/uploads/${files.push(file)}`,
    at: (address: string) => files[Number(address.match(/\/uploads\/(\d+)$/)?.[1]) - 1],
  }
}
