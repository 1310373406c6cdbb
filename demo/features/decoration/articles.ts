/*
 * Serves the merchant's articles: reading one, counting its views, and marking it as collected or
 * liked. The articles are built once from the texts below and then changed in place, so the
 * article page and the decoration block draw on the same objects. Reading an article does not
 * count as a view; the app reports that in a request of its own.
 */
import { articleCollection, articleInfo, articleLikes, articleView } from '@/decoration/article/api'
import type { ArticleList } from '@/decoration/schemas/texts'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { DAY, HOUR, now } from '#demo/core/clock'
import { idSequence } from '#demo/core/ids'
import { refuse } from '#demo/core/router'
import type { Shop } from '#demo/core/shop'
import type { Shopper } from '#demo/core/shoppers'
import { tile } from '#demo/media/tiles'
import { block, groupNamed } from './blocks/block'

/**
 * `group` is looked up by name among the shop's goods groups. The first paragraph goes above the
 * picture and the others below it.
 */
const STORIES = [
  {
    title: '换季护肤三步走：先修护，再保湿，最后才是美白',
    art: { hue: 340, things: ['serum', 'cream', 'cherry-blossom'] },
    group: '焕肤好物',
    paragraphs: ['气温一降，皮肤最先喊渴。泛红、起皮、上妆卡粉，多半不是护肤品不够贵，而是顺序出了错。', '第一步是修护。换上温和的氨基酸洁面，停用磨砂和高浓度的酸，给屏障留出两周时间。', '第二步是保湿：精华趁脸微湿时用，再以面霜封住水分。等皮肤稳定下来，再把美白加回来也不迟。'],
  },
  {
    title: 'Wine & Cheese：第一次配餐酒，记住这三条就够了',
    art: { hue: 28, things: ['wine', 'cheese-wedge', 'grapes'] },
    group: '环球寻味',
    paragraphs: ['餐酒搭配没有想象中复杂：轻配轻，浓配浓，同一个产地的酒和菜很少出错。', '软质奶酪适合起泡酒，气泡能带走油脂；陈年的硬质奶酪，则交给单宁饱满的红葡萄酒。', '红酒提前半小时开瓶，起泡酒冰到 6 至 8 度。未成年人请勿饮酒。'],
  },
  {
    title: '一罐奶粉的 72 小时：从保税仓到你家门口',
    art: { hue: 205, things: ['tin', 'airplane', 'teddy-bear'] },
    group: '全家健康',
    paragraphs: ['下单之后，订单、支付单和运单会一起发往海关。这也是购买跨境商品需要实名认证的原因。', '三单核对一致后，保税仓开始拣货。每一罐都贴有溯源码，扫一扫就能看到产地和入境日期。', '清关通常在一个工作日内完成，大部分城市三天内即可送达。'],
  },
]

/** The merchant's articles, and the block that lists them. */
export function createArticles(shop: Shop) {
  const { on } = shop
  const nextId = idSequence(400)
  // The position varies the data: articles are 2 days, 7 days 3 hours, and 12 days 6 hours old,
  // and show at most 6, 3 and 0 goods. The last one thus covers an article without goods or views.
  const articles = STORIES.map(({ title, art, group, paragraphs: [lead, ...rest] }, i) => ({
    id: nextId(),
    title,
    icon: tile({ ...art, size: [226, 226] }),
    content: `<p>${lead}</p><p><img src="${tile({ ...art, size: [702, 400], label: 'LANQIAO' })}"></p>${rest.map(text => `<p>${text}</p>`).join('')}`,
    create_time: now() - (2 + i * 5) * DAY - i * 3 * HOUR,
    views: [3286, 1904, 0][i],
    goods: groupNamed(shop, group).goods.slice(0, 6 - i * 3),
    collection: new Set<Shopper>(),
    likes: new Set<Shopper>(),
  }))
  const find = (id: Id | undefined) => articles.find(article => sameId(article.id, id)) ?? refuse('文章不存在')

  on(articleInfo, ({ id }, { visitor }) => {
    // Takes out what must not be sent as it is: the sets of shoppers, the raw HTML and the full
    // goods. What remains in `article` is sent unchanged.
    const { goods, collection, likes, content, ...article } = find(id)
    // Stands for marks made before the demo began: 3286 views give 3, hence 63 collections and 174
    // likes plus those in the sets. New views can raise it, at 4000 for instance.
    const earlier = Math.floor(article.views / 1000)
    return {
      ...article,
      // The editor stores its HTML escaped.
      content: content.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;'),
      goods_list: goods.map(shop.goods.row),
      collection: collection.has(visitor!),
      collection_total: earlier * 21 + collection.size,
      likes: likes.has(visitor!),
      likes_total: earlier * 58 + likes.size,
    }
  })
  on(articleView, ({ article_id }) => void find(article_id).views++)
  // `Number` makes the text '0' remove the mark, where plain truthiness would add it. `void` keeps
  // the set out of the answer.
  const mark = (shoppers: Set<Shopper>, shopper: Shopper, isOn: number) => void (Number(isOn) ? shoppers.add(shopper) : shoppers.delete(shopper))
  on(articleCollection, ({ article_id, collection }, { shopper }) => mark(find(article_id).collection, shopper, collection))
  on(articleLikes, ({ article_id, likes }, { shopper }) => mark(find(article_id).likes, shopper, likes))

  // The block receives a function, so it reads titles and view counts whenever that function runs.
  // Zero views go out as null, and `show_type` also sets the text position.
  return {
    all: articles,
    /** 1 a carousel, 2 a list. */
    block: (show_type: 1 | 2) => block<typeof ArticleList>('articles', () => ({
      ArticleComponentList: articles.map(({ id, title, icon, content, create_time, views }) => ({ id, title, icon, content, create_time, views: views || null })),
      ArticleComponentStyle: { show_type, text_position: show_type, top_margin: 10, about_margin: 12, bottum_margin: 0, assembly_background_color: '#fff', top_fillet: 10, bottum_fillet: 10, img_fillet: 8 },
    })),
  }
}
export type Articles = ReturnType<typeof createArticles>
