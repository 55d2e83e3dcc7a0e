// @vitest-environment jsdom
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import { Illustration } from './Illustration'
import { scenes } from './scenes'

test('no id appears twice, even with each drawing on the page twice', () => {
  const names = Object.keys(scenes) as (keyof typeof scenes)[]
  const { container } = render([...names, ...names].map((scene, index) => <Illustration key={index} scene={scene} />))
  const ids = [...container.querySelectorAll('[id]')].map(({ id }) => id)
  expect(ids.length).toBeGreaterThan(0)
  expect(new Set(ids).size).toBe(ids.length)
})
