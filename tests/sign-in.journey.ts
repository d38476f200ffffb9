/*
 * Drives the app in a browser through its ways of signing in: a code by SMS, a password, e-mail,
 * the phone's own number and WeChat, and also through losing a session. Each journey opens a page,
 * acts through roles and visible names, and then checks texts, the URL and sometimes how many
 * calls the backend got. Faults are set on the backend or the device before the step that is to
 * meet them. The helpers at the top lead from the phone number to a focused code field, from where
 * a journey enters the right code, a wrong one or the same one twice.
 */
import type { Page } from '@playwright/test';

import { bottomTab, button, codeField } from './support/find';
import { expect, journey } from './support/journey';
import type { Backend } from './support/stand-in';
import { signIn, signOut } from './support/sign-in';
import { tapIntoNextScreen } from './support/touch';

const SEND = 'POST /auth/phone-number/send-otp';
const VERIFY = 'POST /auth/phone-number/verify';
const PHONE = '13900000000';
const FIVE_MINUTES = 300_000;

/**
 * Looks the field up anew at each use. An action on a locator with several matches throws, so a
 * journey where more than one screen may hold this field adds `last()`.
 */
const phoneField = (page: Page) => page.getByRole('textbox', { name: 'Enter your phone number' });
/**
 * Never equals the code: '000000' gives '111111', and any other code gives '000000'. For one code
 * it gives the same wrong one each time.
 */
const wrongFor = (code: string) => (code === '000000' ? '111111' : '000000');

/**
 * Needs a page where consent is not yet given, since it waits for the button that agrees. The
 * focus at the end shows that the code field is ready for typing.
 */
async function askForCode(page: Page, phone = PHONE) {
  await phoneField(page).fill(phone);
  await button(page, 'Get code').click();
  await button(page, 'Agree and continue').click();
  await expect(codeField(page)).toBeFocused();
}

/** As when its first answer is lost. */
async function enterCodeTwice(page: Page, backend: Backend) {
  const code = await backend.codeFor(PHONE);
  await backend.loseNextAnswer(VERIFY);
  await codeField(page).fill(code);
  // The message marks the end of the first try. Without this wait, the second entry could run into
  // the first.
  await expect(page.getByText('Network error. Please check your connection.')).toBeVisible();
  await codeField(page).fill(code);
}

journey(
  'a guest signs in by SMS and comes back to the tab they wanted',
  async ({ page, backend }) => {
    backend.expectRefusal(VERIFY);
    await page.goto('/');
    // Hides the imported `signIn` within this journey: here the name is a locator, not the helper.
    const signIn = button(page, 'Sign in with phone');
    // A tap counts once the app knows that nobody is signed in.
    await expect(async () => {
      // Each turn looks first, so that the tab is not pressed again once the button is there. The
      // short timeouts end a turn that came too early, and `toPass` starts the next.
      if (!(await signIn.isVisible()))
        await page.getByRole('tab', { name: 'Messages' }).click({ timeout: 1000 });
      await expect(signIn).toBeVisible({ timeout: 3000 });
    }).toPass();
    await signIn.click();
    await button(page, 'Other methods').click();
    // Typed with country code, hyphen and space, yet the code is later fetched for the bare
    // 13900000000. The app has to bring both to the same number.
    await askForCode(page, '+86 139-0000 0000');
    await expect(page.getByText('+86 139 0000 0000')).toBeVisible();
    // Android hides from screen readers what has no opacity at all.
    await expect(codeField(page)).not.toHaveCSS('opacity', '0');

    const code = await backend.codeFor(PHONE);
    // The same wrong code is checked each time, and no code twice at once.
    for (const tries of [1, 2]) {
      await codeField(page).pressSequentially(wrongFor(code));
      await expect(page.getByText("That code isn't right")).toBeVisible();
      // On the second turn the message may still be there from the first, so the emptied field and
      // the count of calls tell the tries apart. The count is read once, without waiting, and so
      // comes last.
      await expect(codeField(page)).toHaveValue('');
      expect(await backend.calls(VERIFY)).toHaveLength(tries);
    }
    // A paste takes the place of what was typed before it.
    await codeField(page).pressSequentially('98');
    // Goes to whatever has the focus, which the typing above gave to the code field. A code 123456
    // arrives as "Code: 123 456", so the word and the space have to be dropped.
    await page.keyboard.insertText(`Code: ${code.slice(0, 3)} ${code.slice(3)}`);
    await expect(page).toHaveURL('/messages');
    // Two wrong codes and the pasted one make three; the lone "98" was not sent.
    expect(await backend.calls(VERIFY)).toHaveLength(3);
  },
);

journey(
  'on a low screen, the keyboard leaves field and button in sight',
  async ({ page, device }) => {
    await page.setViewportSize({ width: 360, height: 640 });
    await device.set('keyboard.height', 300);
    await page.goto('/sms-login');
    await phoneField(page).fill(PHONE);
    await expect(phoneField(page)).toBeInViewport({ ratio: 1 });
    // A bounding box is read once and does not wait, so it is polled until the layout has settled.
    // The button's lower edge must come to 640 - 300 = 340 or less.
    await expect
      .poll(async () => {
        const { y, height } = (await button(page, 'Get code').boundingBox())!;
        return y + height;
      })
      .toBeLessThanOrEqual(640 - 300);
  },
);

journey('old codes and too many tries end in a new code', async ({ page, backend }) => {
  backend.expectRefusal(VERIFY);
  // Installed before the page loads, so that the app's timers run on this clock from the start.
  await page.clock.install();
  await page.goto('/sms-login');
  await askForCode(page);
  const old = await backend.codeFor(PHONE);
  // Moves the backend's clock alone, by 301,000 ms, one second past the five minutes. The page's
  // countdown runs on `page.clock` and is still going afterwards.
  await backend.moveClock(FIVE_MINUTES + 1000);
  await codeField(page).fill(old);
  await expect(page.getByText('This code has expired. Get a new one.')).toBeVisible();

  await expect(page.getByText(/^Resend in \d+s$/)).toBeVisible();
  // Runs the 60 seconds of the countdown to their end, as the button to resend is awaited next.
  await page.clock.runFor(60_000);
  await button(page, 'Resend code').click();
  await expect(page.getByText('Resend in 60s')).toBeVisible();
  const code = await backend.codeFor(PHONE);
  for (let tries = 0; tries < 3; tries += 1) {
    await codeField(page).fill(wrongFor(code));
    await expect(page.getByText("That code isn't right")).toBeVisible();
    await expect(codeField(page)).toHaveValue('');
  }
  // The right code, but after three wrong ones it is refused as well.
  await codeField(page).fill(code);
  await expect(page.getByText('This request was refused. Please try again later.')).toBeVisible();
});

journey('a code that could not be sent can be had a while later', async ({ page, backend }) => {
  await page.clock.install();
  await backend.failNext(SEND, 500);
  await page.goto('/sms-login');
  // The helper waits for the code field, so this also checks that its screen opens although
  // sending failed.
  await askForCode(page);
  await expect(page.getByText("Couldn't send the code. Please try again later.")).toBeVisible();
  await backend.failNext(VERIFY, 500);
  await codeField(page).fill('123456');
  await expect(page.getByText("Couldn't verify the code. Please try again.")).toBeVisible();

  await page.clock.runFor(60_000);
  // The header's 45 has to replace the usual 60 seconds in the countdown.
  await backend.failNext(SEND, { status: 429, headers: { 'X-Retry-After': '45' } });
  await button(page, 'Resend code').click();
  await expect(page.getByText('Too many requests. Please try again later.')).toBeVisible();
  await expect(page.getByText('Resend in 45s')).toBeVisible();

  // The number has had its request, so the way back and forth sends no other.
  await button(page, 'Back').click();
  await button(page, 'Get code').click();
  await expect(codeField(page)).toBeVisible();
  // The first request and the resend make two, although both failed; the last press of "Get code"
  // adds none.
  expect(await backend.calls(SEND)).toHaveLength(2);
});

journey('a code whose answer was lost can be entered again', async ({ page, backend }) => {
  backend.expectRefusal(VERIFY);
  await page.goto('/login?redirect=/profile');
  await button(page, 'Sign in with phone').click();
  await button(page, 'Other methods').click();
  await askForCode(page);
  await enterCodeTwice(page, backend);
  await expect(page).toHaveURL('/profile');
});

journey('who goes back while a code is checked is signed in', async ({ page, backend }) => {
  await page.goto('/login?redirect=/profile');
  await button(page, 'Sign in with phone').click();
  await button(page, 'Other methods').click();
  await askForCode(page);
  // The answer is let go only after the code field is hidden, so the sign-in has to finish without
  // the screen that began it.
  const answer = await backend.holdNext(VERIFY);
  await codeField(page).fill(await backend.codeFor(PHONE));
  await button(page, 'Back').last().click();
  await expect(codeField(page)).toBeHidden();
  await answer();
  await expect(page).toHaveURL('/profile');
});

journey('whoever comes back at once gets a new code', async ({ page, backend }) => {
  // What is still on its way when the session ends is refused.
  backend.expectRefusal('GET /*');
  await page.goto('/login?redirect=/profile');
  await signIn(page, backend);
  await expect(page).toHaveURL('/profile');
  await button(page, 'Settings').click();
  await signOut(page);
  await expect(page).toHaveURL('/');
  await bottomTab(page, 'Me').click();
  await signIn(page, backend);
  await expect(page).toHaveURL('/profile');
  // One request for each sign-in: the second must not make do with the code of the first.
  expect(await backend.calls(SEND)).toHaveLength(2);
});

journey('without consent nothing is sent', async ({ page, backend }) => {
  await page.goto('/sms-login');
  await phoneField(page).fill(PHONE);
  // Neither of the two clicks may send anything while consent is open. Ticking the box later must
  // not send either, so the count at the end is still zero.
  await button(page, 'Get code').dblclick();
  await button(page, 'Close').click();
  await page.getByRole('checkbox').click();
  await expect(page.getByRole('checkbox')).toBeChecked();
  await page.getByRole('link', { name: 'Privacy Policy' }).click();
  await expect(page.getByText('Who we share it with')).toBeVisible();
  await button(page, 'Back').last().click();
  await expect(page.getByRole('checkbox')).toBeChecked();
  expect(await backend.calls(SEND)).toHaveLength(0);
});

journey('a password, and then an e-mail address', async ({ page, backend }) => {
  backend.expectRefusal('POST /auth/sign-in/phone-number');
  await page.goto('/sms-login');
  await page.getByRole('link', { name: 'Sign in with password' }).click();
  const password = page.getByRole('textbox', { name: 'Enter your password' });
  await phoneField(page).last().fill('13800138000');
  // Letters alone keep the button disabled; the next password, which also has a hyphen and a
  // digit, can be sent.
  await password.fill('onlyletters');
  await expect(button(page, 'Sign in')).toBeDisabled();
  await password.fill('wrong-password1');
  await password.press('Enter');
  await button(page, 'Agree and continue').click();
  await expect(page.getByText("Number or password isn't right")).toBeVisible();

  await button(page, 'Other sign-in methods').last().click();
  await button(page, 'Sign in with email').click();
  // The spaces around the address are meant: signing in has to work in spite of them.
  await page.getByRole('textbox', { name: 'Enter your email' }).fill(' linxi@parvelo.test ');
  await password.last().fill('ink2wear');
  await backend.loseNextAnswer('POST /auth/sign-in/email');
  await button(page, 'Sign in').last().click();
  await button(page, 'Agree and continue').click();
  await expect(page.getByText('Network error. Please check your connection.')).toBeVisible();
  await button(page, 'Sign in').last().click();
  await expect(page).toHaveURL('/');
  // Without `exact`, "Me" would also match the "Messages" tab, as names are otherwise compared by
  // part.
  await page.getByRole('tab', { name: 'Me', exact: true }).click();
  await expect(page).toHaveURL('/profile');
});

journey('a double tap goes one step through sign-in, forwards and back', async ({ page }) => {
  await page.goto('/login');
  await button(page, 'Sign in with phone').click();
  await button(page, 'Other methods').click();
  const password = page.getByRole('textbox', { name: 'Enter your password' });
  await tapIntoNextScreen(page, page.getByRole('link', { name: 'Sign in with password' }));
  await expect(password).toBeVisible();
  // One step back must be enough to leave the password. Had the double tap opened its screen
  // twice, another would still be there.
  await page.goBack();
  await expect(password).toBeHidden();
  await tapIntoNextScreen(page, button(page, 'Back').last());
  await expect(button(page, 'Sign in with phone')).toBeVisible();
});

journey(
  "the phone's own number signs in with one press, though the answer is lost",
  async ({ page, backend }) => {
    await page.goto('/login?redirect=/profile');
    await button(page, 'Sign in with phone').click();
    await button(page, 'Cancel').click();
    // Cancelling must leave the button usable, as the same one is pressed again below.
    await expect(button(page, 'Sign in with phone')).toBeEnabled();
    await backend.loseNextAnswer('POST /auth/sign-in/pnvs');
    await button(page, 'Sign in with phone').click();
    await button(page, 'Agree and Sign In').click();
    await expect(page).toHaveURL('/profile');
  },
);

journey('a double tap keeps the way back to the same list', async ({ page }) => {
  const list = '/gallery/follows?username=yunduo';
  await page.goto(list);
  const follow = page.getByRole('button', { name: /^Follow / }).first();
  // Holds on to this very element, where a locator would search again. The event is sent to it
  // directly, because an ordinary click waits until nothing covers its target.
  const covered = await follow.elementHandle();
  await follow.click();
  await expect(button(page, 'Sign in with phone')).toBeVisible();
  await covered?.dispatchEvent('click');
  await button(page, 'Sign in with phone').click();
  await button(page, 'Agree and Sign In').click();
  await expect(page).toHaveURL(list);
});

// An address with a scheme, one that starts with two slashes, a scheme that is no web page, and a
// path that begins like one of the app's but resolves to /settings. All must end at the start
// page.
for (const redirect of [
  'https://elsewhere.test',
  '//elsewhere.test',
  'tel:110',
  '/x/../settings',
]) {
  journey(`signing in never leads to ${redirect}`, async ({ page }) => {
    await page.goto(`/login?redirect=${encodeURIComponent(redirect)}`);
    await button(page, 'Sign in with phone').click();
    await button(page, 'Agree and Sign In').click();
    await expect(page).toHaveURL('/');
  });
}

async function signInWithWeChat(page: Page) {
  await page.goto('/login?redirect=/profile');
  await button(page, 'WeChat Login').click();
  await button(page, 'Agree and continue').click();
  await button(page, 'Allow').click();
  await expect(button(page, 'Skip')).toBeVisible();
}

/**
 * Unlike `askForCode`, this expects no question about consent, which was answered on the way in
 * through WeChat.
 */
async function askForBindingCode(page: Page, phone = PHONE) {
  await phoneField(page).fill(phone);
  await button(page, 'Get code').click();
  await expect(codeField(page)).toBeFocused();
}

journey('a WeChat user binds a number that is still free', async ({ page, backend }) => {
  backend.expectRefusal(VERIFY);
  await signInWithWeChat(page);
  await askForBindingCode(page, '13800138000');
  // The code itself is right here; it is the number that is refused, as it belongs to somebody
  // already.
  await codeField(page).fill(await backend.codeFor('13800138000'));
  await expect(page.getByText('Phone number already in use')).toBeVisible();
  await button(page, 'Back').last().click();
  await askForBindingCode(page);
  await enterCodeTwice(page, backend);
  await expect(page).toHaveURL('/profile');
});

journey('the back button skips the binding, also from its code', async ({ page }) => {
  await signInWithWeChat(page);
  await askForBindingCode(page);
  // Must lead from the code straight to the profile, not back to the field for the number.
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/profile');
});

journey(
  'who is signed out while binding is told so once',
  async ({ page, context, backend, device }) => {
    backend.expectRefusal(VERIFY);
    await signInWithWeChat(page);
    await device.goOffline();
    await device.goOnline();
    await askForBindingCode(page);
    // Only now, so that the code could still be asked for within the session and its check is what
    // meets the loss.
    await context.clearCookies();
    await codeField(page).fill(await backend.codeFor(PHONE));
    // Two such messages at once would fail here, since the locator may match only one element.
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await expect(page).toHaveURL('/login?reason=expired&redirect=%2Fprofile');
  },
);

journey('WeChat can decline, and like the SIM card it can be missing', async ({ page, device }) => {
  await page.goto('/login');
  await button(page, 'WeChat Login').click();
  await button(page, 'Agree and continue').click();
  await button(page, 'Decline').click();
  await expect(page.getByText("WeChat sign-in wasn't allowed")).toBeVisible();
  await device.set('wechat.installed', false);
  await device.set('phone-auth.simCard', false);
  // Loads the app again, so that it starts with both things missing. The phone button then has to
  // lead directly to the number field, without "Other methods" in between.
  await page.reload();
  await expect(button(page, 'WeChat Login')).toBeHidden();
  await button(page, 'Sign in with phone').click();
  await expect(phoneField(page)).toBeFocused();
});
