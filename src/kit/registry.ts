/** What a page registers about its window. Fields that a page leaves out keep the global value. */
export interface WindowStyle {
  navigationBarTitleText?: string
  navigationBarBackgroundColor?: string
  navigationBarTextStyle?: 'black' | 'white'
  backgroundColor?: string
  backgroundColorTop?: string
  backgroundColorBottom?: string
  /** "custom": the page draws whatever stands at its top */
  navigationStyle?: 'custom'
  enablePullDownRefresh?: boolean
  pullToRefresh?: { support: boolean; color: string; style: 'default' }
  bounce?: 'none'
  titleNView?: boolean | { type?: 'transparent'; buttons?: TitleButton[] }
  /** pixels from the end at which the page is asked for more */
  onReachBottomDistance?: number
  animationType?: 'slide-in-bottom'
  disableScroll?: boolean
  popGesture?: 'none'
}

export interface TitleButton {
  /** one private-use character of the icon font */
  text: string
  fontSize: string
  color: string
  width?: string
  background?: string
  redDot?: boolean
}

export interface RouteEntry {
  /** the page's path with a leading "/" */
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

/** Everything the kit knows of the app that runs in it. */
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
}
