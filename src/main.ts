import 'virtual:uno.css'
import './kit/kit.css'
import { createApp } from 'vue'
import App from './App.vue'
import { install } from './install'
import { browserAddress, startKit } from './kit'
import { loadSystemInfo } from './kit/device/system'
import { answerPresses, keepFieldsUnzoomed } from './kit/touch'
import { registry } from './pages'
import Home from './pages/index/index.vue'
import { delay } from './utils/delay'
import { setDeviceHeaders } from './utils/http'
import { whenIdle } from './utils/whenIdle'
// Most pages use these, so they come in one file with the app; those of forms load later.
import './composables'

// Phones do not need the code that lets a mouse swipe.
if (!('ontouchstart' in window) || matchMedia('(any-pointer: fine)').matches)
  import('./kit/mouse').then(({ swipeWithMouse }) => swipeWithMouse())

// Most starts begin with the home tab. The table of all other pages' files waits for the first touch.
const pageFiles = () => import('./load')
addEventListener('pointerdown', () => pageFiles().catch(console.warn), { once: true })

// The icons' style sheet would delay the first frame by a fifth, so the home tab draws its first
// icons with <inline-icon>. The sheet loads when the browser is idle, or with any other page.
const iconSheet = () => import('virtual:uno:icons.css').catch(console.warn)

async function load(path: string) {
  if (path === 'pages/index/index') return Home
  iconSheet()
  return (await pageFiles()).loadPage(path)
}

async function start() {
  answerPresses()
  keepFieldsUnzoomed()
  await loadSystemInfo()
  setDeviceHeaders()
  startKit({ registry, load, address: browserAddress() })
  // The app is mounted in a task of its own, so that the browser can paint the home's outline before.
  await delay(0)
  const app = createApp(App)
  install(app)
  app.mount('#app')
  whenIdle(iconSheet, 1500)
}

start()
