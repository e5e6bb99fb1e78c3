import { addresses } from './areas/addresses/samples'
import { books, bookTimes, type ClosedDay, plans } from './areas/books/samples'
import { campaigns, liveRooms } from './areas/campaigns/samples'
import { memberCards, rechargeOffers } from './areas/cards/samples'
import { cartItems, plusBuys } from './areas/cart/samples'
import { type ChatMessage, messages } from './areas/chat/samples'
import { coupons, couponTypes } from './areas/coupons/samples'
import { carriers, deliveries, giftOffers } from './areas/delivery/samples'
import { evaluates } from './areas/evaluates/samples'
import { opinions, reports } from './areas/feedback/samples'
import { filmFile } from './areas/files/film'
import { banners, decorations, storefront } from './areas/home/samples'
import { invoices } from './areas/invoices/samples'
import type { Credit } from './areas/members/rules'
import { members, sessions, smsCodes } from './areas/members/samples'
import { merchantCates, merchants } from './areas/merchants/samples'
import { announcements, notices } from './areas/notices/samples'
import { orders, payments, peerPays, presets } from './areas/orders/samples'
import { bindings, grants, outsideAccounts } from './areas/outside/samples'
import {
  articleCates,
  articles,
  collects,
  type PromoterVisit,
  type Transmit,
} from './areas/posts/samples'
import { brands, productCates, products } from './areas/products/samples'
import { adverts, display, helpArticles, settings, versions } from './areas/settings/samples'
import { virtualCodes } from './areas/virtuals/samples'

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
