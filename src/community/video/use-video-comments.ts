/*
 * Runs the comment sheet of one video at a time: `open` picks the video and loads its list, `send`
 * posts the text, and `remove` deletes a comment. Both changes adjust the video's own
 * `comment_num` and report it through `onCounted`. After posting, the list is loaded again, while
 * a deletion just filters it. `open` has to come first, as loading, sending and removing read
 * `item.value` unchecked.
 */
import { ref, shallowRef } from 'vue'
import { useBusy } from '@/common/composables/use-busy'
import { useLoad } from '@/common/composables/use-load'
import { useSendOnce } from '@/common/composables/use-send-once'
import { requireLogin } from '@/common/utils/guards'
import { mapReply } from '@/common/utils/map-reply'
import { confirm } from '@/kit/dialog'
import { usePage } from '@/kit/page'
import { toast } from '@/kit/toast'
import { call } from '@/shell/api'
import type { Id } from '@/shell/schema'
import { sameId } from '@/shell/schema'
import { store } from '@/shell/store'
import type { SentComment } from '../sent-comment'
import { describeComment, findComment } from '../sent-comment'
import type { VideoComment } from './api'
import { createVideoComment, deleteVideoComment, videoComments } from './api'
import type { FeedRules } from './feed-rules'
import { ALL_COMMENTS } from './feed-rules'
import type { VideoItem } from './video-cache'
import { countsOf, videoOf } from './video-cache'

/**
 * Counted in UTF-16 units, so an emoji takes at least two: 59 units pass, 60 are refused.
 */
const MAX_LENGTH = 59

type SentVideoComment = SentComment & { shop_video_id: Id }
const isOwn = ({ state }: VideoComment) => state === 1

/** The comments of the video whose sheet is open. `onCounted` runs when a video's `comment_num` has changed. */
export function useVideoComments(rules: FeedRules['comments'], onCounted: () => void) {
  const page = usePage()
  const item = shallowRef<VideoItem>()
  const isOpen = ref(false)
  const text = ref('')
  const showsSendButton = ref(false)
  const deleting = useBusy()

  let paging = rules.onOpen
  // Reads `paging` and `item` at each load, so set both before calling `comments.load()`.
  const comments = useLoad(async () => {
    return mapReply(await call(videoComments, { shop_video_id: videoOf(item.value!).id, page: 1, ...paging }), data => data.list)
  }, { immediate: false })

  function open(chosen: VideoItem) {
    // Another video's comments must not show while the new ones load. Reopening the same video
    // keeps its list meanwhile.
    if (chosen !== item.value) comments.data = undefined
    item.value = chosen
    isOpen.value = true
    paging = rules.onOpen
    void comments.load()
  }

  function count(target: VideoItem, change: 1 | -1) {
    countsOf(target).comment_num += change
    onCounted()
  }

  const sending = useSendOnce<unknown, SentVideoComment>(() => `video-comment:${item.value && videoOf(item.value).id}`, {
    action: '评论',
    // One request asks for up to 9999 rows, so a shorter reply without the comment settles it as
    // `not-done`.
    check: ({ shop_video_id, ...sent }) => findComment(sent, async () => {
      return mapReply(await call(videoComments, { shop_video_id, page: 1, ...ALL_COMMENTS }), data => data.list)
    }, ALL_COMMENTS.size, isOwn),
    onSuccess(_, msg, sent) {
      toast(msg || '评论成功')
      const here = sentHere.get(sent)
      if (here) count(here.target, 1)
      // Text changed since sending is a new draft and stays.
      if (here?.content === text.value) text.value = ''
      paging = rules.afterPosting
      // Another video may be open by now, and its list needs no reload.
      if (item.value && sameId(videoOf(item.value).id, sent.shop_video_id)) void comments.load()
    },
  })
  /** Absent for a comment from before a restart, which the video's number includes already. */
  const sentHere = new WeakMap<SentVideoComment, { target: VideoItem, content: string }>()

  async function send() {
    // Taken before the login wait, during which the open video or the text may change.
    const [target, content] = [item.value!, text.value]
    if (!await requireLogin(page, '评论之前需要登录')) return
    showsSendButton.value = false
    if (content.length > MAX_LENGTH) return toast('字数超出限制')
    if (!content) return toast('评论不能为空')
    const shop_video_id = videoOf(target).id
    const sent = { shop_video_id, ...describeComment(content, comments.data?.filter(isOwn) ?? []) }
    // Keyed by the object itself, so `sending.send` must get this same `sent`.
    sentHere.set(sent, { target, content })
    await sending.send(() => call(createVideoComment, { shop_video_id, content, user_pid: store.userInfo.id }), sent)
  }

  const remove = ({ id }: VideoComment) => deleting.run(async () => {
    // Held from before the dialog, so the count drops on the right video.
    const target = item.value!
    if (!await confirm({ title: '删除提示', text: '是否确认删除该评论？' })) return
    const reply = await call(deleteVideoComment, { id })
    if (!reply.ok) return toast(reply.msg)
    count(target, -1)
    comments.data = comments.data?.filter(comment => !sameId(comment.id, id))
  })

  return { item, isOpen, comments, text, showsSendButton, isSending: sending.busy, open, send, remove }
}
