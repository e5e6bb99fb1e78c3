/** How the native shells for Android and iOS are built around the web app. */
export default {
  appId: 'app.pomari.mobile',
  appName: 'Pomari',
  webDir: 'dist',
}
