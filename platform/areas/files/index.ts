/*
 * Registers the file store, a map that starts with the sample film, and the endpoints that fill
 * and read it.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { filesModule } from './endpoints'
import { filmFile } from './film'

const tables = {
  /** uploaded files by name */
  files: () => new Map<string, ArrayBuffer>([filmFile()]),
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '文件',
  tables,
  endpoints: [filesModule],
} satisfies Area
