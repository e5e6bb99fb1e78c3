import { notifyAnnounceView } from '@/api/common'
import { useRecord, useTitle } from '@/composables'
import { useQuery } from '@/kit'
import { $http } from '@/utils'
import type { AnnouncementView } from './announcement'

/** The announcement named in the page's query. It also sets the page's title. */
export function useAnnouncement() {
  const { id } = useQuery<{ id: string }>()
  const view = useRecord<AnnouncementView>({ load: () => $http.get(notifyAnnounceView, { id }) })
  useTitle(() => view.record.value?.model?.title)
  return view
}
