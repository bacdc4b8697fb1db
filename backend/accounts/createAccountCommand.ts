import { randomBytes } from 'node:crypto';
import { resolve } from 'node:path';
import { z } from 'zod';
import { openDatabase } from '../database/openDatabase';
import { readSettings } from '../settings';
import { createAccount, findUserByEmail } from './users';

/** `npm run account -- anna@example.com "Anna Nováková" [password]`, for people who develop the app. */
async function main([email, name, password = randomBytes(9).toString('base64url')]: string[]) {
  if (!z.email().safeParse(email).success || !name) {
    throw new Error('Usage: npm run account -- <e-mail address> <name> [password]');
  }
  const settings = readSettings(process.env);
  const place = settings.databaseUrl
    ? new URL(settings.databaseUrl).host
    : resolve(settings.dataDir, 'kestrova.sqlite');
  const database = await openDatabase(settings);
  try {
    if (await findUserByEmail(database, email!))
      throw new Error(`${email} has an account already.`);
    await createAccount(database, {
      email: email!,
      name,
      password,
      preferences: { email_verified: true },
      // The app asks for them at the first sign-in.
      consents: [],
      policies: settings.policyVersions,
    });
    console.log(`${name} can sign in as ${email} with the password ${password}`);
    console.log(`The account lies in ${place}: the server has to use the same database.`);
  } finally {
    await database.destroy();
  }
}

main(process.argv.slice(2)).catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
