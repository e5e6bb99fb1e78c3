import { addressesModule } from './areas/addresses/endpoints'
import { cartModule } from './areas/cart/endpoints'
import { checkoutModule } from './areas/checkout/endpoints'
import { couponsModule } from './areas/coupons/endpoints'
import { evaluatesModule } from './areas/evaluates/endpoints'
import { feedbackModule } from './areas/feedback/endpoints'
import { filesModule } from './areas/files/endpoints'
import { homeModule } from './areas/home/endpoints'
import { invoicesModule } from './areas/invoices/endpoints'
import { accountModule } from './areas/members/endpoints'
import { merchantsModule } from './areas/merchants/endpoints'
import { noticesModule } from './areas/notices/endpoints'
import { ordersModule } from './areas/orders/endpoints'
import { passTime } from './areas/orders/rules'
import { outsideModule } from './areas/outside/endpoints'
import { cashierModule } from './areas/payments/cashier'
import { paymentsModule } from './areas/payments/endpoints'
import { postsModule } from './areas/posts/endpoints'
import { presetsModule } from './areas/presets/endpoints'
import { productsModule } from './areas/products/endpoints'
import { regionsModule } from './areas/regions/endpoints'
import { settingsModule } from './areas/settings/endpoints'
import { virtualsModule } from './areas/virtuals/endpoints'
import { artModule } from './art'
import { backstagePage } from './backstage/page'
import { createServer, type Module } from './core'
import { createDb } from './db'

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
