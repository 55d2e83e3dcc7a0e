const escape = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

const page = (title: string, content: string): string => `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<title>${title}</title>
<style>
  :root { color-scheme: light dark; --text: #090909; --soft: #5b6068; --page: #f3f4f6; --card: #fefefe; --edge: #8a9099; --accent: #0067c5; --on-text: #fefefe }
  @media (prefers-color-scheme: dark) {
    :root { --text: #fefefe; --soft: #a9b2be; --page: #202020; --card: #2b2b2b; --edge: #7c838c; --accent: #6db3f2; --on-text: #202020 }
  }
  * { box-sizing: border-box; font: inherit }
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: var(--page); color: var(--text); font: 14px/1.5 'Inter Variable', system-ui, sans-serif }
  main { width: min(360px, 100vw - 32px); padding: 32px; border-radius: 16px; background: var(--card); box-shadow: 0 1px 2px rgb(9 9 9 / 8%), 0 12px 32px rgb(9 9 9 / 10%) }
  svg { display: block; margin-bottom: 24px; color: var(--accent) }
  h1 { margin: 0 0 4px; font-size: 22px; font-weight: 700 }
  p { margin: 0; color: var(--soft) }
  label { display: block; margin: 24px 0 4px; font-weight: 500 }
  input { width: 100%; height: 40px; padding: 0 12px; border: 1px solid var(--edge); border-radius: 8px; background: transparent; color: inherit }
  button { width: 100%; height: 40px; margin-top: 16px; border: 0; border-radius: 8px; background: var(--text); color: var(--on-text); font-weight: 700; cursor: pointer }
  button.quiet { margin: 8px 0 16px; background: transparent; color: inherit; font-weight: 500 }
  :focus-visible { outline: 2px solid var(--accent); outline-offset: 2px }
  small { display: block; padding-top: 16px; border-top: 1px solid color-mix(in srgb, var(--edge) 40%, transparent); color: var(--soft); font-size: 12px }
</style>
<main>
  <svg width="41" height="28" viewBox="0 0 41 28" fill="currentColor" aria-hidden="true">
    <path d="M11 28a10 10 0 0 1-1.6-19.9A13 13 0 0 1 34 11.2 8.5 8.5 0 0 1 31.5 28z"/>
  </svg>
  ${content}
</main>
`

const continueForm = (email: string, request: URLSearchParams): string => `<form method="post" action="/sign-in">
    <input name="request" type="hidden" value="${escape(request.toString())}">
    <button name="email" value="${escape(email)}">Continue as ${escape(email)}</button>
  </form>`

/** The page on which users sign in. Its form also contains the application's request, which says where the answer goes. */
export const signInPage = (title: string, request: URLSearchParams, known: string): string =>
  page(
    title,
    `<h1>${title}</h1>
  <p>to continue to Quorra</p>
  ${known && continueForm(known, request)}
  <form method="post" action="/sign-in">
    <label for="email">Email address</label>
    <input id="email" name="email" type="email" value="robin.hale@vexo.example" required autofocus>
    <input name="request" type="hidden" value="${escape(request.toString())}">
    <button>Sign in</button>
    <button class="quiet" name="cancelled" value="yes" formnovalidate>Cancel</button>
  </form>
  <small>This cloud is simulated on your computer. Any address will do, and there is no password.</small>`,
  )

export const messagePage = (title: string, text: string): string => page(title, `<h1>${title}</h1>\n  <p>${text}</p>`)
