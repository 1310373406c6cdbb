import { defineFeature } from '#demo/core/features'
import { serveCategories } from './categories'
import { serveSearch } from './search'

export default defineFeature(shop => ({ categoryTab: serveCategories(shop), searches: serveSearch(shop) }))
