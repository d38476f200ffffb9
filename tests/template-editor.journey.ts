import type { Page } from '@playwright/test';

import { expect, journey } from './support/journey';

const CREATE = 'POST /gallery/tasks';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const generate = (page: Page) =>
  page.getByTestId('template-editor-sticky-action-dock').getByRole('button');
const words = (page: Page) => page.getByRole('textbox', { name: /^Own words for/ });

async function signIn(page: Page) {
  await button(page, 'Sign in with phone').click();
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

const poem = {
  id: 'poem',
  title: 'Poem',
  inputs: [
    { id: 'about', type: 'prompt', label: 'About', required: true },
    { id: 'end', type: 'prompt', label: 'End', required: false, suggestions: ['sadly', 'well'] },
  ],
  promptTemplate: 'A poem about {{ about }} that ends {{ end | "well" }}',
} as const;

journey(
  'a guest fills in a template, signs in on the way and pays once',
  async ({ page, backend }) => {
    await backend.seed({ galleryTemplates: [{ ...poem, inputs: [...poem.inputs] as never }] });
    await page.goto('/gallery/template/poem');
    await expect(generate(page)).toBeDisabled();
    await expect(page.getByText('About is required')).toBeVisible();

    await button(page, /^About：/).click();
    await words(page).fill('two snails');
    await words(page).press('Enter');
    await expect(words(page)).toBeHidden();
    await button(page, /^End：well/).click();
    await button(page, 'sadly').click();
    await button(page, '9:16').click();

    await generate(page).click();
    await signIn(page);
    await expect(button(page, /^End：sadly/)).toBeVisible();
    await expect(generate(page)).toHaveAccessibleName(/^Generate, uses left/);

    await backend.loseNextAnswer(CREATE);
    await generate(page).dblclick();
    await expect(page.getByText("Couldn't start generating")).toBeVisible();
    await generate(page).click();
    await expect(page).toHaveURL('/profile?section=works');
    expect(await backend.calls(CREATE)).toHaveLength(2);
  },
);
