import type { IconGrid } from '@/decoration/blocks/icon-grid'
import type { Search } from '@/decoration/blocks/search'
import type { Banner } from '@/decoration/blocks/banner'
import type { GoodsOptionContent } from '@/decoration/tab-goods'
import type { Banner as BannerPicture } from '#demo/media/banners'
import { banner, bannerColors } from '#demo/media/banners'
import type { BlockContent, MenuLink } from '#demo/core/decoration'
import type { Shop } from '#demo/core/shop'
import type { Goods } from '#demo/core/goods'
import { path, SORTS } from '#demo/core/goods'
import { picture } from '#demo/media/pictures'

// Sizes are points on a 375-point screen. The link codes are listed in `src/decoration/links.ts`.

/** A block's content without the ids of its list items, which `contentOf` adds. */
type Items<Block, List extends keyof Block, Item> = Omit<Block, List> & Record<List, Item[]>

export interface Tab { title: string, vice_title: string, goods: (all: Goods[]) => Goods[] }

const slide = (words: BannerPicture, link: { type: number, link_url?: string, goods_data?: number }) =>
  ({ image_path: banner(words), gradual_change_default: 0, ...bannerColors(words.hue), ...link })

const inCategories = (...categories: string[]) => (all: Goods[]) => all
  .filter(goods => path(goods.category).some(({ name }) => categories.includes(name)))
  .toSorted(SORTS.sold)

const searchBar: BlockContent<typeof Search> = {
  SearchComponentInfo: { search_title: '搜索进口好物、品牌', customer_status: 1, sign_status: 1, sign_info: { image: banner({ hue: 350, tag: '每日签到', title: '天天有惊喜', line: '连续签到，积分翻倍', button: '去签到', things: ['spiral-calendar', 'coin', 'wrapped-gift'] }) } },
  SearchComponentStyle: { top_margin: 6, about_margin: 12, buttom_margin: 6, bg_color: '', assembly_background: '#fff', fillet_number: 100, position: 1, size_color: '#8d939e', icon_color: '#5b616b', btn_color: '#ff4d4f' },
}

const banners: Items<BlockContent<typeof Banner>, 'bannerImageList', object> = {
  bannerImageList: [
    slide({ hue: 340, tag: '保税直供 72 小时达', title: '美妆焕新季', line: '大牌精华、口红低至 6 折', things: ['perfume', 'cherry-blossom', 'lipstick', 'sparkles'], label: 'VÉGA' }, { type: 1, link_url: '/pages_cart/DomeStictrade/DomeStictrade?keywords=精华' }),
    slide({ hue: 205, tag: '牧场到家可追溯', title: '宝贝的第一口', line: '荷兰原罐奶粉 满3罐包邮', things: ['tin', 'teddy-bear', 'baby-bottle', 'balloon'], label: 'BELLEVIE' }, { type: 1, link_url: '/pages_cart/DomeStictrade/DomeStictrade?keywords=奶粉' }),
    slide({ hue: 32, tag: '环球酒庄直采', title: '微醺周末', line: '红酒、起泡酒第二件半价', things: ['sparkling', 'wine-glass', 'cheese-wedge', 'grapes'], label: 'MONTCLAR' }, { type: 1, link_url: '/pages_cart/DomeStictrade/DomeStictrade?keywords=酒' }),
    slide({ hue: 150, tag: '出发吧，去看世界', title: '旅行好装备', line: '静音拉杆箱、降噪耳机上新', things: ['luggage', 'airplane', 'sunglasses', 'camera'] }, { type: 1, link_url: '/pages_cart/DomeStictrade/DomeStictrade?keywords=拉杆箱' }),
  ],
  bannerImageStyle: { top_padding: 4, side_padding: 12, bottom_padding: 8, border_radius: 12, picture_pixels_type: 1, image_wide: '', image_high: '', rotation_interval: 5, indicator_position: 4, indicator_pattern: 1, selected_color: '#fff' },
}

const shortcuts: MenuLink[] = [
  { title: '限时抢购', url: '/pages_cart/flashPages/flashPages', icon: 'alarm-clock', hue: 355 },
  { title: '海外直邮', url: '/pages_cart/OverseasDirectMail/OverseasDirectMail', icon: 'airplane', hue: 205 },
  { title: '官方补贴', url: '/pages_cart/subsidy/subsidy', icon: 'money-bag', hue: 40 },
  { title: '领券中心', url: '/pages_user/my_env/coupon', icon: 'ticket', hue: 340 },
  { title: '积分商城', url: '/pages_cart/pointShop/pointShop', icon: 'coin', hue: 48 },
  { title: '超值拼团', url: '/pages_cart/groupIndex/groupIndex', icon: 'shopping-bags', hue: 15 },
  { title: '天天砍价', url: '/pages_cart/haggle_page/haggle_page', icon: 'hammer', hue: 265 },
  { title: '新品首发', url: '/pages_cart/cuttingBrand/cuttingBrand', icon: 'sparkles', hue: 190 },
  { title: '会员专享', url: '/pages_user/vipCard/vipCard', icon: 'crown', hue: 35 },
  { title: '全部分类', url: '/pages/classify/classify', icon: 'card-index-dividers', hue: 150 },
]

const iconGrid = (links: MenuLink[], max_line: number): Items<BlockContent<typeof IconGrid>, 'IconComponentList', { assembly_name: string }> => ({
  IconComponentList: links.map(({ title, url, icon, hue }) => ({ assembly_name: title, icon_src: picture(icon, { hue, w: 200, h: 200, scale: 0.64 }), url_type: 1, url })),
  IconComponentStyle: { top_margin: 4, about_margin: 12, buttom_margin: 0, background_color: '', assembly_background: '', show_type: 1, line_number: 5, max_line, img_fillet: 16 },
})

const goodsTabs: Items<BlockContent<typeof GoodsOptionContent>, 'GoodsOptionComponentList', Tab> = {
  GoodsOptionComponentList: [
    { title: '推荐', vice_title: '猜你喜欢', goods: all => all.toSorted(SORTS.sold) },
    { title: '美妆', vice_title: '焕亮肌肤', goods: inCategories('美妆护肤', '香水香氛') },
    { title: '母婴', vice_title: '安心之选', goods: inCategories('母婴用品', '营养保健') },
    { title: '美食酒水', vice_title: '环球寻味', goods: inCategories('环球美食', '酒水饮料') },
    { title: '潮流数码', vice_title: '出门好物', goods: inCategories('腕表配饰', '箱包服饰', '数码家电') },
  ],
  GoodsOptionComponentStyle: { top_margin: 0, about_margin: 10, bottum_margin: 0, bottum_background_color: '', assembly_color: '', top_fillet: 0, bottum_fillet: 0, show_type: 1, goods_background_color: '#fff', goods_margin: 9, img_fillet: 12, goods_title_color_show: 1, goods_title_color: '#22252b', goods_price_color_show: 1, goods_price_color: '#ff2d3b' },
}

/** The fixed parts of the home page, and the micro page that lists the features' campaigns. Menus are read at request time, when all features have added their links. */
export function composeHome({ decoration }: Shop) {
  const { menus } = decoration
  const campaigns = decoration.addMicroPage('活动中心', [{ component_name: 'icon_com', component_data: () => iconGrid(menus.campaigns, Math.ceil(menus.campaigns.length / 5)) }])
  const toCampaigns = () => menus.campaigns.length ? [{ title: campaigns.name, url: campaigns.url, icon: 'party-popper', hue: 20 }] : []
  return {
    campaigns,
    searchBar: decoration.addBlock({ position: 10, component_name: 'search_com', component_data: searchBar }),
    banners: decoration.addBlock({ position: 20, component_name: 'exchange_picture_com', component_data: banners }),
    icons: decoration.addBlock({ position: 30, component_name: 'icon_com', component_data: () => iconGrid([...shortcuts, ...toCampaigns(), ...menus.home], 2) }),
    goodsTabs: decoration.addBlock({ position: 1000, component_name: 'goods_option', component_data: goodsTabs }),
  }
}

/** Shown over the home page while `is_show` is true. */
export const popupAdvert = {
  is_show: false,
  image: picture('wrapped-gift', { hue: 350, w: 580, h: 750, text: '新人礼包' }),
  url_type: 1,
  url: '/pages_user/my_env/coupon',
  goods_id: '',
  activity_id: '',
}
