/*
 * Builds one HTML page from what the areas in `db.areas` declare: views become tables and actions
 * become forms. A form posts to a path that ends in its action's title; the handler finds the
 * action by it, runs it on the shared `db` and redirects to the page with the outcome in `done`.
 * Each GET reads `db` again, so the page shows what the action changed.
 */
import { Hono } from 'hono'
import { csrf } from 'hono/csrf'
import { html, raw } from 'hono/html'
import type { Action, Area, View } from './area'
import { Refusal } from './core'
import type { Db } from './db'

/**
 * The page /backstage, where a developer sees and does what other people would, such as the
 * operator.
 */
export function backstagePage(db: Db): Hono {
  const app = new Hono()
  // Any web site that is open in the same browser could send these forms.
  app.use(csrf())
  app.get('/backstage', (context) => context.html(page(db, context.req.query('done') ?? '')))
  app.post('/backstage/:action', async (context) => {
    // Titles serve as keys across all areas: if two were equal, `find` would run the first.
    const action = db.areas
      .flatMap((area) => area.actions ?? [])
      .find(({ title }) => title === context.req.param('action'))
    if (!action) return context.notFound()
    const fields = (await context.req.parseBody()) as Record<string, string>
    let done = `${action.title}：已完成`
    try {
      action.run(db, fields)
    } catch (error) {
      // A refusal is an expected outcome, so its message goes to the page. Other errors go on to
      // Hono.
      if (!(error instanceof Refusal)) throw error
      done = `${action.title}：${error.message}`
    }
    // With 303 the browser follows with a GET, so a reload does not send the form again.
    return context.redirect(`/backstage?done=${encodeURIComponent(done)}`, 303)
  })
  return app
}

function table(db: Db, { title, heads, rows }: View) {
  const lines = rows(db).map((row) => html`<tr>${row.map((cell) => html`<td>${cell}</td>`)}</tr>`)
  if (!lines.length) return html`<h4>${title}</h4><p>暂无</p>`
  return html`
<h4>${title}</h4>
<table><tr>${heads.map((head) => html`<th>${head}</th>`)}</tr>${lines}</table>`
}

/**
 * Each key of `fields` names an input and comes back as a key of the object that `run` gets.
 */
const form = ({ title, fields }: Action) => html`
<form method="post" action="/backstage/${encodeURIComponent(title)}">
  <b>${title}</b>
  ${Object.entries(fields).map(
    ([name, label]) => html`<input name="${name}" placeholder="${label}" aria-label="${label}">`,
  )}
  <button>执行</button>
</form>`

const section = (db: Db, { title, views = [], actions = [] }: Area) => html`
<section id="${title}">
  <h3>${title}</h3>
  ${views.map((view) => table(db, view))}
  ${actions.map(form)}
</section>`

/**
 * The links and the sections both use this list, so each link finds its section.
 */
const shown = (db: Db) => db.areas.filter((area) => area.views || area.actions)

const page = (db: Db, done: string) => html`
<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Pomari 本地平台</title>
<style>${raw(`
  body { max-width: 960px; margin: 0 auto; padding: 16px; font: 15px sans-serif; color: #303133 }
  table { width: 100%; border-collapse: collapse } td, th { padding: 6px 8px; text-align: left;
    border-bottom: 1px solid #eee }
  form { display: flex; flex-wrap: wrap; align-items: center; margin: 12px 0 }
  form b { width: 150px } input { width: 190px; margin: 4px 8px 4px 0; padding: 6px } 
  nav a { display: inline-block; margin: 0 16px 8px 0 } section { border-top: 2px solid #ddd }
  button { padding: 6px 16px } .done { padding: 8px 12px; background: #f0f9eb }
`)}</style>
<h2>Pomari 本地平台</h2>
${done && html`<p class="done">${done}</p>`}
<nav>${shown(db).map(({ title }) => html`<a href="#${title}">${title}</a>`)}</nav>
${shown(db).map((area) => section(db, area))}
</html>`
