/** The configuration of the native shells for Android and iOS. */
export default {
  appId: 'app.pomari.mobile',
  appName: 'Pomari',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  zoomEnabled: true,
  // The app is always light, so the status bar's text must stay dark even in the phone's dark
  // theme.
  plugins: { SystemBars: { style: 'LIGHT' } },
}
