import { computed, type Ref, ref } from 'vue'
import { type Id, withoutFloatError } from '@/utils/values'

interface Counted {
  /** the catalogue's row that the line was made of */
  product_id?: Id
  num: number
}

export interface BasketOptions<Row, Line> {
  lineOf: (row: Row) => Line
  /** after a line has come, gone (its `num` is 0 then) or got another quantity */
  changed?: (line: Line) => void
}

/** Quantities may be parts of a unit. */
export const sumOf = (lines: readonly { num: number }[]) =>
  withoutFloatError(lines.reduce((sum, { num }) => sum + num, 0))

/** What has been picked. The lines are all that is kept: every number on the page follows from them. */
export function useBasket<Row extends { id: Id }, Line extends Counted>(
  options: BasketOptions<Row, Line>,
) {
  const lines = ref([]) as Ref<Line[]>
  const byRow = computed(() => new Map(lines.value.map((line) => [String(line.product_id), line])))
  const lineFor = (row: Row) => byRow.value.get(String(row.id))

  /** A quantity of 0 takes the line out. */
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
    /** The quantity of a row of the catalogue, which has one line at most. */
    set(row: Row, num: number) {
      const line = lineFor(row)
      if (line) setLine(line, num)
      else if (num > 0) append(options.lineOf(row), num)
    },
  }
}
