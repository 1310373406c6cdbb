/*
 * Composes the front page from the block builders and offers variants of it. `composeHome` adds
 * each block to the shop's decoration at a position and keeps the four basic ones by reference. A
 * variant first strips the page back to those four and then adds its own blocks, so using one
 * changes the shop for good. The micro pages and the goods groups must exist before the call,
 * since their links are written while composing, whereas most content is read at the request.
 */
import type { MenuLink, NewBlock } from '#demo/core/decoration'
import { HOME_PAGE } from '#demo/core/decoration'
import type { Shopper } from '#demo/core/shoppers'
import showcases from '#demo/features/showcases'
import type { Demo } from '#demo/index'
import { banner } from '#demo/media/banners'
import { tile } from '#demo/media/tiles'
import { groupNamed } from './blocks/block'
import { brandZones, categoryLinks, coupons, flashSale, floors, goodsTabs, tab } from './blocks/goods'
import { cubeLink, link, microLink } from './blocks/links'
import { carousel, channelsBall, floatButton, graphic, iconGrid, imageCube, imageMap, imageTexts, serviceBall } from './blocks/pictures'
import { strips } from './blocks/strips'
import { notices, promises, searchBar } from './blocks/texts'
import type { MicroPages } from './micro-pages'

/**
 * These come first in the icon grid, in this order.
 */
const SHORTCUTS: MenuLink[] = [
  { title: '限时抢购', url: '/pages_cart/flashPages/flashPages', icon: 'alarm-clock', hue: 355 },
  { title: '海外直邮', url: '/pages_cart/OverseasDirectMail/OverseasDirectMail', icon: 'airplane', hue: 205 },
  { title: '官方补贴', url: '/pages_cart/subsidy/subsidy', icon: 'money-bag', hue: 40 },
  { title: '领券中心', url: '/pages_microPage/couponGift/couponGift', icon: 'ticket', hue: 340 },
  { title: '积分商城', url: '/pages_cart/pointShop/pointShop', icon: 'coin', hue: 48 },
  { title: '超值拼团', url: '/pages_cart/groupIndex/groupIndex', icon: 'shopping-bags', hue: 15 },
  { title: '天天砍价', url: '/pages_cart/haggle_page/haggle_page', icon: 'hammer', hue: 265 },
  { title: '新品首发', url: '/pages_cart/cuttingBrand/cuttingBrand', icon: 'sparkles', hue: 190 },
  { title: '会员专享', url: '/pages_user/vipCard/vipCard', icon: 'crown', hue: 35 },
]

/** The front page. Its menus are read at request time, when all features have added their links. */
export function composeHome(shop: Demo, pages: MicroPages) {
  const { decoration } = shop
  const { landings } = shop.use(showcases)
  // The three names match the three variables by order. Each group must exist, as `groupNamed`
  // does not check.
  const [picks, gifts, family] = ['本周精选', '送礼专区', '全家健康'].map(name => groupNamed(shop, name))
  // The spread makes a new object with its own position, so one block can be added many times.
  // What `addBlock` returns is kept in `basics` and compared later, so it has to be the stored
  // block itself.
  const add = (position: number, block: NewBlock) => decoration.addBlock({ ...block, position })

  // Kept apart because its hue is needed twice: to draw the banner and to colour the slide.
  const milk = { hue: 205, tag: '牧场到家可追溯', title: '宝贝的第一口', line: '荷兰原罐奶粉 满3罐包邮', things: ['tin', 'teddy-bear', 'baby-bottle', 'balloon'], label: 'BELLEVIE' }
  // The milk banner goes in at index 1, so it is the second slide. `toSpliced` returns a new list.
  const slides = landings.banners.map(({ id, image, hue }) => ({ image, hue, link: { type: 3, id } as object }))
    .toSpliced(1, 0, { image: banner(milk), hue: milk.hue, link: { type: 5, goods_data: shop.seeds.goods.babyMilk.id } })

  // A function, so that links added by other features are read at each request and can depend on
  // the visitor. `iconGrid` calls it twice, for the list and for the number of lines, so it must
  // have no side effects. Here the computed `max_line` is then overridden with 2.
  const icons = (visitor?: Shopper) => [
    ...SHORTCUTS,
    { title: pages.campaigns.name, url: pages.campaigns.url, icon: 'party-popper', hue: 20 },
    ...decoration.linksOf('home', visitor),
    ...landings.iconAreas.map(({ id, ...area }) => ({ ...area, url: '', link: { url_type: 3, id } })),
    { title: '生活志', url: microLink(pages.magazine), icon: 'open-book', hue: 160, link: { url_type: 4 } },
    { title: '全部分类', url: '/pages/classify/classify', icon: 'card-index-dividers', hue: 150 },
  ]

  // Only the blocks in this object survive `onlyBasics`.
  const basics = {
    searchBar: add(10, searchBar()),
    banners: add(20, carousel(slides)),
    icons: add(30, iconGrid(icons, { top_margin: 0, show_type: 2, max_line: 2 })),
    goodsTabs: add(1000, goodsTabs(1, [
      tab('推荐', '猜你喜欢'),
      tab('美妆', '焕亮肌肤', '美妆护肤', '香水香氛'),
      tab('母婴', '安心之选', '母婴用品', '营养保健'),
      tab('美食酒水', '环球寻味', '环球美食', '酒水饮料'),
      tab('潮流数码', '出门好物', '腕表配饰', '箱包服饰', '数码家电'),
    ])),
  }

  // From here on the calls do not follow the order on the page, which the position decides: the
  // strip at 65 is added after the map at 70 but stands above it. The gaps between the numbers
  // leave room for more blocks.
  add(15, categoryLinks(shop, ['美妆护肤', '母婴用品', '香水', '婴儿奶粉', '酒水饮料', '营养保健', '箱包', '耳机']))
  add(25, promises())
  add(35, notices(({ baseUrl }) => [
    { title: '跨境商品购买须知：每人每年限额 26000 元', type: 4, url: `${baseUrl}/pages/cross-border?from=notice&lang=zh` },
    { title: '生活志更新：换季护肤三步走', type: 4, url: microLink(pages.magazine) },
    { title: '开通权益卡，全年购物享专属折扣', type: 1, url: '/pages_user/vipCard/vipCard' },
  ], 'megaphone'))
  add(40, flashSale(shop))
  // Type 4 has three seats: the first cell gets the tall picture, the other two the wide ones.
  add(45, imageCube(4, [
    { title: '美妆馆', line: '全球大牌 低至 6 折', hue: 340, things: ['serum', 'lipColor', 'cream'], label: 'VÉGA', link: cubeLink.outside(microLink(pages.beauty)) },
    { title: '环球美食节', line: '产地直采', hue: 30, things: ['wine', 'cheese-wedge'], label: 'MONTCLAR', link: cubeLink.outside(microLink(pages.gourmet)) },
    { title: '出行季', line: '装备焕新', hue: 190, things: ['suitcase', 'camera'], link: cubeLink.outside(microLink(pages.outdoors)) },
  ]))
  add(50, coupons(shop, 2))
  add(55, strips(shop, { hue: 350 })('newuser_com'))
  add(60, strips(shop)('group_work'))
  // Three cards are all that fit: they start at 2.8%, 34.8% and 66.8%, and the last, 30.4% wide,
  // ends at 97.2%.
  add(70, imageMap(262, { html: '<b style="color:#fff;font-size:19px">心意礼遇</b><span style="color:#fff;font-size:12px">　送给每一个重要的人</span>', link: link.group(gifts) }, [
    { title: '送恋人', line: '香氛与首饰', hue: 340, things: ['flacon'], label: 'AURELLE', link: link.group(gifts) },
    { title: '送家人', line: '健康常相伴', hue: 150, things: ['pills'], label: 'TASMAN', link: link.group(family) },
    { title: '送自己', line: '本周精选', hue: 35, things: ['tote'], label: 'SOLARO', link: link.group(picks) },
  ]))
  add(65, strips(shop, { layout: 2 })('today_reco_com'))
  // The first 2 is the layout with a banner, the second the index of the floor, which is the third
  // one.
  add(200, floors(shop, 2, 2))
  add(62, graphic(tile({ size: [702, 200], hue: 210, title: '本周上新', line: '买手刚带回来的好东西', things: ['wristwatch', 'shades', 'airplane'], label: 'CHRONIS' }), link.group(picks)))
  // The second cell lists goods by id, so its twelve are fixed now; the first links to a group by
  // the group's id.
  add(204, imageCube(2, [
    { title: '营养补给', line: '全家都需要', hue: 140, things: ['pills'], label: 'TASMAN', link: cubeLink.group(family) },
    { title: '节日好礼', line: '送出手有面子', hue: 350, things: ['wrapped-gift'], link: cubeLink.goods(gifts.goods.slice(0, 12)) },
  ]))
  // `addSelection` registers the six goods at indexes 3 to 8 while the page is composed, and the
  // link keeps the id it returns.
  add(67, imageTexts([
    { title: '新手妈妈清单', line: '照着买就好', hue: 200, things: ['feeder', 'teddy-bear'], label: 'BELLEVIE', link: link.group(family) },
    { title: '伴手礼指南', line: '小而体面', hue: 30, things: ['box', 'ribbon'], label: 'ALBION', link: link.selection(landings.addSelection(gifts.goods.slice(3, 9))) },
  ]))
  add(210, brandZones(shop, ['véga', 'aurelle', 'hoshino', 'bellevie', 'montclar', 'chronis', 'sonora', 'tasman']))
  add(300, floatButton(4, [{ icon: 'wrapped-gift', link: link.group(gifts) }]))

  // Blocks are compared by identity. The test for the home page spares the blocks of the micro
  // pages, which lie in the same decoration. A variant must call this before adding anything, or
  // its own blocks would go too.
  const onlyBasics = () => decoration.removeBlocks(block => block.template_view_id === HOME_PAGE && !Object.values(basics).includes(block))
  return {
    ...basics,
    /** Leaves search bar, banner, icons and goods, so that goods are on the first screen. */
    usePlainHome: onlyBasics,
    /** The plain page with 56 more blocks below its goods, for `npm run measure`. */
    useLongHome() {
      onlyBasics()
      // Goods tabs are left out, so the page keeps just its own.
      const blocks = Object.values(pages).flatMap(page => page.blocks).filter(block => block.component_name !== 'goods_option')
      // Goes round the list until 56 are added: with 20 blocks, number 20 is the first again.
      // There must be at least one. Position 2000 puts them below the goods tabs at 1000.
      for (let i = 0; i < 56; i++) add(2000, blocks[i % blocks.length])
    },
    /** The page of a sale day, with the blocks and styles that only a home page can have. */
    useSaleDayHome() {
      onlyBasics()
      const kinds = ['group_rebate_com', 'goods_presale_com', 'shop_procurement', 'today_reco_com'] as const
      // Hues are matched by index: 350 for the rebates, 215 for the pre-sales, 14 for the
      // wholesale goods and 255 for today's picks.
      for (const kind of kinds) add(40, strips(shop, { hue: [350, 215, 14, 255][kinds.indexOf(kind)] })(kind))
      // The first three kinds appear once more as lists, with the plain header, since no hue is
      // given.
      for (const kind of kinds.slice(0, 3)) add(50, strips(shop, { layout: 2 })(kind))
      // `join` without an argument puts commas between the ids, so four goods travel in a single
      // string.
      const goods_type_id = gifts.goods.slice(0, 4).map(({ id }) => id).join()
      add(300, floatButton(3, [{ icon: 'fire', link: { link_type: 3, goods_type: 2, goods_type_id } }, { icon: 'party-popper', link: link.outside(microLink(pages.campaigns)) }]))
      add(300, serviceBall(2))
      add(300, channelsBall())
    },
  }
}
