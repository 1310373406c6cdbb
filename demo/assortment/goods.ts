/*
 * Describes goods in a compact form that seeding expands into full catalogue goods. An entry gives
 * prices in yuan and specifications as plain names; `createGoods` derives ids, pictures, stock and
 * one variant for each combination from them. The entries here have keys, so other code can reach
 * a particular goods without knowing its id. Their order counts: ids are handed out in sequence,
 * and stock, listing date and shuffling are computed from the id. An entry inserted in the middle
 * therefore changes those values for the goods after it.
 */
import type { Trade } from '../core/goods'
import type { BrandKey } from './brands'

/**
 * The first specification group has a special part: lists in `price` and `pieces` are read by the
 * position of its item, so they need the same length and order. Later groups only multiply the
 * variants. The coffee has two weights and two grinds, which gives four variants priced 78, 78,
 * 138 and 138. The same shape serves the goods generated from the product lines, which have no
 * key.
 */
export interface Entry {
  /**
   * Shown as it stands, so it includes the brand's Chinese name. Entries built from product lines
   * get that prefix added by the code.
   */
  name: string
  /**
   * Also settles the country of origin, which is taken from the brand and can't be set for a
   * single goods, and the Latin label passed to the pictures.
   */
  brand: BrandKey
  /**
   * The name of a third-level category. It is a plain string, so the compiler doesn't catch a
   * misspelling; the lookup then yields undefined and `createGoods` throws when it reads the icon.
   * A first- or second-level name fails in the same way, because only leaves are indexed.
   */
  category: string
  /**
   * Copied to the goods unchanged. Goods can differ here even within one brand: 塔斯曼 has both 完税进口
   * and 海外直邮.
   */
  trade: Trade
  /**
   * The motif for all the goods' pictures: the three in the gallery, the one in the description
   * and those of its colour choices. They differ only in the options passed along, such as scale,
   * hue and size.
   */
  picture: string
  /** A file of `demo/media/videos`. */
  video?: string
  /**
   * The main colour of the pictures, 30 if left out. A colour choice can replace it for its own
   * picture: the lipstick has 355, but its shade 05 复古正红 is drawn with 0 because the name contains
   * 红.
   */
  hue?: number
  /** Yuan; one for each item of the first specification, or one for all. */
  price: number | number[]
  /** Specification groups with their items. */
  specs?: Record<string, string[]>
  /** Pieces in a package, for each item of the first specification. */
  pieces?: number[]
  /**
   * Applies to each variant alike. Zero is kept and means sold out, as for the cheese; only a
   * missing value is replaced, by a number from 40 to 199 computed from the id and the variant's
   * position.
   */
  stock?: number
  /**
   * A starting figure with no link to the seeded stock. It has no default, so each entry must
   * state one.
   */
  sold: number
  /**
   * The counting word, 件 when left out. It belongs to the goods as a whole, so a pack of two boxes
   * is still counted in 盒.
   */
  unit?: string
  /**
   * One weight for the goods, 300 when left out. It isn't multiplied by `pieces`, so the single
   * bottle and the case of six of the red wine carry the same 1300.
   */
  weight?: number
  /** The description's paragraphs. */
  text: string[]
  /**
   * Missing means false. It holds for the whole goods, whichever variant is chosen.
   */
  postFree?: boolean
  /** Can be picked up at a store. */
  pickUp?: boolean | 'only'
  /** Sold by a third-party merchant. */
  merchant?: boolean
}

/**
 * Returns its argument untouched and exists for the types. Each entry is checked against `Entry`,
 * while the keys are inferred as literals. Declaring the constant as a record with string keys
 * would check the entries too, but any misspelt key would then be accepted.
 */
const entries = <Key extends string>(all: Record<Key, Entry>) => all

/** The goods that seeds, tests and examples refer to by name. */
export const goods = entries({
  essence: { name: '维嘉 白牡丹焕亮精华液 提亮匀净肤色', brand: 'véga', category: '精华', trade: '保税直供', picture: 'serum', hue: 330, price: [468, 728], specs: { 容量: ['30ml', '50ml'] }, sold: 8_263, weight: 180, text: ['每瓶凝聚 120 朵白牡丹的花萃，轻盈不黏，一抹即融。', '早晚洁面后取 2–3 滴，由内向外轻按至吸收。'] },
  cream: { name: '星野 温泉水保湿面霜 敏感肌可用', brand: 'hoshino', category: '面霜', trade: '保税直供', picture: 'cream', hue: 205, price: [239, 379], specs: { 容量: ['50g', '100g'] }, sold: 12_480, weight: 150, text: ['取自北海道深层温泉水，含 12 种矿物质。', '质地如凝乳，秋冬不干、春夏不腻。'] },
  nightCream: { name: '欧蕊 黑松露紧致晚霜', brand: 'aurelle', category: '面霜', trade: '香港直邮', picture: 'cream', hue: 28, price: 899, specs: { 容量: ['50ml'] }, sold: 1_942, weight: 220, text: ['松露萃取搭配胜肽，夜间舒展细纹。', '香港仓直发，约 5–7 个工作日送达。'] },
  cleanser: { name: '瑞林 氨基酸绵密洁面慕斯 150ml', brand: 'seorin', category: '洁面', trade: '完税进口', picture: 'pump', hue: 190, price: [89, 168], specs: { 规格: ['单瓶装', '两瓶装'] }, pieces: [1, 2], sold: 23_905, weight: 190, pickUp: true, text: ['按压即出绵密泡沫，洗后不紧绷。', 'pH 5.5 弱酸配方，早晚都温和。'] },
  mask: { name: '绮罗 樱花水光面膜', brand: 'kirana', category: '贴片面膜', trade: '完税进口', picture: 'sachet', hue: 345, price: [99, 179, 259], specs: { 规格: ['5片/盒', '2盒装', '3盒装'] }, pieces: [1, 2, 3], sold: 35_617, unit: '盒', weight: 160, pickUp: true, text: ['京都老铺织造的棉膜布，30ml 精华浸润。', '敷 15 分钟，剩余精华可按摩颈部。'] },
  lipstick: { name: '维嘉 丝绒哑光口红 持色不拔干', brand: 'véga', category: '口红', trade: '保税直供', picture: 'lipColor', hue: 355, price: 268, specs: { 色号: ['01 豆沙玫瑰', '05 复古正红', '09 焦糖奶茶', '12 浆果紫'] }, sold: 18_204, weight: 60, text: ['丝绒质地，一抹显色，八小时不掉。', '色号以自然光下试色为准。'] },
  cushion: { name: '瑞林 水光气垫粉底 SPF50+ 含替换芯', brand: 'seorin', category: '气垫粉底', trade: '保税直供', picture: 'compact', hue: 20, price: 219, specs: { 色号: ['13 亮白', '21 自然', '23 小麦'] }, sold: 9_731, weight: 90, text: ['轻薄服帖，半日不补妆。', '礼盒内含正装与替换芯各一枚。'] },
  nailPolish: { name: '露美雅 可剥指甲油 无味水性 套装', brand: 'lumea', category: '美甲', trade: '国内贸易', picture: 'polish', hue: 320, price: [39, 99], specs: { 套装: ['单支', '三支装'] }, pieces: [1, 3], sold: 4_120, weight: 40, merchant: true, text: ['水性配方无刺鼻气味，撕下即卸。'] },
  handCream: { name: '北境 燕麦修护护手霜 75ml', brand: 'nordlys', category: '护手霜', trade: '完税进口', picture: 'tube', hue: 60, price: [59, 108], specs: { 规格: ['单支', '两支装'] }, pieces: [1, 2], sold: 15_088, weight: 95, pickUp: true, text: ['丹麦燕麦油与乳木果，洗手后立刻补回油脂。', '无香精，办公室也能安心用。'] },
  showerGel: { name: '白岩 英国梨小苍兰沐浴露 500ml', brand: 'albion', category: '沐浴', trade: '完税进口', picture: 'pump', hue: 110, price: 128, sold: 6_254, weight: 560, text: ['清甜梨香，留香四小时。', '植物清洁成分，干皮也适合。'] },

  roseParfum: { name: '维嘉 午夜玫瑰女士浓香水 EDP', brand: 'véga', category: '女士香水', trade: '保税直供', picture: 'perfume', video: 'perfume', hue: 340, price: [468, 698, 998], specs: { 容量: ['30ml', '50ml', '100ml'] }, sold: 7_412, weight: 320, text: ['前调粉红胡椒，中调大马士革玫瑰，尾调广藿香。', '浓香度 18%，两喷从早到晚。'] },
  woodParfum: { name: '白岩 雨后雪松男士淡香水 EDT 100ml', brand: 'albion', category: '男士香水', trade: '保税直供', picture: 'perfume', hue: 150, price: 580, sold: 3_876, weight: 340, text: ['雪松、香根草与一点点海盐，像雨后走进林子。'] },
  candle: { name: '露美雅 无花果叶大豆蜡香薰蜡烛', brand: 'lumea', category: '香薰蜡烛', trade: '完税进口', picture: 'scentedCandle', hue: 45, price: [159, 299], specs: { 重量: ['180g', '400g'] }, sold: 2_315, weight: 300, pickUp: true, text: ['手工灌注，燃烧约 45 小时。', '首次点燃请等表面完全熔化再熄灭。'] },

  babyMilk: { name: '贝乐维 婴幼儿配方奶粉 荷兰原罐 800g', brand: 'bellevie', category: '婴儿奶粉', trade: '保税直供', picture: 'tin', hue: 200, price: [218, 228, 238], specs: { 段位: ['1段 0–6月', '2段 6–12月', '3段 1–3岁'] }, sold: 42_610, unit: '罐', weight: 1000, text: ['牧场直供奶源，从挤奶到装罐不超过 36 小时。', '每罐罐底有追溯码，扫码可查产地与批次。'] },
  babyPuffs: { name: '塔斯曼 宝宝有机果蔬泡芙 40g', brand: 'tasman', category: '宝宝零食', trade: '完税进口', picture: 'tin', hue: 42, price: [29.9, 79.9], specs: { 规格: ['单罐', '三罐装'] }, pieces: [1, 3], sold: 19_377, unit: '罐', weight: 90, pickUp: true, text: ['入口即化，八个月以上宝宝练习抓握。', '不加糖、不加盐。'] },
  babyBottle: { name: '贝乐维 防胀气宽口奶瓶 PPSU', brand: 'bellevie', category: '奶瓶', trade: '完税进口', picture: 'feeder', hue: 180, price: [119, 139], specs: { 容量: ['160ml', '240ml'], 颜色: ['云雾蓝', '奶油黄'] }, sold: 11_026, weight: 130, text: ['三道排气阀，减少吐奶与胀气。', '耐 180℃，可蒸可煮。'] },
  diapers: { name: '星野 空气薄纸尿裤 弱酸亲肤', brand: 'hoshino', category: '纸尿裤', trade: '完税进口', picture: 'pouch', hue: 195, price: [99, 99, 109], specs: { 尺码: ['S 62片', 'M 54片', 'L 46片'] }, sold: 28_994, unit: '包', weight: 1800, text: ['厚度仅 1.8mm，夏天不闷。', '尿显条变蓝即可更换。'] },
  babyLotion: { name: '北境 婴儿燕麦润肤乳 200ml', brand: 'nordlys', category: '婴儿洗护', trade: '保税直供', picture: 'pump', hue: 52, price: 138, sold: 5_540, weight: 240, text: ['北欧过敏协会认证，新生儿可用。'] },
  teddy: { name: '岚桥优选 有机棉安抚小熊', brand: 'lanqiao', category: '安抚玩偶', trade: '国内贸易', picture: 'teddy-bear', hue: 30, price: 89, specs: { 颜色: ['燕麦棕', '奶白'] }, sold: 3_218, weight: 180, postFree: true, pickUp: true, text: ['GOTS 认证有机棉，可机洗。'] },

  vitaminC: { name: '南角 天然维生素C咀嚼片 100片', brand: 'southcape', category: '维生素', trade: '保税直供', picture: 'pills', hue: 35, price: [98, 178], specs: { 规格: ['1瓶', '2瓶装'] }, pieces: [1, 2], sold: 21_733, unit: '瓶', weight: 150, text: ['西印度樱桃提取，酸甜不刺激。', '本品不能代替药物。'] },
  fishOil: { name: '塔斯曼 深海鱼油软胶囊 200粒', brand: 'tasman', category: '鱼油', trade: '海外直邮', picture: 'pills', hue: 195, price: 168, sold: 9_402, unit: '瓶', weight: 320, text: ['南太平洋小型鱼种，肠溶胶囊无腥味。', '新西兰直邮，需提供收件人身份证正反面。'] },
  collagen: { name: '星野 胶原蛋白肽饮 50ml×10瓶', brand: 'hoshino', category: '胶原蛋白', trade: '保税直供', picture: 'box', hue: 340, price: [269, 499], specs: { 规格: ['1盒', '2盒装'] }, pieces: [1, 2], sold: 13_050, unit: '盒', weight: 760, text: ['每瓶含 10000mg 小分子胶原，蜜桃口味。'] },

  redWine: { name: '安第斯之光 珍藏赤霞珠干红葡萄酒 750ml', brand: 'andesol', category: '红葡萄酒', trade: '完税进口', picture: 'wine', hue: 350, price: [128, 698], specs: { 规格: ['单瓶', '整箱6瓶'] }, pieces: [1, 6], sold: 8_816, unit: '瓶', weight: 1300, pickUp: true, text: ['法国橡木桶陈酿 12 个月，黑醋栗与雪松香气。', '醒酒 30 分钟，配牛排与羊排。', '未成年人请勿饮酒。'] },
  champagne: { name: '蒙克拉 天然型起泡葡萄酒 750ml', brand: 'montclar', category: '起泡酒', trade: '完税进口', picture: 'sparkling', hue: 48, price: 368, sold: 2_604, unit: '瓶', weight: 1600, pickUp: true, text: ['瓶中二次发酵，气泡细密持久。', '未成年人请勿饮酒。'] },
  whisky: { name: '格兰玛 12年单一麦芽威士忌 700ml', brand: 'glenmar', category: '威士忌', trade: '完税进口', picture: 'whisky', hue: 32, price: 458, sold: 3_125, unit: '瓶', weight: 1400, pickUp: 'only', text: ['雪莉桶熟成，蜜饯、橙皮与淡淡烟熏。', '本品仅支持门店自提。未成年人请勿饮酒。'] },
  sake: { name: '星野 纯米大吟酿清酒 720ml', brand: 'hoshino', category: '清酒', trade: '完税进口', picture: 'sake', hue: 210, price: 328, sold: 1_874, unit: '瓶', weight: 1300, text: ['精米步合 45%，冷饮 8–10℃ 最佳。', '未成年人请勿饮酒。'] },
  coffee: { name: '索拉罗 意式深烘咖啡豆', brand: 'solaro', category: '咖啡', trade: '完税进口', picture: 'pouch', hue: 25, price: [78, 138], specs: { 重量: ['250g', '500g'], 研磨: ['咖啡豆', '中度研磨'] }, sold: 16_330, unit: '袋', weight: 300, pickUp: true, text: ['黑巧与烤榛子风味，做拿铁也压得住奶。', '下单后两周内烘焙的批次。'] },
  tea: { name: '白岩 伯爵红茶礼盒 20包', brand: 'albion', category: '茶', trade: '完税进口', picture: 'box', hue: 130, price: 88, sold: 5_207, unit: '盒', weight: 120, text: ['佛手柑香气，冷泡热饮皆宜。'] },

  chocolate: { name: '黑屋 85%黑巧克力礼盒 16枚', brand: 'chocolat', category: '巧克力', trade: '完税进口', picture: 'box', hue: 22, price: [69.9, 129.9], specs: { 规格: ['1盒', '2盒装'] }, pieces: [1, 2], sold: 26_418, unit: '盒', weight: 260, pickUp: true, text: ['比利时工坊手作，入口先苦后甜。', '夏季附冰袋发货。'] },
  nuts: { name: '南角 每日坚果 30小包', brand: 'southcape', category: '饼干坚果', trade: '国内贸易', picture: 'pouch', hue: 38, price: 109, sold: 31_902, unit: '盒', weight: 780, merchant: true, text: ['夏威夷果、巴旦木、蔓越莓，一天一包。'] },
  butterCookies: { name: '北境 丹麦黄油曲奇 681g', brand: 'nordlys', category: '饼干坚果', trade: '完税进口', picture: 'tin', hue: 45, price: 79, sold: 14_236, unit: '罐', weight: 820, text: ['五种花型，黄油含量 28%。'] },
  oliveOil: { name: '橄榄之丘 特级初榨橄榄油', brand: 'oliveto', category: '橄榄油', trade: '完税进口', picture: 'oil', hue: 75, price: [98, 168], specs: { 容量: ['500ml', '1L'] }, sold: 7_049, unit: '瓶', weight: 900, pickUp: true, text: ['冷压初榨，酸度低于 0.3%。', '凉拌、烘焙、炒菜均可。'] },
  honey: { name: '塔斯曼 麦卢卡蜂蜜 UMF10+ 250g', brand: 'tasman', category: '蜂蜜', trade: '海外直邮', picture: 'jar', hue: 42, price: [188, 520], specs: { 规格: ['1罐', '3罐装'] }, pieces: [1, 3], sold: 10_611, unit: '罐', weight: 380, text: ['单一花源认证，每罐有独立编号。', '新西兰直邮，需提供收件人身份证正反面。'] },
  cheese: { name: '雪绒庄园 高山硬质奶酪 200g', brand: 'edelhof', category: '奶酪', trade: '完税进口', picture: 'cheese-wedge', hue: 50, price: 68, stock: 0, sold: 1_207, weight: 240, text: ['草饲牛奶熟成 12 个月，坚果香浓郁。'] },

  quartzWatch: { name: '科朗 极简超薄石英表 蓝宝石镜面', brand: 'chronis', category: '石英表', trade: '香港直邮', picture: 'wristwatch', hue: 215, price: 1280, specs: { 表带: ['黑色牛皮', '米兰钢带'], 表盘: ['雪白', '午夜蓝'] }, sold: 1_532, weight: 260, text: ['机芯厚 2.1mm，整表 6mm。', '全球联保两年，附英文保卡。'] },
  automaticWatch: { name: '科朗 探索者自动机械腕表 100米防水', brand: 'chronis', category: '机械表', trade: '香港直邮', picture: 'wristwatch', hue: 35, price: 5680, sold: 216, weight: 420, stock: 12, text: ['自产机芯，动储 70 小时。', '香港专柜同款，附发票与保卡。'] },
  sunglasses: { name: '索拉罗 偏光飞行员太阳镜', brand: 'solaro', category: '太阳镜', trade: '保税直供', picture: 'shades', hue: 40, price: 758, specs: { 镜片: ['墨绿', '渐变茶'] }, sold: 2_880, weight: 180, text: ['偏光镜片，开车不眩光。', '意大利手工板材镜腿。'] },
  scarf: { name: '蒙克拉 真丝印花方巾 90cm', brand: 'montclar', category: '丝巾', trade: '保税直供', picture: 'silkScarf', hue: 350, price: 680, specs: { 花色: ['蔷薇园', '海岸线'] }, sold: 742, weight: 120, text: ['16 姆米桑蚕丝，手工卷边。'] },
  ring: { name: '维嘉 培育珍珠开口戒指 925银', brand: 'véga', category: '首饰', trade: '香港直邮', picture: 'ring', hue: 300, price: 428, sold: 1_093, weight: 50, text: ['天然光泽，圈口可调。', '附绒布首饰袋。'] },

  handbag: { name: '蒙克拉 头层牛皮托特包 可装14寸电脑', brand: 'montclar', category: '手提包', trade: '保税直供', picture: 'tote', hue: 15, price: 1980, specs: { 颜色: ['焦糖棕', '经典黑', '奶油白'] }, sold: 968, weight: 1100, text: ['植鞣牛皮，越用越有光泽。', '内袋可拆，单背也好看。'] },
  backpack: { name: '北峰 20L 防泼水城市双肩包', brand: 'northpeak', category: '双肩包', trade: '国内贸易', picture: 'daypack', hue: 210, price: 359, specs: { 颜色: ['岩灰', '深海蓝', '苔绿'] }, sold: 4_415, weight: 950, postFree: true, text: ['再生面料，背板透气。'] },
  suitcase: { name: '声诺 铝框静音拉杆箱', brand: 'sonora', category: '拉杆箱', trade: '完税进口', picture: 'suitcase', hue: 195, price: [899, 1199], specs: { 尺寸: ['20寸登机', '24寸托运'], 颜色: ['冰川银', '曜石黑'] }, sold: 1_650, weight: 4200, text: ['德国聚碳酸酯箱体，摔不裂。', '两年内轮子坏了免费换。'] },
  runningShoes: { name: '北峰 轻羽缓震跑鞋', brand: 'northpeak', category: '运动鞋', trade: '完税进口', picture: 'running-shoe', hue: 12, price: 699, specs: { 颜色: ['晨曦橙', '云白'], 尺码: ['37', '38', '39', '40', '41', '42'] }, sold: 6_702, weight: 900, text: ['单只 198g，长跑不累脚。', '偏小半码，脚背高请选大一码。'] },

  headphones: { name: '声诺 主动降噪头戴耳机 40小时续航', brand: 'sonora', category: '耳机', trade: '保税直供', picture: 'headset', hue: 230, price: 1099, specs: { 颜色: ['雾灰', '月白'] }, sold: 5_931, weight: 520, text: ['飞机上只听得见音乐。', '充电 10 分钟，听 5 小时。'] },
  console: { name: '星野 便携掌上游戏机 32G', brand: 'hoshino', category: '游戏机', trade: '香港直邮', picture: 'video-game', hue: 0, price: 1499, sold: 2_047, weight: 650, stock: 30, text: ['港版全区，支持简体中文。'] },
  toothbrush: { name: '声诺 声波电动牙刷 含4支刷头', brand: 'sonora', category: '电动牙刷', trade: '完税进口', picture: 'sonicBrush', hue: 170, price: [299, 549], specs: { 套装: ['单支装', '情侣装'] }, pieces: [1, 2], sold: 17_520, weight: 420, pickUp: true, text: ['每分钟 3.1 万次，压力过大自动停。', '一次充电用 60 天。'] },
  camera: { name: '星野 复古拍立得相机 附10张相纸', brand: 'hoshino', category: '相机', trade: '保税直供', picture: 'camera-with-flash', hue: 25, price: 598, specs: { 颜色: ['薄荷绿', '樱花粉', '象牙白'] }, sold: 4_389, weight: 560, text: ['自动测光，按下就有照片。'] },
})
/**
 * Seeding returns its named goods as a record over these keys, so removing or renaming an entry
 * makes the code that still uses the old key fail to compile.
 */
export type GoodsKey = keyof typeof goods
