import { computed, type Ref, ref } from 'vue'
import { type Id, sameId } from '@/utils/values'
import type { Paragraph, ReadingConfig, Tab } from './types'

/** The selected lesson of a course. It is kept when the course reloads. */
export function useLessons(config: Readonly<Ref<ReadingConfig>>) {
  const view = ref<'index' | 'paragraph' | 'list'>('index')
  const tab = ref<Tab>('content')
  const currentId = ref<Id>()
  /** The title of the selected lesson. It is empty while the course's own title is shown. */
  const heading = ref('')

  const lessons = computed(() => config.value.paragraph ?? [])
  const current = computed(() => lessons.value.find(({ id }) => sameId(id, currentId.value)))

  function pick(lesson: Paragraph) {
    if (lesson === current.value && view.value === 'paragraph') return
    currentId.value = lesson.id
    heading.value = lesson.title || heading.value
    view.value = 'paragraph'
    if (lesson.content) tab.value = config.value.clickParagraphSwitchTo ?? 'content'
  }
  function toIndex() {
    view.value = 'index'
    tab.value = 'content'
    heading.value = ''
  }
  function toList() {
    currentId.value ??= lessons.value[0]?.id
    view.value = 'list'
    tab.value = 'list'
  }

  return { view, tab, heading, lessons, current, pick, toIndex, toList }
}
