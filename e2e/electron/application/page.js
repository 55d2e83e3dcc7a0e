document.querySelector('input').addEventListener('change', ({ target }) => {
  document.querySelector('output').textContent = window.shell.pathOf(target.files[0])
})
localStorage.starts = Number(localStorage.starts ?? 0) + 1
