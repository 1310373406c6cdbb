/** Pages of the merchant's own web site, which blocks link to. */
export const webPages: Partial<Record<string, string>> = {
  'cross-border': `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title>跨境商品购买须知</title><link rel="icon" href="data:,">
<style>body{margin:0;font:15px/1.8 system-ui,sans-serif;color:#22252b}header{padding:36px 20px;background:linear-gradient(120deg,#1f5fbf,#5ab6f0);color:#fff}h1{margin:0;font-size:24px}main{padding:8px 20px}h2{margin:22px 0 2px;font-size:16px}p{margin:0;color:#50565f}</style>
<header><h1>跨境商品购买须知</h1>岚桥商城 · 帮助与公告</header>
<main><h2>购买额度</h2><p>跨境商品单次交易限额 5000 元，每人每年限额 26000 元，仅限个人自用。</p>
<h2>实名认证</h2><p>海关要求订购人与支付人一致，请在下单时填写真实的姓名和身份证号。</p>
<h2>商品标签</h2><p>商品符合原产地的质量与标识标准，可能没有中文标签，中文说明见商品详情页。</p></main></html>`,
}
