import { randomBytes } from 'node:crypto';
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
  const database = await openDatabase(settings);
  try {
    if (await findUserByEmail(database, email!))
      throw new Error(`${email} has an account already.`);
    await createAccount(database, {
      email: email!,
      name,
      password,
      preferences: { email_verified: true },
      consents: ['terms_privacy', 'health_data', 'cycle_data'],
      policies: settings.policyVersions,
    });
    console.log(`${name} can sign in as ${email} with the password ${password}`);
  } finally {
    await database.destroy();
  }
}

main(process.argv.slice(2)).catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
