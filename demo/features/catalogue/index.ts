/*
 * Sets up the category tab, search and saved goods, and returns a handle to each.
 */
import { defineFeature } from '#demo/core/features'
import { serveCategories } from './categories'
import { serveSaved } from './saved'
import { serveSearch } from './search'

export default defineFeature(shop => ({ categoryTab: serveCategories(shop), searches: serveSearch(shop), collector: serveSaved(shop) }))
