import { watch } from 'vue'
import { notifyAnnounceView } from '@/api/common'
import { useRecord } from '@/composables'
import { usePage, useQuery } from '@/kit'
import { $http } from '@/utils'
import type { AnnouncementView } from './announcement'

/** The announcement that the page's query names; it gives the page its title. */
export function useAnnouncement() {
  const { title } = usePage()
  const { id } = useQuery<{ id: string }>()
  const view = useRecord<AnnouncementView>({ load: () => $http.get(notifyAnnounceView, { id }) })
  watch(view.record, (shown) => {
    if (shown?.model?.title) title.value = shown.model.title
  })
  return view
}
