/** The configuration of the native shells for Android and iOS. */
export default {
  appId: 'app.pomari.mobile',
  appName: 'Pomari',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  zoomEnabled: true,
  // The app is always light, so the status bar's text must stay dark even in the phone's dark
  // theme. The hint is what index.html says about the viewport. Without it Android moves the page below
  // the status bar at first, and the home's outline would jump.
  plugins: { SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover' } },
}
