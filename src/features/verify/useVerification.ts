import { computed, reactive, shallowRef } from 'vue'
import { personVerify } from '@/api/dating'
import { useResendGuard } from '@/composables'
import { withQuery } from '@/kit'
import { $http, $mHelper, asRecord, copyOf, isOne, type Num, newestOnly, passOver } from '@/utils'
import { delay } from '@/utils/delay'
import { isLost } from '@/utils/http'
import type { VerifyEntry, VerifyModel, VerifyOptions } from './entries'

/** How many milliseconds the sheet needs to close before the request is sent. */
const CLOSING = 500

function draftOf(entry: VerifyEntry): VerifyModel {
  const model = asRecord<VerifyModel>(copyOf(entry.model))
  const options = asRecord<VerifyModel['options']>(model.options)
  if (entry.column?.area) options.address = asRecord(options.address)
  return { ...model, options }
}

/**
 * The member's verifications and the values typed into their forms. The typed values are kept apart
 * from the response, so that a reload never overwrites them.
 */
export function useVerification(query: () => object) {
  const options = shallowRef<VerifyOptions>()
  const entries = computed(() => options.value?.list ?? {})
  const drafts = reactive<Record<string, VerifyModel>>({})
  /** The submitted entries, whose drafts the next response replaces. */
  const sent = new Set<string>()
  const requests = newestOnly()

  const answered = shallowRef('')
  /** Whether the entries were loaded for the current query, and not for an earlier one. */
  const isCurrent = computed(() => !!options.value && answered.value === JSON.stringify(query()))

  function take(next: VerifyOptions) {
    for (const [key, entry] of Object.entries(next.list ?? {})) {
      const isTyped = isOne(entry.edit) && isOne(entries.value[key]?.edit) && !sent.has(key)
      if (!isTyped) drafts[key] = draftOf(entry)
    }
    sent.clear()
    options.value = next
  }

  /** Loads the entries. The response to an outdated request is ignored. */
  async function load(http: Pick<typeof $http, 'get'> = $http) {
    const isOutdated = requests.begin()
    const fields = query()
    const answer = await http.get<{ options?: VerifyOptions }>(personVerify, fields)
    if (!isOutdated()) {
      take(answer.data?.options ?? {})
      answered.value = JSON.stringify(fields)
    }
    return answer
  }

  async function put(key: string, address: string, model: VerifyModel) {
    try {
      await $http.put(address, model)
    } catch (failure) {
      await load($http.quiet).catch(passOver)
      // our choice: an entry that has been received is no longer editable.
      if (!isLost(failure) || isOne(entries.value[key]?.edit)) throw failure
    }
  }

  const guard = useResendGuard()

  /** Submits an entry as it stands now, and returns what was sent. */
  async function send(key: string, mode: Num) {
    const { id, tag } = entries.value[key].model ?? {}
    // The record may have got its id after the draft was created.
    const model = { ...copyOf(drafts[key]), ...(id && { id }) }
    const address = withQuery(personVerify, { id: id ?? '', mode, from: tag ?? '' })
    await delay(CLOSING)
    await (id ? put(key, address, model) : guard(() => put(key, address, model), key))
    $mHelper.toast('恭喜您, 提交成功!')
    sent.add(key)
    await load().catch(passOver)
    return model
  }

  return { options, entries, drafts, isCurrent, load, send }
}
