import { computed, type Ref, ref } from 'vue'
import { type Id, withoutFloatError } from '@/utils/values'

interface Counted {
  /** the id of the catalogue's item */
  product_id?: Id
  num: number
}

export interface BasketOptions<Row, Line> {
  lineOf: (row: Row) => Line
  /** called after a line was added, changed or removed, in which case its `num` is 0 */
  changed?: (line: Line) => void
}

/** Adds up quantities, which can be fractions. */
export const sumOf = (lines: readonly { num: number }[]) =>
  withoutFloatError(lines.reduce((sum, { num }) => sum + num, 0))

/**
 * The picked items. Only the lines are stored, and all numbers on the page are calculated from
 * them.
 */
export function useBasket<Row extends { id: Id }, Line extends Counted>(
  options: BasketOptions<Row, Line>,
) {
  const lines = ref([]) as Ref<Line[]>
  const byRow = computed(() => new Map(lines.value.map((line) => [String(line.product_id), line])))
  const lineFor = (row: Row) => byRow.value.get(String(row.id))

  /** Sets the quantity of a line. A quantity of 0 removes it. */
  function setLine(line: Line, num: number) {
    line.num = Math.max(0, num)
    if (!line.num) lines.value = lines.value.filter((each) => each !== line)
    options.changed?.(line)
  }

  function append(line: Line, num: number) {
    lines.value.push(line)
    setLine(lines.value[lines.value.length - 1], num)
  }

  return {
    lines,
    sum: computed(() => sumOf(lines.value)),
    quantity: (row: Row) => lineFor(row)?.num ?? 0,
    setLine,
    append,
    /** Sets the quantity of an item that has at most one line. */
    set(row: Row, num: number) {
      const line = lineFor(row)
      if (line) setLine(line, num)
      else if (num > 0) append(options.lineOf(row), num)
    },
  }
}
