/**
 * Uyghur tab names for `$t('menu.…')`; a key missing here shows in Chinese.
 */
export default {
  index: 'باش بەت',
  category: 'تۈر',
  notify: 'گۈدۈك',
  cart: 'مال ھارۋىسى',
  my: 'مىنىڭ',
}
