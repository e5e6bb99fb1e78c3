import { mergeConfig } from 'vite'
import app from './vite.config.ts'

// The stand-alone chat page is built apart: as a second entry it would split the app's first script.
export default mergeConfig(app, {
  build: {
    emptyOutDir: false,
    copyPublicDir: false,
    assetsDir: 'static/chat/assets',
    rolldownOptions: { input: 'static/chat/index.html' },
  },
})
