import { customIndexList, indexList } from '@/api/shop'
import { $http, failureOf, HttpError } from '@/utils/http'
import { type HomeAnswer, readHomePayload } from './payload'

/** A refusal means that the site has no layout. A lost response says nothing about that. */
function noLayout(failure: unknown): undefined {
  if (!(failure instanceof HttpError) || failure.isUnanswered) throw failure
  // This cancels the toast.
  failureOf(failure)
}

/** Requests the platform's home. A site that has no layout gets the standard payload instead. */
export async function loadHome(fields: object, decorated: boolean) {
  // our choice: the layout is requested with the area and the page too, which the server may ignore
  const layout = decorated && (await $http.get<HomeAnswer>(customIndexList, fields).catch(noLayout))
  if (layout && readHomePayload(layout.data).blocks.length) return layout
  return $http.get<HomeAnswer>(indexList, fields)
}
