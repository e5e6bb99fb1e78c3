import { artModule } from './art'
import { backstagePage } from './backstage/page'
import { createServer, type Module } from './core'
import { createDb } from './db'
import { accountModule } from './modules/account'
import { addressesModule } from './modules/addresses'
import { cartModule } from './modules/cart'
import { cashierModule } from './modules/cashier'
import { checkoutModule } from './modules/checkout'
import { couponsModule } from './modules/coupons'
import { evaluatesModule } from './modules/evaluates'
import { feedbackModule } from './modules/feedback'
import { filesModule } from './modules/files'
import { homeModule } from './modules/home'
import { invoicesModule } from './modules/invoices'
import { merchantsModule } from './modules/merchants'
import { noticesModule } from './modules/notices'
import { ordersModule } from './modules/orders'
import { outsideModule } from './modules/outside'
import { paymentsModule } from './modules/payments'
import { postsModule } from './modules/posts'
import { presetsModule } from './modules/presets'
import { productsModule } from './modules/products'
import { regionsModule } from './modules/regions'
import { settingsModule } from './modules/settings'
import { virtualsModule } from './modules/virtuals'
import { passTime } from './orders'

const modules: Module[] = [
  artModule,
  accountModule,
  productsModule,
  merchantsModule,
  homeModule,
  cartModule,
  postsModule,
  addressesModule,
  couponsModule,
  checkoutModule,
  presetsModule,
  paymentsModule,
  cashierModule,
  ordersModule,
  evaluatesModule,
  feedbackModule,
  filesModule,
  invoicesModule,
  noticesModule,
  outsideModule,
  regionsModule,
  settingsModule,
  virtualsModule,
]

/** The platform's server on this machine: the dev server and the tests ask the same handler. */
export function createPlatform() {
  const db = createDb()
  const api = createServer(db, modules)
  const page = backstagePage(db)
  const serves = (url: string) => (new URL(url).pathname.startsWith('/backstage') ? page : api)
  const fetch = (request: Request) => {
    passTime(db)
    return serves(request.url).fetch(request)
  }
  return { db, fetch, routes: api.routes }
}

export type Platform = ReturnType<typeof createPlatform>
