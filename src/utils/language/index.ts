import menuUy from './basic/uy'
import menuZh from './basic/zh'
import profileUy from './profile/uy'
import profileZh from './profile/zh'

/** Messages by locale: `menu.…` names the tabs, `profile.…` the labels of the member centre. */
export default {
  zh: { menu: menuZh, profile: profileZh },
  uyghur: { menu: menuUy, profile: profileUy },
}
