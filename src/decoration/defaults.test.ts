/*
 * Feeds withDefaults small samples of block content and compares the results with the shared
 * defaults. The table is about settings that are filled in field by field, the last test about
 * content that is replaced as a whole or nested deeper. What is not configured is mostly written
 * as an empty array or null, the way the server sends it.
 */
import { expect, it } from 'vitest'
import { decorationDefaults as d } from './defaults'
import { withDefaults } from './with-defaults'

// A row holds a title, the block's name, its content, and the fields to look at in the result.
it.each([
  ['a banner without a style', 'exchange_picture_com', { bannerImageStyle: [], bannerImageList: [{}] }, { bannerImageStyle: d.bannerImageStyle }],
  ['a banner without pictures', 'exchange_picture_com', { bannerImageStyle: [], bannerImageList: [] }, { bannerImageStyle: [] }],
  ['a style that was set to nothing', 'icon_com', { IconComponentStyle: {}, IconComponentList: [{}] }, { IconComponentStyle: {} }],
  ['a search bar that was never set', 'search_com', { SearchComponentStyle: [], SearchComponentInfo: [] }, { SearchComponentStyle: d.SearchComponentStyle }],
  ['a search bar with a text but no style', 'search_com', { SearchComponentStyle: [], SearchComponentInfo: { search_title: '香水' } }, { SearchComponentStyle: d.SearchComponentStyle }],
  ['a service ball with an icon but no style', 'customer_server_com', { CustomerServerComponentStyle: [], CustomerServerComponentInfo: { icon: 'a.png' } }, { CustomerServerComponentStyle: d.CustomerServerComponentStyle }],
  ['a spacer with settings but no style', 'space_between_com', { SpaceBetweenComponentStyle: null, SpaceBetweenComponentInfo: { id: 1 } }, { SpaceBetweenComponentStyle: d.SpaceBetweenComponentStyle }],
  ['a spacer whose style is an empty record', 'space_between_com', { SpaceBetweenComponentStyle: {} }, { SpaceBetweenComponentStyle: d.SpaceBetweenComponentStyle }],
  ['a search bar whose style is not sent at all', 'search_com', { SearchComponentInfo: { search_title: '香水' } }, { SearchComponentStyle: d.SearchComponentStyle }],
  ['a headline', 'rich_head_com', { SearchComponentStyle: [], SearchComponentList: [{}] }, { SearchComponentStyle: d.richHeadComSearchComponentStyle }],
  ['one of two fields', 'category_nav_com', { categoryNavigationStyle: { top_padding: 1 }, categoryNavigationIcon: [], categoryNavigationComponents: [{}] }, { categoryNavigationStyle: { top_padding: 1 }, categoryNavigationIcon: d.categoryNavigationIcon }],
  ['bargaining', 'haggle_com', { haggleComponents: [], haggleComponentsStyle: [] }, { haggleComponents: d.haggleComponents, haggleComponentsStyle: d.haggleComponentsStyle }],
  ['a divider', 'dividing_line_com', { style: [] }, { style: [] }],
])('completes %s', (_, block, content, expected) => {
  // The expected fields are laid over the content, so the rest has to come back unchanged. A row
  // may also list a field just to say that it is kept.
  expect(withDefaults(block, content)).toEqual({ ...content, ...expected })
})

it('completes blocks whose whole content is missing', () => {
  // toBe asks for the very same object: the frozen default is handed out, not a copy.
  expect(withDefaults('rich_text_com', null)).toBe(d.richText)
  // An empty array is truthy, so it does not count as missing content.
  expect(withDefaults<unknown>('graph_com', [])).toEqual([])
  expect(withDefaults<unknown>('haggle_com', {})).toEqual({})
  expect(withDefaults<unknown>('haggle_com', [{}])).toEqual({})
  expect(withDefaults('newuser_com', { component_data: {} })).toEqual({ component_data: { new_user_only: d.new_user_only } })
})
