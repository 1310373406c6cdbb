/*
 * Declares the requests that read and clear the shopper's past searches and read the hot words;
 * both lists have the same paging and shape.
 */
import { mutation, query } from '@/shell/endpoint'
import { list, required, text } from '@/shell/schema'

interface Paging { page: number, size: number }
const Words = list({ keywords: required(text) })

/** The server records each search by itself. */
export const searchHistory = query<Paging>('POST /api/v2/userSearchHistory').returns(Words)
export const clearSearchHistory = mutation('POST /api/v2/cleanUpSearchHistory', { affects: 'nothing' })
export const hotWords = query<Paging>('POST /api/v2/shopSearchHistory').returns(Words)
