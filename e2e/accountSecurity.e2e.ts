import assert from 'node:assert/strict';
import { authenticatorCode } from '../backend/accounts/authenticator';
import type { Device } from './device';
import { journey } from './journey';

/** Twice leads back to the settings from wherever the tab was. */
async function openSettings(device: Device): Promise<void> {
  await device.openTab('settings');
  await device.openTab('settings');
}

const told = [/40[13]/, /422/, /\[LoginScreen\]/, /\[TwoFactorChallengeScreen\]/, /\[Account/];

journey('two factors are set up, used, recovered, renewed and switched off', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const device = await kestrova.openDevice();
  const { page } = device;
  device.expectOnConsole(...told);
  const signInWith = async (code: string) => {
    await device.enterAccount(user);
    await page.getByLabel('Verification code').fill(code);
    await page.keyboard.press('Enter');
  };
  await device.signIn(user);
  await openSettings(device);
  await device.press('Two-factor & devices');
  await device.press('Set up two-factor authentication');
  const key = await page.getByTestId('two-factor-key').innerText();
  const codes = await page.getByTestId('recovery-code').allInnerTexts();
  const field = page.getByLabel('123456');
  await field.fill('000000');
  await device.press('Confirm and turn on');
  await device.see('That code is not valid. Try again.');
  await device.press('OK');
  await field.fill(` ${authenticatorCode(key)} `);
  await device.press('Confirm and turn on');
  await device.see('Two-factor authentication is now on.');
  await device.press('OK');

  await device.signOut();
  // Each code works once, and the current one has switched the second factor on.
  await signInWith(authenticatorCode(key, Date.now() + 30_000));
  await device.see('Online');
  await device.signOut();
  await signInWith(codes[0]!);
  await device.see('Online');
  await device.signOut();
  await signInWith(codes[0]!);
  await device.see('That code is not valid. Try again.');
  await device.press('Back to sign in');
  await signInWith(codes[1]!);
  await device.see('Online');

  await openSettings(device);
  await device.press('Two-factor & devices');
  await device.see('Recovery codes left', `${codes.length - 2}`);
  const password = page.getByLabel('Confirm your password');
  await password.fill('rain');
  await device.press('Generate new recovery codes');
  await device.see('That password is not correct.');
  await device.press('OK');
  await password.fill(user.password);
  await device.press('Generate new recovery codes');
  const renewed = page.getByRole('dialog', { name: 'Your new recovery codes' });
  const text = await renewed.innerText();
  assert.ok(!text.includes(codes[2]!));
  // A tap beside it must not take away what is shown only once.
  await page.mouse.click(5, 5);
  await renewed.getByRole('button', { name: 'OK' }).click();
  await password.fill(user.password);
  await device.press('Turn off two-factor authentication');
  await device.see('Two-factor authentication is off.');
  await device.press('OK');

  // Signed in for longer, whoever holds the device may be somebody else.
  const created_at = new Date(0).toISOString();
  await kestrova.server.database.updateTable('sessions').set({ created_at }).execute();
  await device.press('Set up two-factor authentication');
  await device.see('Enter your password to continue.');
  await device.press('OK');
  await password.fill(user.password);
  await page.keyboard.press('Enter');
  await device.see('1. Add this key to your authenticator app');
  await device.signOut();
  await device.signIn(user);
});

journey('a lost phone is signed out from the tablet, and shows nothing more', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await kestrova.openDevice();
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await Promise.all([phone.signIn(user), tablet.signIn(user)]);
  await phone.addAthlete('Klára', 'Nováková');
  await phone.send();
  await phone.openTab('settings');
  await phone.page.getByRole('switch', { name: 'Offline only mode' }).click();
  await phone.addAthlete('Ida', 'Sørensen');

  await openSettings(tablet);
  await tablet.press('Two-factor & devices');
  await tablet.press('Sign out all other devices');
  const question = tablet.page.getByRole('dialog', { name: 'Sign out all other devices' });
  await question.getByRole('button', { name: 'Sign out', exact: true }).click();
  await tablet.page.getByRole('button', { name: 'Sign out device' }).waitFor({ state: 'detached' });

  phone.expectOnConsole(/401/, /\[[A-Z]\w+\]/);
  await phone.page.reload();
  await phone.page.getByLabel('Password', { exact: true }).waitFor({ timeout: 30_000 });
  await phone.see('Session Expired');
  assert.equal(await phone.page.getByText('Klára').count(), 0);

  // What was not sent waits for its owner, and nobody else clears it unasked.
  await phone.press('OK');
  await phone.enterAccount(await kestrova.createUser('Petr'));
  await phone.see('Unsynced changes will be lost');
  await phone.press('Cancel');
  await phone.signIn(user);
  await phone.openTab('athletes');
  await phone.see('Klára Nováková', 'Ida Sørensen');
});

journey('a changed password signs out the other devices, and not this one', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await kestrova.openDevice();
  const tablet = await kestrova.openDevice();
  await Promise.all([phone.signIn(user), tablet.signIn(user)]);
  const { page } = phone;
  phone.expectOnConsole(/422/, /\[ChangePasswordScreen\]/);
  await openSettings(phone);
  await phone.press('Change Password');
  const change = async (current: string, password: string, confirmation = password) => {
    await page.getByLabel('Current Password').fill(current);
    await page.getByLabel('New Password', { exact: true }).fill(password);
    await page.getByLabel('Confirm New Password').fill(confirmation);
    await page.getByRole('button', { name: 'Change Password' }).last().click();
  };
  await change(user.password, 'snow', 'rain');
  await phone.see('Password must be at least 8 characters', 'Passwords do not match');
  await change(user.password, 'snow and rain');
  const refusal = page.getByRole('dialog', { name: 'Error' });
  await refusal.getByText('Password must contain uppercase').waitFor();
  await refusal.getByRole('button', { name: 'OK' }).click();
  await change('wrong', 'Snow-and-rain-1');
  await phone.see('Current password is incorrect');
  await change(user.password, 'Snow-and-rain-1');
  await phone.see('Your password has been changed successfully.');
  await phone.press('OK');
  await phone.refresh();
  await phone.see('Online');

  tablet.expectOnConsole(/401/, /\[[A-Z]\w+\]/);
  await tablet.refresh();
  await tablet.page.getByLabel('Password', { exact: true }).waitFor({ timeout: 30_000 });
});
