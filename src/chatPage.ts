// The sample conversation as a page of its own, `/static/chat/index.html`: the app never opens it.
import 'virtual:uno.css'
import 'virtual:uno:icons.css'
import './kit/kit.css'
import { createApp, defineComponent, h } from 'vue'
import LocalChat from './features/chat/local/LocalChat.vue'
import { install } from './install'
import { AppWindow, startKit } from './kit'
import { nativeShell } from './kit/device/native'
import { registry } from './pages'

const page = defineComponent(() => () => h(LocalChat, { canRecord: !!nativeShell }))

startKit({
  registry: { ...registry, entryPagePath: 'pages/order/conversation' },
  load: async () => page,
})
const app = createApp(AppWindow)
install(app)
app.mount('#app')
