// @vitest-environment jsdom
// DOMPurify needs a complete DOM to behave as it does in a web view.
import { expect, it } from 'vitest'
import { cleanHtml, decodeMarkup } from './clean-html'

function clean(html: string) {
  const box = document.createElement('div')
  // A fragment has no `innerHTML`, so it is read through an element.
  box.append(cleanHtml(html, 'width:100%'))
  return box.innerHTML
}

// Scripts, styles, SVG and MathML vanish together with their contents, while a form leaves its
// text behind. A tab inside the scheme does not save a script link: the `href` goes and the link's
// text stays. The `loading` attribute is removed before comparing, so the expected markup holds
// with or without it.
it.each([
  ['a<script>alert(1)</script>b', 'ab'],
  ['<p onclick="steal()" style="color:red" class="top">价格</p>', '<p style="color:red">价格</p>'],
  ['<a href="javascript:steal()">看</a><a href="java\tscript:steal()">看</a>', '<a>看</a><a>看</a>'],
  ['<a href="/pages_user/goods_detail/goods_detail?goods_id=3&amp;a=1">看</a>', '<a href="/pages_user/goods_detail/goods_detail?goods_id=3&amp;a=1">看</a>'],
  ['<iframe src="https://a.example"></iframe><form action="/x"><input name="a">填</form><style>.page{display:none}</style>', '填'],
  ['<svg><a xlink:href="javascript:steal()">1</a></svg><math><mtext></mtext></math>', ''],
  ['<IMG src="https://a.example/1.png?a=1&amp;b=2" onerror="steal()" style="position:fixed">', '<img src="https://a.example/1.png?a=1&amp;b=2" style="width: 100%;" alt="" data-estimated="">'],
])('cleans %s', (html, expected) => expect(clean(html).replace(' loading="lazy"', '')).toBe(expected))

// Text that was escaped twice comes out still escaped once, and named entities for a dash or a
// space stay as written.
it.each([
  ['&lt;p&gt;A&amp;amp;B&lt;/p&gt;', '<p>A&amp;B</p>'],
  ['&lt;img src=&quot;/1.png?a=1&amp;b=2&quot;&gt;', '<img src="/1.png?a=1&b=2">'],
  ['5 &mdash; 6&nbsp;元', '5 &mdash; 6&nbsp;元'],
  ['&amp;lt;b&amp;gt;', '&lt;b&gt;'],
])('decodes %s once', (text, expected) => expect(decodeMarkup(text)).toBe(expected))

it('preserves runs of spaces', () => {
  // The two spaces become two en spaces, while the single one stays ordinary.
  expect(cleanHtml('<p>规格  50ml 装</p>', '', 'ensp').textContent).toBe('规格\u2002\u200250ml 装')
})
