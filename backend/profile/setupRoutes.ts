import { z } from 'zod';
import { answeredUser, changePreferences, findUser, preferencesOf } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import type { Api } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';

const skippedStep = z.object({
  step_id: z.enum(['create_athlete', 'health_consent', 'cycle_consent']),
});

/** How far the first set-up of an account has come. */
export function addSetup(api: Api, database: Database): void {
  api.post('/user/setup/skip-step', { schema: { body: skippedStep } }, (request) =>
    changeAsUser(database, request, async ({ transaction, session: { userId } }) => {
      const { setup_skipped_steps = [] } = preferencesOf(await findUser(transaction, userId));
      const steps = new Set([...setup_skipped_steps, request.body.step_id]);
      await changePreferences(transaction, userId, { setup_skipped_steps: [...steps] });
      return { user: answeredUser(await findUser(transaction, userId)) };
    }),
  );

  api.post('/user/setup/complete', (request) =>
    changeAsUser(database, request, async ({ transaction, session: { userId } }) => {
      await changePreferences(transaction, userId, { needs_setup: false });
      return { user: answeredUser(await findUser(transaction, userId)) };
    }),
  );
}
