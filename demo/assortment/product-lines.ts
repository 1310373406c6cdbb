/*
 * Supplies a static table of goods, keyed by category name, for other modules to read. Each
 * category is built by `line`, which joins the values common to its goods with a list of short
 * positional rows, so a product is fully described only by a row together with its category entry.
 * Nothing here computes prices, ids or stock, and the rows carry none of the latter two. The table
 * is typed as a record with string keys, so a misspelt category is not rejected by the compiler
 * and gives undefined at run time.
 */
import type { Trade } from '../core/goods'
import type { BrandKey } from './brands'

/**
 * The position alone gives a value its meaning: `['aurelle', '金盏花舒缓精华水 200ml', 'toner', 40, 329]`
 * has hue 40 and costs 329 yuan. Swapping name and picture, or hue and yuan, still compiles
 * because their types match. Prices may have fractions, such as 49.9, whereas the checkout counts
 * in whole cents, so a price needs converting before it gets there. Hue 0 is a real value, used by
 * the 樱桃红 row, so it must not be treated as absent. A brand may occur twice within one category,
 * so it can't identify a row.
 */
type Row = [brand: BrandKey, name: string, picture: string, hue: number, yuan: number]

/** What the goods of one category have in common. */
interface ProductLine { trade: Trade, weight: number, text: string, rows: Row[] }

/**
 * Trade, weight and text are stated once and hold for the whole category: in 精华 the weight of 180
 * stands for the 250ml bottle as well as the 25ml one. Goods that need another value for one of
 * them need another category. The choice of trade has consequences, because `checkIdentity` in the
 * checkout compares the trade of goods with these same strings: 海外直邮 demands both photos of the
 * identity card, 保税直供 and 香港直邮 demand its number, and the other trades used here demand neither.
 */
const line = (trade: Trade, weight: number, text: string, rows: Row[]): ProductLine => ({ trade, weight, text, rows })

/** The bulk of the assortment, by category. These goods fill the lists; tests name only those of `goods.ts`. */
export const productLines: Record<string, ProductLine> = {
  精华: line('保税直供', 180, '洁面后取适量，由内向外轻按至吸收，再涂面霜。', [
    ['aurelle', '金盏花舒缓精华水 200ml', 'toner', 40, 329],
    ['lumea', '双抗维C亮肤精华 30ml', 'serum', 32, 389],
    ['hoshino', '玻尿酸补水精华液 40ml', 'serum', 200, 199],
    ['kirana', '酒粕发酵精华露 150ml', 'toner', 350, 459],
    ['seorin', '积雪草修护安瓶 50ml', 'serum', 130, 159],
    ['nordlys', '冰川水保湿爽肤水 250ml', 'toner', 188, 139],
    ['edelhof', '雪绒花紧致精华油 30ml', 'serum', 85, 620],
    ['véga', '鸢尾夜间修护精华 50ml', 'serum', 270, 860],
    ['southcape', '玫瑰果油 冷压初榨 25ml', 'serum', 12, 128],
  ]),
  面霜: line('保税直供', 160, '取珍珠大小，在掌心温热后按压上脸。', [
    ['véga', '山茶花丰润面霜 50ml', 'cream', 345, 560],
    ['lumea', '蜂皇浆弹润日霜 50ml', 'cream', 46, 428],
    ['seorin', '神经酰胺屏障霜 80ml', 'cream', 165, 169],
    ['edelhof', '高山草本淡纹眼霜 15ml', 'cream', 105, 498],
    ['tasman', '绵羊油滋养霜 100g', 'cream', 265, 69],
    ['kirana', '清透防晒乳 SPF50+ 60ml', 'tube', 28, 168],
    ['nordlys', '云莓清爽乳液 120ml', 'pump', 22, 189],
  ]),
  洁面: line('完税进口', 190, '加水揉出泡沫，轻柔打圈后用清水洗净。', [
    ['hoshino', '米糠温和洁面乳 120g', 'tube', 48, 79],
    ['kirana', '山茶花卸妆油 200ml', 'pump', 355, 188],
    ['aurelle', '净澈卸妆水 敏感肌适用 400ml', 'toner', 320, 149],
    ['seorin', '绿茶控油洗面奶 150ml', 'tube', 120, 65],
    ['lumea', '杏仁柔肤卸妆膏 100g', 'cream', 18, 236],
  ]),
  贴片面膜: line('完税进口', 200, '洁面后敷 15 分钟，取下后轻拍至吸收。', [
    ['seorin', '茶树净痘面膜 10片', 'sachet', 145, 79],
    ['hoshino', '温泉水舒缓面膜 7片', 'sachet', 203, 88],
    ['kirana', '黄金胶原紧致面膜 5片', 'sachet', 42, 139],
    ['aurelle', '玫瑰花瓣保湿面膜 6片', 'sachet', 338, 218],
    ['nordlys', '海藻深层补水面膜 8片', 'sachet', 176, 108],
    ['lumea', '薰衣草晚安面膜 5片', 'sachet', 268, 158],
  ]),
  口红: line('保税直供', 60, '直接涂抹或用指腹晕染，色号以自然光下试色为准。', [
    ['véga', '缎光口红 #16 蔷薇粉', 'lipColor', 340, 288],
    ['aurelle', '金管哑光口红 #88 枫叶红', 'lipColor', 10, 320],
    ['lumea', '水润唇膏 #03 蜜桃橘', 'lipColor', 20, 198],
    ['seorin', '雾面唇泥 #07 冷茶玫瑰', 'lipColor', 352, 89],
    ['kirana', '山茶润色唇膏 #02 樱桃红', 'lipColor', 0, 128],
    ['véga', '丝绒口红 #21 梅子紫', 'lipColor', 318, 288],
  ]),
  气垫粉底: line('保税直供', 110, '少量多次上妆，妆效更轻薄自然。', [
    ['aurelle', '柔焦持妆粉底液 30ml', 'toner', 26, 420],
    ['kirana', '丝滑蜜粉饼 12g', 'compact', 345, 208],
    ['lumea', '落日六色眼影盘', 'palette', 18, 338],
    ['seorin', '玫瑰豆沙六色眼影盘', 'palette', 345, 129],
    ['véga', '黑金养肤气垫 14g', 'compact', 42, 498],
  ]),
  美甲: line('国内贸易', 50, '薄涂两层，约三分钟表干。', [
    ['lumea', '亮泽指甲油 勃艮第红 12ml', 'polish', 350, 69],
    ['kirana', '清透指甲油 海盐蓝 10ml', 'polish', 200, 45],
    ['seorin', '速干指甲油 抹茶绿 10ml', 'polish', 100, 39],
  ]),
  护手霜: line('完税进口', 100, '洗手后涂抹，吸收快，不黏腻。', [
    ['aurelle', '乳木果护手霜 150ml', 'tube', 215, 139],
    ['albion', '英伦玫瑰护手霜 50ml', 'tube', 340, 78],
    ['tasman', '麦卢卡蜂蜜护手霜 100ml', 'tube', 40, 49],
  ]),
  沐浴: line('完税进口', 540, '泡沫细密，易冲洗，洗后留有淡香。', [
    ['albion', '海盐鼠尾草沐浴露 500ml', 'pump', 195, 128],
    ['siamtara', '柠檬草精油沐浴露 450ml', 'pump', 72, 79],
    ['aurelle', '甜扁桃沐浴油 250ml', 'toner', 36, 198],
    ['siamtara', '椰子身体磨砂膏 250g', 'jar', 30, 99],
  ]),
  女士香水: line('保税直供', 300, '喷于手腕和耳后，留香约六小时。', [
    ['véga', '晨露铃兰淡香水 50ml', 'flacon', 135, 528],
    ['aurelle', '橙花与蜜浓香水 50ml', 'perfume', 32, 760],
    ['lumea', '白茶淡香水 75ml', 'flacon', 62, 398],
    ['montclar', '左岸鸢尾浓香水 75ml', 'perfume', 272, 1080],
    ['kirana', '八重樱淡香水 30ml', 'flacon', 345, 268],
    ['solaro', '西西里柠檬古龙水 100ml', 'flacon', 50, 560],
    ['albion', '蓝风铃淡香水 50ml', 'flacon', 225, 620],
  ]),
  男士香水: line('保税直供', 340, '木质基调，通勤和约会都合适。', [
    ['solaro', '地中海海风淡香水 100ml', 'perfume', 200, 498],
    ['montclar', '烟草皮革浓香水 75ml', 'perfume', 22, 920],
    ['nordlys', '冷杉森林淡香水 50ml', 'flacon', 165, 428],
    ['albion', '佛手柑香根草古龙水 100ml', 'perfume', 85, 540],
  ]),
  香薰蜡烛: line('完税进口', 420, '请放在平稳通风处使用，远离儿童和宠物。', [
    ['albion', '琥珀檀香香薰蜡烛 200g', 'scentedCandle', 26, 268],
    ['nordlys', '雪松壁炉香薰蜡烛 220g', 'scentedCandle', 160, 189],
    ['lumea', '普罗旺斯薰衣草蜡烛 180g', 'scentedCandle', 268, 159],
    ['siamtara', '茉莉无火藤条香薰 120ml', 'diffuser', 70, 119],
    ['aurelle', '晚香玉无火香薰 200ml', 'diffuser', 330, 298],
  ]),
  婴儿奶粉: line('保税直供', 1000, '原罐进口，罐底有追溯码。请按罐身说明冲调。', [
    ['bellevie', '有机幼儿配方奶粉 3段 800g', 'tin', 120, 298],
    ['tasman', '草饲幼儿配方奶粉 3段 900g', 'tin', 155, 238],
    ['edelhof', '幼儿配方羊奶粉 3段 800g', 'tin', 40, 368],
    ['southcape', '儿童成长奶粉 4段 900g', 'tin', 265, 188],
    ['bellevie', '孕产妇配方奶粉 800g', 'tin', 335, 208],
  ]),
  宝宝零食: line('完税进口', 150, '不额外添加糖和盐，请在成人看护下食用。', [
    ['bellevie', '高铁原味米粉 250g', 'box', 48, 49.9],
    ['tasman', '苹果西梅果泥 120g×6袋', 'pouch', 300, 69],
    ['hoshino', '宝宝小米饼 50g', 'sachet', 36, 25.9],
    ['southcape', '冻干草莓酸奶溶豆 20g', 'pouch', 350, 32.9],
    ['edelhof', '有机胡萝卜泥 125g×4瓶', 'jar', 24, 59],
  ]),
  奶瓶: line('完税进口', 180, '不含双酚A，可蒸汽消毒。', [
    ['hoshino', '母乳实感玻璃奶瓶 240ml', 'feeder', 42, 139],
    ['nordlys', '硅胶软奶瓶 150ml', 'feeder', 175, 168],
    ['bellevie', '新生儿小奶瓶 120ml', 'feeder', 340, 89],
  ]),
  纸尿裤: line('完税进口', 1700, '透气面层，整夜干爽。', [
    ['hoshino', '轻薄拉拉裤 XL 38片', 'pouch', 25, 109],
    ['nordlys', '竹纤维纸尿裤 M 48片', 'pouch', 140, 139],
    ['bellevie', '夜用纸尿裤 L 40片', 'pouch', 240, 119],
  ]),
  婴儿洗护: line('保税直供', 300, '无香精、无泪配方，新生儿可用。', [
    ['bellevie', '洗发沐浴二合一 400ml', 'pump', 198, 89],
    ['edelhof', '金盏花护臀膏 75ml', 'tube', 34, 69],
    ['hoshino', '桃叶爽身露 200ml', 'toner', 348, 75],
    ['southcape', '婴儿保湿面霜 50g', 'cream', 95, 59],
  ]),
  安抚玩偶: line('国内贸易', 260, '面料柔软，可机洗。', [
    ['lanqiao', '长耳兔安抚玩偶 30cm', 'rabbit', 340, 99],
    ['lanqiao', '小企鹅毛绒玩偶 25cm', 'penguin', 205, 79],
    ['nordlys', '榉木小火车玩具', 'locomotive', 35, 159],
  ]),
  维生素: line('海外直邮', 200, '随餐食用。本品不能代替药物。', [
    ['southcape', '复合维生素B族 75片', 'pills', 48, 119],
    ['northpeak', '维生素D3软胶囊 180粒', 'pills', 28, 89],
    ['tasman', '液体钙软胶囊 150粒', 'pills', 210, 129],
    ['edelhof', '多维泡腾片 柠檬味 20片×3支', 'box', 56, 69],
    ['northpeak', '儿童多维小熊软糖 120粒', 'jar', 5, 108],
    ['nordlys', '成人益生菌 30袋', 'box', 175, 228],
    ['southcape', '奶蓟草片 120片', 'pills', 125, 169],
  ]),
  鱼油: line('海外直邮', 300, '海外直邮，需提供收件人身份证正反面。本品不能代替药物。', [
    ['nordlys', '北极鳕鱼肝油 250ml', 'toner', 190, 158],
    ['northpeak', '南极磷虾油 60粒', 'pills', 2, 268],
    ['southcape', '儿童DHA藻油 90粒', 'pills', 165, 198],
    ['tasman', '辅酶Q10软胶囊 90粒', 'pills', 18, 219],
  ]),
  胶原蛋白: line('海外直邮', 420, '每日一份即可。本品不能代替药物。', [
    ['kirana', '胶原蛋白粉 196g', 'tin', 330, 239],
    ['southcape', '葡萄籽精华片 180片', 'pills', 290, 149],
    ['seorin', '红石榴胶原果冻 14条', 'box', 355, 99],
    ['northpeak', '蔓越莓浓缩胶囊 90粒', 'pills', 342, 139],
  ]),
  红葡萄酒: line('完税进口', 1300, '建议醒酒 20 分钟后饮用。未成年人请勿饮酒。', [
    ['montclar', '波尔多城堡干红 750ml', 'wine', 355, 298],
    ['andesol', '中央山谷梅洛干红 750ml', 'wine', 20, 79],
    ['southcape', '巴罗萨西拉干红 750ml', 'wine', 280, 188],
    ['oliveto', '托斯卡纳桑娇维塞干红 750ml', 'wine', 40, 228],
    ['tasman', '中奥塔哥黑皮诺干红 750ml', 'wine', 215, 268],
    ['andesol', '家族珍藏佳美娜干红 750ml', 'wine', 150, 168],
  ]),
  起泡酒: line('完税进口', 1500, '冰镇至 6–8℃ 饮用最佳。未成年人请勿饮酒。', [
    ['solaro', '莫斯卡托甜白起泡酒 750ml', 'sparkling', 55, 99],
    ['montclar', '桃红起泡葡萄酒 750ml', 'sparkling', 340, 398],
    ['oliveto', '普罗塞克干型起泡酒 750ml', 'sparkling', 95, 128],
  ]),
  威士忌: line('完税进口', 1400, '可纯饮，也可加冰。未成年人请勿饮酒。', [
    ['glenmar', '泥煤风味单一麦芽威士忌 700ml', 'whisky', 150, 568],
    ['hoshino', '水楢桶调和威士忌 700ml', 'whisky', 215, 688],
    ['northpeak', '小批量波本威士忌 750ml', 'whisky', 12, 259],
  ]),
  清酒: line('完税进口', 1250, '冷藏后饮用风味更佳。未成年人请勿饮酒。', [
    ['kirana', '樱花纯米吟酿 720ml', 'sake', 345, 198],
    ['hoshino', '本格青梅酒 720ml', 'sake', 90, 128],
    ['hoshino', '柚子果酒 500ml', 'sake', 50, 108],
  ]),
  咖啡: line('完税进口', 320, '开封后请密封避光，一个月内饮用完。', [
    ['solaro', '耶加雪菲浅烘咖啡豆 250g', 'pouch', 45, 98],
    ['solaro', '浓缩咖啡胶囊 30颗', 'box', 8, 119],
    ['hoshino', '挂耳咖啡 混合装 20包', 'box', 200, 69],
    ['siamtara', '三合一速溶白咖啡 30条', 'pouch', 30, 45.9],
    ['andesol', '高山冻干黑咖啡 100g', 'jar', 20, 59],
  ]),
  茶: line('完税进口', 180, '用 90℃ 热水冲泡三分钟。', [
    ['albion', '英式早餐红茶 罐装 125g', 'tin', 355, 98],
    ['kirana', '宇治抹茶粉 40g', 'tin', 105, 128],
    ['edelhof', '洋甘菊花草茶 20包', 'box', 52, 49],
    ['siamtara', '泰式奶茶粉 400g', 'pouch', 18, 39.9],
    ['hoshino', '白桃乌龙茶 15包', 'sachet', 350, 65],
  ]),
  巧克力: line('完税进口', 220, '请存放在 18℃ 左右的阴凉处。', [
    ['chocolat', '海盐焦糖牛奶巧克力 100g', 'bar', 200, 35.9],
    ['chocolat', '松露巧克力礼盒 24枚', 'box', 345, 168],
    ['edelhof', '整粒榛子牛奶巧克力 180g', 'bar', 5, 42],
    ['chocolat', '橙皮70%黑巧克力 100g', 'bar', 26, 38],
    ['kirana', '抹茶生巧克力 20枚', 'box', 100, 88],
    ['edelhof', '高山牛奶白巧克力 100g', 'bar', 48, 29.9],
  ]),
  饼干坚果: line('完税进口', 420, '开袋即食，含坚果或乳制品，过敏者请留意。', [
    ['albion', '苏格兰黄油酥饼 500g', 'tin', 0, 89],
    ['hoshino', '北海道白巧夹心饼干 24枚', 'box', 210, 118],
    ['southcape', '奶香夏威夷果 400g', 'jar', 38, 79],
    ['northpeak', '盐焗开心果 454g', 'pouch', 95, 85],
    ['siamtara', '无添加芒果干 300g', 'pouch', 42, 36.9],
    ['bellevie', '焦糖华夫饼 8片×2盒', 'box', 30, 45],
    ['siamtara', '香脆椰子片 40g×6袋', 'sachet', 165, 39],
  ]),
  橄榄油: line('完税进口', 850, '避光保存，开封后三个月内用完。', [
    ['oliveto', '有机早收橄榄油 500ml', 'oil', 110, 158],
    ['andesol', '冷榨牛油果油 500ml', 'oil', 85, 108],
    ['oliveto', '黑松露风味橄榄油 250ml', 'oil', 30, 128],
    ['oliveto', '罗勒番茄意面酱 400g', 'jar', 6, 29.9],
  ]),
  蜂蜜: line('完税进口', 520, '可涂抹面包或用温水冲饮。一岁以下婴儿不宜食用。', [
    ['edelhof', '高山百花蜜 500g', 'jar', 42, 118],
    ['seorin', '蜂蜜柚子茶 1kg', 'jar', 50, 49.9],
    ['montclar', '野生蓝莓蜂蜜果酱 370g', 'jar', 255, 56],
  ]),
  奶酪: line('完税进口', 260, '全程冷链配送，收到后请冷藏。', [
    ['bellevie', '原味高达奶酪 250g', 'cheese-wedge', 38, 59],
    ['tasman', '草饲淡味黄油 454g', 'butter', 52, 49],
  ]),
  石英表: line('香港直邮', 260, '日常生活防水，全球联保两年。', [
    ['chronis', '小圆盘女士石英表 28mm', 'wristwatch', 345, 1580],
    ['nordlys', '北欧简约石英表 36mm', 'wristwatch', 170, 899],
    ['hoshino', '光动能男士腕表 40mm', 'wristwatch', 220, 1360],
    ['solaro', '复古棕皮带石英表 34mm', 'wristwatch', 24, 760],
  ]),
  机械表: line('香港直邮', 400, '自动上链，附发票与保卡。', [
    ['chronis', '领航者机械腕表 墨绿 41mm', 'wristwatch', 150, 7280],
    ['sonora', '包豪斯机械腕表 38mm', 'wristwatch', 205, 4680],
    ['chronis', '典雅酒红机械女表 32mm', 'wristwatch', 355, 6280],
  ]),
  太阳镜: line('保税直供', 170, 'UV400 镜片，附镜盒与镜布。', [
    ['solaro', '茶色方框太阳镜', 'shades', 28, 698],
    ['montclar', '酒红大框太阳镜', 'shades', 345, 980],
    ['northpeak', '海蓝偏光驾驶镜', 'shades', 205, 459],
  ]),
  丝巾: line('保税直供', 110, '桑蚕丝面料，建议干洗。', [
    ['montclar', '湖蓝几何真丝方巾 70cm', 'silkScarf', 195, 520],
    ['siamtara', '金棕手工泰丝方巾 55cm', 'silkScarf', 36, 239],
    ['solaro', '橄榄园印花方巾 90cm', 'silkScarf', 110, 598],
  ]),
  首饰: line('香港直邮', 60, '附首饰盒，避免接触香水和汗液。', [
    ['véga', '粉晶水滴项链 925银', 'pendant', 335, 598],
    ['montclar', '祖母绿色锆石项链', 'pendant', 150, 860],
    ['kirana', '海蓝宝锁骨链', 'pendant', 195, 728],
  ]),
  手提包: line('保税直供', 800, '头层牛皮，附防尘袋。', [
    ['montclar', '雾霾蓝通勤手提包', 'tote', 210, 1680],
    ['solaro', '焦糖色小号托特包', 'tote', 26, 1280],
    ['montclar', '酒红锁扣手提包', 'tote', 350, 2380],
    ['albion', '墨绿复古学院包', 'tote', 150, 1460],
  ]),
  双肩包: line('国内贸易', 850, '防泼水面料，可放 15 寸电脑。', [
    ['northpeak', '森林绿轻量徒步背包 24L', 'daypack', 140, 429],
    ['nordlys', '姜黄色校园双肩包 16L', 'daypack', 42, 399],
    ['sonora', '藏青商务电脑背包 22L', 'daypack', 222, 569],
  ]),
  拉杆箱: line('完税进口', 3600, '静音万向轮，配海关密码锁。', [
    ['sonora', '薄荷绿轻量登机箱 20寸', 'suitcase', 160, 799],
    ['hoshino', '樱花粉拉杆箱 24寸', 'suitcase', 345, 959],
    ['northpeak', '深海蓝大容量旅行箱 28寸', 'suitcase', 215, 1299],
  ]),
  运动鞋: line('完税进口', 900, '标准尺码，脚背高请选大一码。', [
    ['northpeak', '防水中帮徒步鞋', 'hiking-boot', 32, 899],
    ['solaro', '软底芭蕾平底鞋', 'flat-shoe', 205, 568],
  ]),
  耳机: line('保税直供', 380, '蓝牙 5.3，可同时连接两台设备。', [
    ['sonora', '海军蓝无线头戴耳机', 'headset', 220, 699],
    ['hoshino', '樱粉轻量头戴耳机', 'headset', 345, 399],
    ['nordlys', '苔绿降噪头戴耳机', 'headset', 140, 1599],
  ]),
  音箱: line('保税直供', 900, '续航 20 小时，两台可组成立体声。', [
    ['sonora', '复古蓝牙音箱 焦糖棕', 'speaker', 26, 1299],
    ['nordlys', '织物便携音箱 湖水绿', 'speaker', 175, 899],
    ['northpeak', '户外防水音箱 珊瑚红', 'speaker', 5, 459],
  ]),
  游戏机: line('香港直邮', 500, '港版，支持简体中文。', [
    ['hoshino', '复古街机摇杆', 'joystick', 250, 369],
  ]),
  电动牙刷: line('完税进口', 350, '两分钟智能计时，全身可水洗。', [
    ['sonora', '旅行款声波牙刷 雾蓝', 'sonicBrush', 205, 199],
    ['hoshino', '儿童电动牙刷 蜜桃粉', 'sonicBrush', 350, 129],
  ]),
  相机: line('保税直供', 620, '附背带与收纳包。', [
    ['sonora', '旁轴复古数码相机', 'camera', 215, 3680],
    ['hoshino', '口袋高清摄像机', 'video-camera', 40, 1899],
  ]),
}
