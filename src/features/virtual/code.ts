import type { Facts } from '@/components/fact-rows/fact'
import { asRecord, formatDate, type Id, type Num, readJson, sameId } from '@/utils'

/** A code that the buyer of a service shows, and that the shop's staff redeem. */
export interface WriteOffCode {
  id: Id
  code?: string
  /** 0 unused, 1 used, -1 void */
  state: Num
  /** 0 for no limit */
  confine_use_number: Num
  use_number: Num
  start_time?: Num
  end_time?: Num
  created_at: Num
  /** the last redemption */
  verification?: { created_at: Num } | null
  product_name: string
  orderProduct?: { product_name: string; product_picture: string; sku_name?: string; price?: Num }
  order?: { receiver_mobile?: string }
  group?: string
  group_text?: string
  product_group?: string
  /** an `Access` as a JSON string */
  remark?: string
  redirect?: string
}

/** "staff": the codes of the shops where the member works. */
export type CodeMode = 'staff' | undefined

/** How the buyer can download files that were delivered online. */
export type Access = Partial<
  Record<'cloud_address' | 'cloud_password' | 'text_download_resources' | 'unzip_password', string>
>

export const USE_LABELS: Record<string, string | undefined> = {
  0: '可用次数',
  1: '已用次数',
  '-1': '未用次数',
}

export const limitText = ({ confine_use_number }: WriteOffCode, none: string) =>
  sameId(confine_use_number, 0) ? none : confine_use_number

export function codeFacts(record: WriteOffCode, mode: CodeMode): Facts {
  const { code, group_text, product_group, verification } = record
  const period = [record.start_time, record.end_time].map((time) => formatDate(time))
  return [
    !!code && { label: '核销码', value: code, copy: true },
    {
      label: '组别',
      value: `${group_text ?? ''} ${product_group === 'download' ? '下载商品' : '核销码'}`,
    },
    { label: '使用期限', value: period.every(Boolean) ? period.join(' - ') : '不限期使用' },
    { label: '已使用次数', value: record.use_number },
    mode &&
      !!verification?.created_at && {
        label: '核销日期',
        value: formatDate(verification.created_at),
      },
    { label: '限制使用次数', value: limitText(record, '不限') },
  ]
}

/** The lines with a code's access data, and the text for "复制", which is the first complete pair. */
export function accessOf({ group, remark }: Pick<WriteOffCode, 'group' | 'remark'>) {
  const access = asRecord<Access>(group === 'shop' && readJson(remark, {}))
  const pairs = [
    [
      ['网盘地址：', access.cloud_address],
      ['网盘密码：', access.cloud_password],
    ],
    [
      ['下载地址：', access.text_download_resources],
      ['解压密码：', access.unzip_password],
    ],
  ]
  const written = (line: (string | undefined)[]) => line.join('')
  return {
    lines: pairs
      .flat()
      .filter(([, value]) => value)
      .map(written),
    copy:
      pairs
        .find(([[, address]]) => address)
        ?.map(written)
        .join(' ') ?? '',
  }
}
