import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

export const onPath = (name: string) =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find(existsSync)

/** Runs a command without input, and returns whether it succeeded. */
export const run = (...[command, ...words]: string[]) =>
  spawnSync(command, words, { stdio: ['ignore', 'inherit', 'inherit'] }).status === 0

/** The prefix for a command that needs root, or undefined if sudo would ask for a password. */
export function asRoot(): string[] | undefined {
  if (process.getuid?.() === 0) return []
  if (spawnSync('sudo', ['-n', 'true']).status === 0) return ['sudo', '-n']
}

/** Installs Debian packages, if this machine has apt and lets us use it without a password. */
export function installByApt(what: string, packages: string[]) {
  const root = onPath('apt-get') && asRoot()
  if (!root) return
  console.log(`No ${what} found: installing it with apt`)
  const apt = [...root, 'env', 'DEBIAN_FRONTEND=noninteractive', 'apt-get', '-qq']
  // The result is ignored: one unreachable source fails the update, though the others may do.
  run(...apt, 'update')
  run(...apt, 'install', '-y', '--no-install-recommends', ...packages)
}
