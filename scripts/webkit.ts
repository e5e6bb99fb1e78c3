import { installByApt, onPath } from './apt'

/** WebKit's remote control, and a screen for machines that have none. */
const isThere = () => ['WebKitWebDriver', 'Xvfb'].every(onPath)

/** Looks for WebKit, the engine of iPhones, and installs it where apt can. */
export function findWebKit(): boolean {
  if (!isThere()) installByApt('WebKit', ['webkit2gtk-driver', 'xvfb'])
  return isThere()
}
