/*
 * Builds the form for adding or editing a post on top of `useEditForm`. Loading keeps the stored
 * record aside and gives the form a readable version of it; saving compares the two to decide
 * which extra fields to send. After a save, the page below can be marked for a reload. Switches
 * from the server decide whether a video or a product is offered.
 */
import { computed, reactive, ref } from 'vue'
import { articleCreate, configDisplay } from '@/api/member'
import { readPictures, useEditForm } from '@/composables'
import { useMemberPage } from '@/features/signIn/requireMember'
import { usePage, useQuery, withQuery } from '@/kit'
import {
  $http,
  $mHelper,
  $mRouter,
  $mStore,
  asRecord,
  featureShown,
  int,
  isEmptyRecord,
  passOver,
} from '@/utils'
import { type Draft, type EditorKind, isEmpty, sentVisibility, textFields } from './draft'
import { postText } from './post'

interface Stored {
  model?: Draft | null
  selectedProduct?: { name?: string } | null
}

/**
 * Adds a post, or edits one with `type=edit&id=`. The page exposes `picked` for the product picker.
 */
export function usePostEditor(kind: EditorKind, fields: Partial<Draft> = {}) {
  useMemberPage()
  const query = useQuery<{ type: string; id: string }>()
  const shopId = computed(() => int($mStore.userInfo.merchant?.id))
  const selectedProduct = ref<Stored['selectedProduct']>()

  // The record as loaded, untouched by the form. It stays empty for a new post, so `save` then
  // adds no `video_pic`.
  let stored: Partial<Draft> = {}
  const below = $mHelper.prePage() ?? {}
  // Only lists of the member's own posts expose `reloading`.
  const reloadMark = !kind.older && 'reloading' in below ? { reloading: true } : {}

  // Later spreads win: the caller's `fields` override those of the kind, which override these
  // defaults.
  const newPost = (): Draft => ({
    covers: [],
    type: 1,
    video: '',
    mode: 2,
    title: '',
    ...kind.fields,
    ...fields,
  })
  // An older kind ignores `type=edit&id=7` and gets no id.
  const postId = query.type === 'edit' && !kind.older ? query.id : ''
  const form = useEditForm<Draft>({
    id: postId,
    blank: newPost,
    async load(id) {
      const answer = await $http.get<Stored | null>(articleCreate, { id })
      selectedProduct.value = answer.data?.selectedProduct
      stored = asRecord(answer.data?.model)
      // A field missing from the record stays missing instead of becoming an empty value. A
      // description of "-" with the title "Hi" is shown as "Hi".
      const shown = {
        ...('covers' in stored && { covers: readPictures(stored.covers) }),
        ...('video' in stored && { video: stored.video ?? '' }),
        [kind.text]: postText(stored, kind.text),
      }
      return { ...answer, data: isEmptyRecord(stored) ? null : { ...stored, ...shown } }
    },
    picked: { selectedProduct },
    labels: { title: '标题', [kind.text]: '正文', video: ['视频'], product_id: ['关联商品'] },
    checks: (draft) => [isEmpty(draft, kind) && '内容不能为空'],
    save(draft, id, outgoing) {
      const merchant_id = kind.forShop ? shopId.value : undefined
      // The order matters, because the entries after `outgoing` replace its values. Covers travel
      // as a JSON string, and a shop id of 0 adds no `merchant_id` here.
      const Article = {
        ...outgoing,
        ...(id && textFields(stored, kind.text, draft[kind.text])),
        covers: outgoing.covers && JSON.stringify(outgoing.covers),
        // The still picture of a video that was replaced.
        ...(stored.video_pic && outgoing.video !== stored.video && { video_pic: '' }),
        type: kind.older ? String(draft.type) : sentVisibility(outgoing.type),
        ...(merchant_id && { merchant_id }),
      }
      return $http.post(withQuery(articleCreate, { id: id || undefined, merchant_id }), { Article })
    },
    saved: kind.older ? null : undefined,
    hand: () => reloadMark,
    // Writes the flag into the page below; an empty mark changes nothing there.
    reload: () => Object.assign(below, reloadMark),
    lookUp: {
      text: '查看作品',
      open: (): unknown => $mRouter.push({ route: kind.listOf(form.model.value) }),
    },
  })
  if (form.isEdit) usePage().title.value = '编辑作品'

  const switches = ref<Record<string, unknown>>({})
  // Until the answer arrives, or if the request fails, `switches` is empty and video is offered.
  if (kind.switched)
    $http.quiet.get<{ menuDisplay?: unknown } | null>(configDisplay).then(({ data }) => {
      switches.value = asRecord(data?.menuDisplay)
    }, passOver)
  const allowsProduct = () =>
    !kind.switched || featureShown(switches.value, 'platform_function_del_relate_product', 'hide')

  return {
    ...form,
    kind,
    picked: { selectedProduct, sendData: reactive({ Article: form.model }) },
    offersVideo: computed(() => switches.value.platform_function_del_video_upload !== 1),
    offersProduct: computed(() => !!kind.forShop && shopId.value > 0 && allowsProduct()),
  }
}

export type PostEditor = ReturnType<typeof usePostEditor>
