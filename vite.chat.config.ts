import { mergeConfig } from 'vite'
import app from './vite.config.ts'

// The separate chat page has its own build, because a second entry would split the app's first
// script.
export default mergeConfig(app, {
  build: {
    emptyOutDir: false,
    copyPublicDir: false,
    assetsDir: 'static/chat/assets',
    license: { fileName: 'static/chat/licenses.md' },
    rolldownOptions: { input: 'static/chat/index.html' },
  },
})
