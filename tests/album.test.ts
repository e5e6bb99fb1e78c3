/*
 * Saves pictures with `saveImage` against a mocked media plugin whose rules depend on the shell.
 * The shared `phone` object sets the shell and a refusal, and collects what was saved.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { saveImage } from '@/kit/device/album'

/**
 * Hoisted because `vi.mock` runs before the imports and its factories need this state.
 */
const phone = vi.hoisted(() => ({
  shell: '',
  albums: new Set<string>(),
  saved: [] as unknown[],
  refusal: '',
  toast: vi.fn(),
}))
vi.mock('@/kit/dialogs', () => ({ toast: phone.toast }))
vi.mock('@/kit/device/native', () => ({
  get nativeShell() {
    return phone.shell
  },
}))
vi.mock('@capacitor-community/media', () => ({
  Media: {
    getAlbumsPath: async () => ({ path: '/media' }),
    async createAlbum({ name }: { name: string }) {
      // An album that exists cannot be created again, which the second picture on Android runs
      // into.
      if (phone.albums.has(`/media/${name}`)) throw { code: 'filesystemError' }
      phone.albums.add(`/media/${name}`)
    },
    async savePhoto({ path, albumIdentifier = '' }: { path: string; albumIdentifier?: string }) {
      if (phone.refusal) throw { code: phone.refusal }
      // On iOS a picture is taken only without an album identifier, elsewhere only with that of an
      // existing album.
      const fits = phone.shell === 'ios' ? !albumIdentifier : phone.albums.has(albumIdentifier)
      if (!fits) throw { code: 'argumentError' }
      phone.saved.push(path)
    },
  },
}))

const poster = new Blob(['poster'], { type: 'image/jpeg' })
beforeEach(() => {
  Object.assign(phone, { saved: [], refusal: '' })
})

test.each(['android', 'ios'])('%s takes a first and a second picture', async (shell) => {
  phone.shell = shell
  expect([await saveImage(poster), await saveImage(poster)]).toEqual([true, true])
  expect(phone.saved).toEqual(Array(2).fill(`data:image/jpeg;base64,${btoa('poster')}`))
})

test('a refused album is no success, and says what to do', async () => {
  Object.assign(phone, { shell: 'ios', refusal: 'accessDenied' })
  expect(await saveImage(poster)).toBe(false)
  expect(phone.toast).toHaveBeenCalledWith('没有相册权限，请在系统设置中允许')
})
