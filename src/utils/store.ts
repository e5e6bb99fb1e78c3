import { createPinia, defineStore, setActivePinia } from 'pinia'
import { setTabBadge, storage } from '@/kit'
import { $mConstDataConfig } from './constData'
import { DISH_BASKETS, MEMBER_KEYS } from './memberKeys'
import type { SiteSettings } from './settings'
import { type Theme, themeList } from './themes'
import { asRecord, isEmptyRecord, sameId } from './values'

/** The member record from the server. Each feature types the fields that it reads. */
// biome-ignore lint/suspicious/noExplicitAny: the record is the server's and grows with it
export type UserInfo = Record<string, any>

/**
 * Reads a member's record, which is `{}` if the server sent none. A member who is no promoter may
 * come with an empty `promoter`.
 */
export function readMember<T extends object = UserInfo>(sent: unknown): T {
  const member = asRecord<UserInfo>(sent)
  return (isEmptyRecord(member.promoter) ? { ...member, promoter: null } : member) as T
}

/** our choice: the names of the token and the member in the sign-in endpoints' response */
export interface SignIn {
  access_token: string
  member: UserInfo
}

export interface ImEntry {
  id?: number | string
  tip?: boolean
  content: string
  user_type?: 'member' | 'merchant' | 'backend'
  avatar?: string
  member?: { head_portrait: string; nickname: string }
  serviceNickname?: string
  created_at?: number
}

const savedTheme = storage.get<Theme>('themeColor')

const useAppStore = defineStore('app', {
  state: () => ({
    accessToken: storage.get<string>('accessToken') ?? '',
    userInfo: storage.get<UserInfo>('userInfo') ?? {},
    themeColor: themeList.find((theme) => theme.name === savedTheme?.name) ?? themeList[0],
    globalConfig: {} as SiteSettings,
    /** What the visitor last chose about the agreements. Until then, the site's setting counts. */
    consent: undefined as boolean | undefined,
    locale: storage.get<string>('locale') ?? '',
    imHistory: [] as ImEntry[],
    isImPanel: false,
    imNoRead: 0,
    isStuffServiceList: [] as { merchant_id: number | string; isStuff: boolean }[],
  }),
  getters: {
    hasLogin: (state) => !!state.accessToken,
  },
  actions: {
    login(record: SignIn) {
      // A different member may have signed in from another browser tab.
      const before = storage.get<UserInfo>('userInfo')
      const member = readMember(record.member)
      if (before && !sameId(before.id, member.id)) forgetMember()
      this.accessToken = record.access_token
      storage.set('accessToken', record.access_token)
      storage.set('user', record)
      this.setUserInfo(member)
    },
    logout() {
      // Browser tabs share the storage, so an old session must not erase a newer one.
      if (storage.get('accessToken') === this.accessToken) forgetMember()
      this.accessToken = ''
      this.userInfo = {}
      this.consent = undefined
      showCount($mConstDataConfig.cartIndex, 0)
      showCount($mConstDataConfig.notifyIndex, 0)
    },
    /** Stores a value under one of `MEMBER_KEYS`, unless another browser tab has a newer session. */
    keep(key: string, value: unknown) {
      if ((storage.get('accessToken') ?? this.accessToken) === this.accessToken)
        storage.set(key, value)
    },
    setUserInfo(member: UserInfo) {
      this.userInfo = member
      this.keep('userInfo', member)
    },
    setCartNum(count: unknown) {
      this.keep('cartNum', count)
      showCount($mConstDataConfig.cartIndex, count)
    },
    setNotifyNum(count: unknown) {
      this.keep('notifyNum', count)
      showCount($mConstDataConfig.notifyIndex, count)
    },
    setThemeColor(theme: Theme) {
      this.themeColor = theme
      storage.set('themeColor', theme)
    },
    setLocale(locale: 'zh' | 'uyghur') {
      this.locale = locale
      storage.set('locale', locale)
    },
    globalConfigChange(settings: SiteSettings) {
      this.globalConfig = settings
    },
    addImHistory(entry: ImEntry) {
      this.imHistory.push(entry)
    },
    addImNoRead() {
      this.imNoRead++
    },
    setIsImPanel(open: boolean) {
      this.isImPanel = open
    },
    setIsStuffService(entry: { merchant_id: number | string; isStuff: boolean }) {
      const others = this.isStuffServiceList.filter(
        (each) => String(each.merchant_id) !== String(entry.merchant_id),
      )
      this.isStuffServiceList = [...others, entry]
      this.keep('isStuffServiceList', this.isStuffServiceList)
    },
    clearImHistory() {
      this.imHistory = []
    },
  },
})

function forgetMember() {
  for (const key of MEMBER_KEYS) storage.remove(key)
  storage.clear(DISH_BASKETS)
}

function showCount(tab: number, count: unknown) {
  const whole = Number.parseInt(String(count), 10)
  setTabBadge(tab, whole > 0 ? String(whole) : '')
}

export const pinia = createPinia()
setActivePinia(pinia)

/** The state that all pages share: session, badges, theme, site settings and customer-service chat. */
export const $mStore = useAppStore(pinia)

/**
 * Remembers who is signed in. The returned function tells whether the phone is still theirs: for work
 * whose response may come after somebody else has signed in.
 */
export function rememberMember() {
  const { id } = $mStore.userInfo
  return () => !id || sameId(id, $mStore.userInfo.id)
}
