import type { client } from './jaqimClient'

type Client = typeof client

/** Its code loads at the first call. Later calls wait for that, so their order stays. */
const call =
  <Name extends keyof Client>(name: Name) =>
  (...given: Parameters<Client[Name]>) => {
    import('./jaqimClient')
      .then((loaded) => (loaded.client[name] as (...given: unknown[]) => void)(...given))
      .catch(console.warn)
  }

/** The client of the messaging server, for pages to come: today none uses it. */
export const $jaqim = {
  init: call('init'),
  onerror: call('onerror'),
  onsuccess: call('onsuccess'),
  onmessage: call('onmessage'),
  onclose: call('onclose'),
  close: call('close'),
  reconnect: call('reconnect'),
  sendSingle: call('sendSingle'),
  sendGroup: call('sendGroup'),
}
