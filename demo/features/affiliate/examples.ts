/*
 * Lists the affiliate pages as named examples for the demo's scenario runner. Each entry pairs a
 * route with the account that opens it and a piece of text to be shown there, and some also pass a
 * query or storage values. The accounts and ids come from what the affiliate feature returns after
 * seeding, so the entries hold functions of the shop instead of fixed ids. The dates and money
 * figures written here by hand have to agree with the seeds, because nothing in the entries
 * derives them.
 */
import { clockTime, DAY, now } from '#demo/core/clock'
import type { Demo } from '#demo/index'
import { defineExamples } from '#demo/scenario'
import { RULES } from './centre'
import affiliate from './index'

/**
 * Looked up through the feature on every call, so the account belongs to the shop at hand.
 * Renaming a key in the object that the feature returns breaks these four helpers.
 */
const distributor = (shop: Demo) => shop.use(affiliate).distributor
const applicant = (shop: Demo) => shop.use(affiliate).applicant
const promoter = (shop: Demo) => shop.use(affiliate).promoter
/**
 * Cut down to the id because it is used directly as a page's query. The whole shopper would put
 * every field of the account into it.
 */
const member = (shop: Demo) => ({ id: shop.use(affiliate).member.id })

/**
 * The account in "as" is either a key such as 'xin' or a function of the shop. The member example
 * gives 54 days because the seeds let the last of 13 members join at 90 - 12 * 3 = 54 days ago.
 */
export default defineExamples({
  'centre': { route: '/pages_distribution/distribution/distribution', as: distributor, shows: '立即提现' },
  'centre-without-poster': { route: '/pages_distribution/distribution/distribution', as: 'xin', shop: (shop) => { shop.use(affiliate).settings.poster = undefined }, shows: '立即提现' },
  'old-centre': { route: '/pages_distribution/distribution/distribution1', as: distributor, shows: '88.00' },
  'rights': { route: '/pages_distribution/distribution/distributor', as: applicant, shows: '立即购买' },
  'rules': { route: '/pages_distribution/distribution/props/mechanism', storage: { description: RULES }, shows: '如何邀请' },

  'team': { route: '/pages_distribution/distribution/v3_myteam', as: distributor, shows: '注册时间' },
  'no-team': { route: '/pages_distribution/distribution/v3_myteam', as: 'xin', shows: '暂无数据' },
  'old-team': { route: '/pages_distribution/distribution/props/myTeam', as: distributor, storage: { distributor_name: '推广员' }, shows: '总提成' },
  'old-member': { route: '/pages_distribution/distribution/props/myTeamDetail', as: distributor, query: member, shows: '二级用户' },
  'member': { route: '/pages_distribution/distribution/v3_salelist', as: distributor, query: shop => ({ user_id: member(shop).id, time: clockTime(now() - 54 * DAY), sharemoney: '353.50', start: 'null' }), shows: '二级用户' },
  'second-level-member': {
    route: '/pages_distribution/distribution/v3_twosalelist',
    as: distributor,
    // The invitee was brought in by the member, not by the distributor, which makes this a
    // second-level row. The last of 12 invitees joins at 50 - 11 = 39 days ago, and the seeds
    // leave that one without distributor status, hence the 0.
    query(shop) {
      const { id, avatar, username } = shop.use(affiliate).invitee
      return { user_id: id, avatar, username, is_distributor: 0, time: clockTime(now() - 39 * DAY), sharemoney: '16.98' }
    },
    shows: '订单号',
  },
  'invitations': { route: '/pages_distribution/distribution/props/invitation_list', as: distributor, shows: '账单' },
  'second-level-invitations': { route: '/pages_distribution/distribution/props/invitation_list_two', as: distributor, query: member, shows: '账单' },
  'statement': { route: '/pages_distribution/distribution/props/statement', as: distributor, storage: shop => ({ invitationId: member(shop).id }), shows: '消费金额' },
  'commissions': { route: '/pages_distribution/distribution/saleinfo_list', as: distributor, shows: '订单号' },
  'member-commissions': { route: '/pages_distribution/distribution/props/distribution_detail', as: distributor, query: member, shows: '提成' },

  'wallet': { route: '/pages_distribution/distribution/distributionNew', as: distributor, shows: '余额提现' },
  'empty-wallet': { route: '/pages_distribution/distribution/distributionNew', as: 'xin', shows: '暂无数据' },
  'top-up': { route: '/pages_distribution/distribution/props/pay_price', as: 'lin', shows: '赠送' },
  'withdraw': { route: '/pages_distribution/distribution/props/withdraw', as: distributor, shows: '苏晴' },
  'withdrawals': { route: '/pages_distribution/distribution/userCash', as: distributor, shows: '已驳回' },
  'pending-withdrawals': { route: '/pages_distribution/distribution/props/withdrawal_of', as: distributor, shows: '申请提现时间' },
  'paid-withdrawals': { route: '/pages_distribution/distribution/props/withdrawal_already', as: distributor, shows: '提现到账时间' },
  'bind-account': { route: '/pages_distribution/distribution/props/bind_alipay', as: 'lin', shows: '获取验证码' },
  'bank-card-sent-back': { route: '/pages_distribution/distribution/props/bind_alipay', as: applicant, shows: '获取验证码' },
  'bound-accounts': { route: '/pages_distribution/distribution/props/is_bind_alipay', as: distributor, shows: '真实姓名' },

  'link-centre': { route: '/pages_microPage/linkMarketing/distributionCenter', as: promoter, shows: '可转存' },
  'link-landing': { route: '/pages_microPage/linkMarketing/generalizationPage', as: 'xin', query: shop => ({ scene: `g=1&s=1&u=${promoter(shop).id}&in=${promoter(shop).id}` }), shows: '立即抢购' },
  'link-team': { route: '/pages_microPage/linkMarketing/meTeam', as: promoter, shows: '推广人数' },
  'link-invitations': { route: '/pages_microPage/linkMarketing/invitationInfo', as: promoter, shows: '接受了您的邀请' },
  'link-commissions': { route: '/pages_microPage/linkMarketing/commissionDel', as: promoter, shows: '直推奖' },
  'link-transfer': { route: '/pages_microPage/linkMarketing/transferDeposit', as: promoter, shows: '立即转存' },
  'link-transfers': { route: '/pages_microPage/linkMarketing/transferDepositLog', as: promoter, shows: '转存时间' },
  'link-rules': { route: '/pages_microPage/linkMarketing/ruleDescription', as: promoter, shows: '邀好友赚奖励' },
})
