import type { ContentItem } from './api'

declare module '@/kit/storage' {
  interface StorageKeys {
    /** The search block of the home page. */
    searchData: ContentItem
    /** The equity-card block of the user centre. */
    vip_com: { component_data?: unknown }
    /** The merchant's word for a distributor. */
    distributor_name: string
  }
}
