import { ref } from 'vue'
import { onShow } from '@/kit/page'
import { storage } from '@/kit/storage'
import { parse, text } from '@/shell/schema'

const MAX_TERMS = 5

/** The video search's last terms. The newest comes first; the order of the others turns round with each search. */
export function useSearchHistory() {
  const terms = ref<string[]>([])
  const read = () => { terms.value = parse(text, storage.get('searchLocal')).split('-').filter(Boolean) }
  onShow(read)

  function store(next: string[]) {
    storage.set('searchLocal', next.join('-'))
    read()
  }
  function add(term: string) {
    if (terms.value.length >= MAX_TERMS) terms.value = terms.value.slice(0, -1).reverse()
    if (!terms.value.includes(term)) store([...terms.value, term].reverse())
  }
  return { terms, add, clear: () => store([]) }
}
