/** A page's window style. Fields that it leaves out keep the global value. */
export interface WindowStyle {
  navigationBarTitleText?: string
  navigationBarBackgroundColor?: string
  navigationBarTextStyle?: 'black' | 'white'
  backgroundColor?: string
  backgroundColorTop?: string
  backgroundColorBottom?: string
  /** With "custom" there is no standard navigation bar, and the page renders its own. */
  navigationStyle?: 'custom'
  enablePullDownRefresh?: boolean
  pullToRefresh?: { support: boolean; color: string; style: 'default' }
  bounce?: 'none'
  titleNView?: boolean | { type?: 'transparent'; buttons?: TitleButton[] }
  /** The distance from the bottom, in pixels, at which `onReachBottom` fires. */
  onReachBottomDistance?: number
  animationType?: 'slide-in-bottom'
  disableScroll?: boolean
  popGesture?: 'none'
}

export interface TitleButton {
  /** An icon-font character, which `NavBar` maps to an icon. */
  text: string
  fontSize: string
  color: string
  width?: string
  background?: string
  redDot?: boolean
}

export interface RouteEntry {
  /** The page's path, with a leading "/". */
  path: string
  meta: { isQuit?: true; isTabBar?: true }
  window: WindowStyle
}

export interface TabItem {
  pagePath: string
  text: string
  iconPath: string
  selectedIconPath: string
}

export interface TabBarStyle {
  color: string
  selectedColor: string
  borderStyle: 'black' | 'white'
  backgroundColor: string
  list: TabItem[]
}

/** The app's configuration of the kit: pages, tab bar, window style and timeouts. */
export interface Registry {
  appname: string
  entryPagePath: string
  darkmode: boolean
  splashscreen: { alwaysShowBeforeRender: boolean; autoclose: boolean }
  networkTimeout: {
    request: number
    connectSocket: number
    uploadFile: number
    downloadFile: number
  }
  window: WindowStyle & { rpxCalcMaxDeviceWidth: number; rpxCalcBaseDeviceWidth: number }
  tabBar: TabBarStyle
  pages: RouteEntry[]
  /** Old paths that links from outside still use, and the paths of the pages that replaced them. */
  moved: Record<string, string>
}
