/*
 * Finds rows of the current test's platform, which is read at each call because every test gets a
 * new one.
 */
import { findOrRefuse, refuse } from '../platform/core'
import { platform } from './setup'

export const member = (id: number) => findOrRefuse(platform.db.members, id)

export const memberWith = (mobile: string) =>
  platform.db.members.find((each) => each.mobile === mobile) ??
  refuse(`No sample member has the number ${mobile}`)

/**
 * A part of the name is enough, and the first match counts.
 */
export const productOf = (name: string) =>
  platform.db.products.find((each) => each.name.includes(name)) ??
  refuse(`No sample product is called ${name}`)

/** The row that was added last to a table. */
export const last = <T>(rows: readonly T[]) => rows[rows.length - 1]
