import 'virtual:uno.css'
import './kit/kit.css'
import { createApp } from 'vue'
import App from './App.vue'
import { install } from './install'
import { browserAddress, startKit } from './kit'
import { loadSystemInfo } from './kit/device/system'
import NotAvailable from './kit/NotAvailable.vue'
import { answerPresses, keepFieldsUnzoomed } from './kit/touch'
import { loadPage } from './load'
import { registry } from './pages'
import { setDeviceHeaders } from './utils/http'
// These come in one file with the app: most starts begin with the home tab, all pages use the others.
import './composables'
import './pages/index/index.vue'

// Icons are pictures inside a style sheet: the first screen's text does not wait for them.
import('virtual:uno:icons.css')

// Swipe rows, wheels and pull-down listen to fingers: a mouse plays one.
if (!('ontouchstart' in window)) import('@vant/touch-emulator')

async function start() {
  answerPresses()
  keepFieldsUnzoomed()
  await loadSystemInfo()
  setDeviceHeaders()
  startKit({ registry, load: loadPage, missing: NotAvailable, address: browserAddress() })
  const app = createApp(App)
  install(app)
  app.mount('#app')
}

start()
