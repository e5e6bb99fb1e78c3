/*
 * Checks which pair of names the dictionary picker hands back for the query it was opened with.
 * `dictionaryFields` is called directly and its result is joined with a space, so one string
 * covers both names and their order.
 */
import { expect, test } from 'vitest'
import { type DictionaryQuery, dictionaryFields } from '@/features/book/dictionary'

// `version: 'pc'` turns model into pcModel, except for the two types that end in `_all`. For hours
// `back` decides, and without it the version changes nothing; an order ignores `back`. The cast
// lets an unknown target through the type check, to show that it falls back to salesman.
test.each<[DictionaryQuery, string]>([
  [{}, 'selectHour modelData.unit'],
  [{ data_type: 'hour', version: 'pc' }, 'selectHour modelData.unit'],
  [{ data_type: 'hour', back: 'pcModel' }, 'selectHour pcModel.duration'],
  [{ data_type: 'hour', version: 'pc', back: 'model' }, 'selectHour model.duration'],
  [{ data_type: 'order', back: 'model' }, 'selectHour modelData.unit'],
  [{ data_type: 'customer_source' }, 'model.source_name model.source_id'],
  [{ data_type: 'customer_source', version: 'pc' }, 'pcModel.source_name pcModel.source_id'],
  [{ data_type: 'customer_source_all', version: 'pc' }, 'model.source_name model.source_id'],
  [{ data_type: 'business_type' }, 'model.business_type_name model.business_type'],
  [
    { data_type: 'business_type', version: 'pc' },
    'pcModel.business_type_name pcModel.business_type',
  ],
  [
    { data_type: 'business_type_all', version: 'pc' },
    'model.business_type_name model.business_type',
  ],
  [{ data_type: 'salesman' }, 'model.salesman_name model.salesman_id'],
  [{ data_type: 'salesman', version: 'pc' }, 'pcModel.salesman_name pcModel.salesman_id'],
  [{ data_type: 'salesman', target: 'waiter' }, 'model.waiter_name model.waiter_id'],
  [
    { data_type: 'salesman', target: 'salesman2', version: 'pc' },
    'pcModel.salesman2_name pcModel.salesman2_id',
  ],
  [{ data_type: 'salesman', target: 'boss' as 'waiter' }, 'model.salesman_name model.salesman_id'],
])('the dictionary picker opened with %j hands back %s', (query, fields) => {
  expect(dictionaryFields(query).join(' ')).toBe(fields)
})
