/**
 * Paths of the `/qv-dating` server area, for activities, matchmakers and persons. Many need more
 * than the last word of the path tells, such as a further query parameter or another method, so
 * their notes matter when a call is written.
 */
export const config = '/qv-dating/v1/activity/config'
export const datingIndex = '/qv-dating/v1/index/index'
export const activityList = '/qv-dating/v1/activity/list'
export const activityIndex = '/qv-dating/v1/activity/index'
export const activityCate = '/qv-dating/v1/activity-cate/index'
export const activityView = '/qv-dating/v1/activity/view'
export const activityApplicant = '/qv-dating/v1/activity-apply/index'
// POST and PUT, both with ?id=&type=&merchant_id=
export const activityApply = '/qv-dating/v1/activity/editing'
/**
 * Here only POST is noted, while `activityApply` above takes PUT as well and also needs `type`.
 */
export const applyEdit = '/qv-dating/v1/activity-apply/editing' // POST with ?id=&merchant_id=
export const activityOrder = '/qv-dating/v1/activity/order' // GET
export const personInfo = '/qv-dating/v1/person/info-edit' // with ?mode=
export const matchmakerEdit = '/qv-dating/v1/person/matchmaker-edit' // with ?mode=
export const matchmakerList = '/qv-dating/v1/matchmaker/list'
export const matchmakerInfo = '/qv-dating/v1/matchmaker/info'
export const personList = '/qv-dating/v1/person/list'
/**
 * `match` could be read as a verb, which would mean POST.
 */
export const personMatch = '/qv-dating/v1/person/ai-match' // GET
export const personOne = '/qv-dating/v1/person/one'
export const personDetail = '/qv-dating/v1/person/detail'
/**
 * `operation` is a noun, so without the note it would be read as GET.
 */
export const personOperation = '/qv-dating/v1/person/operation' // PUT with ?id=
export const personVerify = '/qv-dating/v1/verify/verify-edit' // with ?mode=&from=
export const personFeedback = '/qv-dating/v1/feedback/index'
export const personTodo = '/qv-dating/v1/feedback/todo'
export const personFeedbackEdit = '/qv-dating/v1/feedback/editing' // with ?person_id=&pmember=
/**
 * Changes the record although it is a GET, so it is called through `$http.act`.
 */
export const giveCoupon = '/qv-dating/v1/person/give-coupon'
