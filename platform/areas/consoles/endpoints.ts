import { html } from 'hono/html'
import { type Module, memberOf } from '../../core'

/**
 * Stands in for the web consoles. The page shows which console was requested and who is signed in.
 */
export const consolesModule: Module = ({ db, get }) => {
  get('/local/console/:path{.+}', ({ query, context }) => {
    const member = memberOf(db, query['access-token'])
    return context.html(
      html`<!doctype html>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <body style="margin: 30vh 32px; font: 15px/1.7 sans-serif; text-align: center">
          <h3>${member ? `${member.nickname}，您好` : '登录已过期，请重新登录'}</h3>
          <p>本地平台不含网页后台，正式环境在此显示：</p>
          <code>/${context.req.param('path')}</code>
        </body>`,
      member ? 200 : 401,
    )
  })
}
