import assert from 'node:assert/strict';
import { authenticatorCode } from '../backend/accounts/authenticator';
import { mailedLink } from '../backend/testing/mailedLink';
import { newRow } from '../backend/testing/newRow';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';

const anna = { email: 'anna@example.org', password: 'Snow-and-1' };

journey('who is invited registers, and accepts once the address is confirmed', async (kestrova) => {
  const coach = await signIn(kestrova.server, await kestrova.createUser('Jana'));
  const profile = newRow({ firstname: 'Anna', lastname: 'Malá' });
  await coach.sync({ athletes: [profile] });
  await coach.call(`POST /athletes/${profile.id}/connection/invite`, { email: anna.email });
  const device = await kestrova.openDevice();
  await device.page.goto(await mailedLink(kestrova.server, anna.email, '/invite/'));
  await device.press('Log in to Accept');
  await fillRegistration(device, 20);
  await pressRegister(device);
  await device.see(`We sent a verification link to ${anna.email}`);
  await device.press('Resend Email');
  await device.see('Verification email sent!');

  await followLink(device, await mailedLink(kestrova.server, anna.email));
  // The app notices by itself.
  await device.press('Accept Connection');
  await device.press('Go to Home');
  await device.press('Skip');
  await device.see('Online', 'Coach: Jana');
});

journey('a minor gets in once a parent has agreed', async (kestrova) => {
  const device = await kestrova.openDevice();
  device.expectOnConsole(/403/, /\[RegisterScreen\]/, /\[LoginScreen\]/);
  await fillRegistration(device, 0);
  await pressRegister(device);
  await device.see('Parent email is required for users under 16');
  await device.page.getByLabel("Parent/Guardian's Email").fill('eva@example.org');
  await device.page.getByRole('checkbox', { name: /guardian has given consent/ }).click();
  await pressRegister(device);
  await device.see('Your account is waiting for parental consent');

  await device.press('Use a different account');
  await device.enterAccount(anna);
  await device.see('Account Pending Approval');
  // The first one was mistyped.
  const parent = device.page.getByLabel("Parent/Guardian's Email");
  assert.equal(await parent.inputValue(), 'eva@example.org');
  await parent.fill('iva@example.org');
  await device.press('Resend Parent Email');
  await device.press('OK');
  await device.press('Use a different account');
  await followLink(device, await mailedLink(kestrova.server, 'iva@example.org'));
  await device.enterAccount(anna);
  await device.see('Verify Your Email');
  await device.press('Use a different account');
  await device.page.getByLabel('Password').waitFor();
});

journey('a forgotten password is replaced, and ends what was signed in', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const [phone, laptop] = [await kestrova.openDevice(), await kestrova.openDevice()];
  await laptop.signIn(user);
  await phone.page.getByLabel('Email').fill(user.email);
  await phone.press('Forgot password?');
  assert.equal(await phone.page.getByLabel('Email address').inputValue(), user.email);
  await phone.page.getByLabel('Email address').press('Enter');
  await phone.see('Check Your Email');
  await phone.press('Back to Login');

  // The mail is read where somebody is signed in.
  laptop.expectOnConsole(/401/, /\[ApiClient\]/, /\[AuthService\]/, /\[SyncService\]/);
  await laptop.page.goto(await mailedLink(kestrova.server, user.email));
  assert.equal(await laptop.page.getByLabel('Email').inputValue(), user.email);
  await laptop.page.getByLabel('New Password', { exact: true }).fill(anna.password);
  await laptop.page.getByLabel('Confirm New Password').fill(anna.password);
  await laptop.press('Set New Password');
  await laptop.press('Go to Login');
  await laptop.press('OK');
  await laptop.signIn({ ...user, password: anna.password });

  phone.expectOnConsole(/422/, /\[LoginScreen\]/);
  await phone.enterAccount(user);
  await phone.see('The e-mail address or the password is not right.');
  await phone.signIn({ ...user, password: anna.password });
});

journey('a second factor is asked for, and a recovery code stands in for it', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const { call } = await signIn(kestrova.server, user);
  const { secret, recovery_codes } = (await call('POST /auth/two-factor')).body;
  await call('POST /auth/two-factor/confirm', { code: authenticatorCode(secret) });

  const device = await kestrova.openDevice();
  device.expectOnConsole(/403/, /422/, /\[LoginScreen\]/, /\[TwoFactorChallengeScreen\]/);
  const enterCode = async (code: string) => {
    await device.page.getByLabel('Verification code').fill(code);
    await device.press('Verify and sign in');
  };
  await device.enterAccount(user);
  await enterCode('000000');
  await device.see('That code is not valid. Try again.');
  // Each works once, and the current one has switched the second factor on.
  await enterCode(authenticatorCode(secret, Date.now() + 30_000));
  await device.see('Online');

  const tablet = await kestrova.openDevice();
  tablet.expectOnConsole(/403/, /\[LoginScreen\]/);
  await tablet.enterAccount(user);
  await tablet.page.getByLabel('Verification code').fill(recovery_codes[0]);
  await tablet.press('Verify and sign in');
  await tablet.see('Online');
});

/** All but the parents' part. The wheels of the birth date begin with someone of 15 years. */
async function fillRegistration(device: Device, yearsOlder: number): Promise<void> {
  const { page } = device;
  // The log-in screen lies below, with fields of the same names.
  const fill = (label: string, text: string) =>
    page.getByLabel(label, { exact: true }).last().fill(text);
  await device.press('Register');
  await fill('Name', 'Anna');
  await fill('Email', anna.email);
  await device.press('Date of Birth');
  await page.getByRole('spinbutton', { name: 'Year' }).focus();
  for (let year = 0; year < yearsOlder; year += 1) await page.keyboard.press('ArrowDown');
  await device.press('Done');
  await fill('Password', anna.password);
  await fill('Confirm Password', anna.password);
  await page.getByRole('checkbox', { name: /Terms/ }).click();
}

const pressRegister = ({ page }: Device) =>
  page.getByRole('button', { name: 'Register' }).last().click();

/** In another tab; its page asks first. */
async function followLink(device: Device, link: string): Promise<void> {
  const tab = await device.context.newPage();
  await tab.goto(link);
  await tab.getByRole('button', { name: /^Yes/ }).click();
  await tab.getByRole('status').waitFor();
  await tab.close();
}
