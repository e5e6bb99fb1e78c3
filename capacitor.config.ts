/** How the native shells for Android and iOS are built around the web app. */
export default {
  appId: 'app.pomari.mobile',
  appName: 'Pomari',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  zoomEnabled: true,
  // The app is light whatever the phone's theme: the clock above it stays dark.
  plugins: { SystemBars: { style: 'LIGHT' } },
}
