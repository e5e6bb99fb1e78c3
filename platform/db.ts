import type { Credit } from './members'
import { addresses } from './samples/addresses'
import {
  articleCates,
  articles,
  collects,
  type PromoterVisit,
  type Transmit,
} from './samples/articles'
import { books, bookTimes, type ClosedDay, plans } from './samples/books'
import { campaigns, liveRooms } from './samples/campaigns'
import { memberCards, rechargeOffers } from './samples/cards'
import { cartItems, plusBuys } from './samples/cart'
import { coupons, couponTypes } from './samples/coupons'
import { carriers, deliveries, giftOffers } from './samples/delivery'
import { evaluates } from './samples/evaluates'
import { filmFile } from './samples/film'
import { invoices } from './samples/invoices'
import { members, sessions, smsCodes } from './samples/members'
import { merchantCates, merchants } from './samples/merchants'
import { type ChatMessage, messages } from './samples/messages'
import { announcements, notices } from './samples/notices'
import { opinions, reports } from './samples/opinions'
import { orders, payments, peerPays, presets } from './samples/orders'
import { bindings, grants, outsideAccounts } from './samples/outside'
import { brands, productCates, products } from './samples/products'
import { adverts, display, helpArticles, settings, versions } from './samples/settings'
import { banners, decorations, storefront } from './samples/storefront'
import { virtualCodes } from './samples/virtuals'

/** Everything the local platform holds: plain collections that live as long as the process. */
export function createDb() {
  return {
    merchantCates: merchantCates(),
    merchants: merchants(),
    productCates: productCates(),
    brands: brands(),
    products: products(),
    books: books(),
    bookTimes: bookTimes(),
    closedDays: [] as ClosedDay[],
    plans: plans(),
    cartItems: cartItems(),
    plusBuys: plusBuys(),
    articleCates: articleCates(),
    articles: articles(),
    collects: collects(),
    promoterVisits: [] as PromoterVisit[],
    transmits: [] as Transmit[],
    storefront: storefront(),
    decorations: decorations(),
    campaigns: campaigns(),
    liveRooms: liveRooms(),
    members: members(),
    sessions: sessions(),
    smsCodes: smsCodes(),
    /** numbers that proved themselves and may be replaced */
    releasedMobiles: new Set<string>(),
    /** phones that take push notices */
    devices: [] as { id: string; system: string; member_id: number }[],
    credits: [] as Credit[],
    outsideAccounts: outsideAccounts(),
    bindings: bindings(),
    grants: grants(),
    settings: settings(),
    display: display(),
    adverts: [...adverts(), ...banners()],
    versions: versions(),
    helpArticles: helpArticles(),
    /** uploaded files by name */
    files: new Map<string, ArrayBuffer>([filmFile()]),
    notices: notices(),
    announcements: announcements(),
    opinions: opinions(),
    reports: reports(),
    addresses: addresses(),
    couponTypes: couponTypes(),
    coupons: coupons(),
    carriers: carriers(),
    deliveries: deliveries(),
    giftOffers: giftOffers(),
    orders: orders(),
    payments: payments(),
    peerPays: peerPays(),
    memberCards: memberCards(),
    rechargeOffers: rechargeOffers(),
    presets: presets(),
    virtualCodes: virtualCodes(),
    evaluates: evaluates(),
    invoices: invoices(),
    messages: messages(),
    /** the open customer-service chats: each hears every new line */
    chats: new Set<(line: ChatMessage) => void>(),
  }
}

export type Db = ReturnType<typeof createDb>
