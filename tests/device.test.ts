/*
 * Checks how text from outside is read: a browser's user agent together with its number of touch
 * points, a phone number as people write it, and an address that is to be opened. Each table row
 * holds the input first and the expected reading after it, and the functions are called directly,
 * without a page. A detail that can't be found, or an input that can't be used, is expected as an
 * empty string, not as an exception.
 */
import { expect, test } from 'vitest'
import { phoneNumber, webAddress } from '@/kit/device/phone'
import { readUserAgent } from '@/kit/device/system'

const WEBKIT = 'AppleWebKit/605.1.15 (KHTML, like Gecko)'
/**
 * Ends the agent unless a row brings its own end. A tablet in desktop mode gets iOS 17.4 from this
 * text, not from the 10_15_7 in its system part; with the end '' no version is left, hence the
 * expected 'iOS ' with its space.
 */
const SAFARI = ' Version/17.4 Safari/605.1.15'

test.each([
  ['(Linux; Android 13; Pixel 7)', 0, 'android', 'Android 13', 'Pixel'],
  ['(Linux; Android 10; K)', 5, 'android', 'Android 10', ''],
  ['(Linux; U; Android 9; zh-cn; Redmi Note 8 Build/PKQ1)', 5, 'android', 'Android 9', 'Redmi'],
  [
    '(Linux; Android 12; HarmonyOS; NOH-AN00; HMSCore 6.13)',
    5,
    'android',
    'Android 12',
    'NOH-AN00',
  ],
  ['(iPhone; CPU iPhone OS 17_4_1 like Mac OS X)', 5, 'ios', 'iOS 17.4.1', 'Apple'],
  ['(iPad; CPU OS 14_8 like Mac OS X)', 5, 'ios', 'iOS 14.8', 'Apple'],
  // A tablet in desktop mode differs from a desktop only by its touch screen.
  ['(Macintosh; Intel Mac OS X 10_15_7)', 5, 'ios', 'iOS 17.4', 'Apple'],
  ['(Macintosh; Intel Mac OS X 10_15_7)', 0, 'other', 'macOS 10.15.7', 'Apple'],
  // The web view of an app.
  ['(Macintosh; Intel Mac OS X 10_15_7)', 5, 'ios', 'iOS ', 'Apple', ''],
  ['(Windows NT 10.0; Win64; x64)', 0, 'other', 'Windows 10.0', ''],
])('%s with %i touch points is %s, %s', (system, touches, platform, os, brand, end = SAFARI) => {
  const info = readUserAgent(`Mozilla/5.0 ${system} ${WEBKIT}${end}`, touches)
  expect([info.platform, `${info.osName} ${info.osVersion}`, info.brand]).toEqual([
    platform,
    os,
    brand,
  ])
})

// Only the first number counts: the 1 in 电话1 is a label, the extension after 转 is dropped, and
// 110;postd=#31# is cut at the semicolon so that no further codes are dialled.
test.each([
  ['138 0000 0000', '13800000000'],
  ['+86 138-0000-0000', '+86138-0000-0000'],
  ['（010）8888 6666 转 12', '01088886666'],
  ['电话1：13800000000 / 13900000000', '13800000000'],
  ['110;postd=#31#', '110'],
  [13800000000, '13800000000'],
  ['暂无', ''],
  [undefined, ''],
])('the dialler gets from %s only %s', (text, number) => {
  expect(phoneNumber(text)).toBe(number)
})

test.each([
  ['https://pomari.example/a?b=1', 'https://pomari.example/a?b=1'],
  [' HTTP://pomari.example', 'http://pomari.example/'],
  ['javascript:alert(1)', ''],
  ['java\nscript:alert(1)//http://', ''],
  ['intent://scan#Intent;end', ''],
  ['/pages/index/index', ''],
])('of %j the browser opens %j', (text, address) => {
  expect(webAddress(text)).toBe(address)
})
