/** The category tree: three levels, each node with a picture. */
export const categories: Record<string, [picture: string, children: Record<string, [picture: string, leaves: Record<string, string>]>]> = {
  美妆护肤: ['lotion-bottle', {
    面部护肤: ['lotion-bottle', { 精华: 'droplet', 面霜: 'lotus', 洁面: 'bubbles' }],
    面膜: ['smiling-face', { 贴片面膜: 'leaf-fluttering-in-wind' }],
    彩妆: ['lipstick', { 口红: 'kiss-mark', 气垫粉底: 'mirror', 美甲: 'nail-polish' }],
    身体护理: ['soap', { 护手霜: 'hand-with-fingers-splayed', 沐浴: 'bathtub' }],
  }],
  香水香氛: ['hibiscus', {
    香水: ['tulip', { 女士香水: 'rose', 男士香水: 'herb' }],
    家居香氛: ['candle', { 香薰蜡烛: 'candle' }],
  }],
  母婴用品: ['baby-bottle', {
    奶粉辅食: ['glass-of-milk', { 婴儿奶粉: 'glass-of-milk', 宝宝零食: 'cookie' }],
    喂养洗护: ['baby-bottle', { 奶瓶: 'baby-bottle', 纸尿裤: 'baby', 婴儿洗护: 'bathtub' }],
    玩具: ['teddy-bear', { 安抚玩偶: 'teddy-bear' }],
  }],
  营养保健: ['pill', {
    膳食营养: ['pill', { 维生素: 'tangerine', 鱼油: 'fish' }],
    美容养颜: ['sparkles', { 胶原蛋白: 'sparkles' }],
  }],
  酒水饮料: ['wine-glass', {
    葡萄酒: ['wine-glass', { 红葡萄酒: 'wine-glass', 起泡酒: 'bottle-with-popping-cork' }],
    洋酒: ['tumbler-glass', { 威士忌: 'tumbler-glass', 清酒: 'sake' }],
    咖啡茶饮: ['hot-beverage', { 咖啡: 'hot-beverage', 茶: 'teapot' }],
  }],
  环球美食: ['chocolate-bar', {
    休闲零食: ['chocolate-bar', { 巧克力: 'chocolate-bar', 饼干坚果: 'cookie' }],
    粮油调味: ['olive', { 橄榄油: 'olive', 蜂蜜: 'honey-pot', 奶酪: 'cheese-wedge' }],
  }],
  腕表配饰: ['watch', {
    腕表: ['watch', { 石英表: 'watch', 机械表: 'stopwatch' }],
    配饰: ['sunglasses', { 太阳镜: 'sunglasses', 丝巾: 'scarf', 首饰: 'ring' }],
  }],
  箱包服饰: ['handbag', {
    箱包: ['handbag', { 手提包: 'handbag', 双肩包: 'backpack', 拉杆箱: 'luggage' }],
    鞋靴: ['running-shoe', { 运动鞋: 'running-shoe' }],
  }],
  数码家电: ['headphone', {
    影音娱乐: ['headphone', { 耳机: 'headphone', 音箱: 'radio', 游戏机: 'video-game' }],
    生活电器: ['toothbrush', { 电动牙刷: 'toothbrush', 相机: 'camera' }],
  }],
}

/**
 * The order matters: seeding numbers the origins by position, from 1 for 法国 to 25 for 中国. Add new
 * ones at the end, or the ids of those behind them shift. A brand's origin is found by its
 * position here too, so the seeded list has to keep the same order.
 */
export const origins = ['法国', '意大利', '瑞士', '德国', '英国', '西班牙', '丹麦', '瑞典', '荷兰', '比利时', '希腊', '葡萄牙', '奥地利', '日本', '韩国', '泰国', '新加坡', '澳大利亚', '新西兰', '美国', '加拿大', '智利', '以色列', '中国香港', '中国'] as const
/**
 * The union of the names above, which `as const` keeps as literals. `brands` is checked against
 * it, so a brand can't name a country that is absent from the list. That is why looking up a
 * brand's origin by `indexOf` finds a match without a fallback.
 */
export type OriginName = typeof origins[number]
