import { z } from 'zod';
import { ALL_CONSENT_TYPES } from '@/features/account/model/consents';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { changeEarly } from '../sync/changeAsUser';
import { typesUnder } from '../sync/recordKinds';
import { consentStatus, grantConsents, type PolicyVersions, withdrawConsent } from './consents';
import { eraseConsentedData, eraseConsentedYears } from './eraseConsentedData';
import { addLimits } from './limitRoutes';

const type = z.enum(ALL_CONSENT_TYPES);
const note = z.string().max(50).optional();
const details = { source: note, app_version: note };

const grant = z.object({
  consents: z
    .array(z.object({ type, policy_version: z.string().min(1).max(20).optional() }))
    .max(20),
  ...details,
});

const withdrawal = z.object({
  consent_type: type,
  confirm_data_deletion: z.boolean().default(false),
  ...details,
});

const history = z.object({
  consent_type: type.optional(),
  limit: z.coerce.number().int().min(1).max(1000).default(100),
});

const isRequired: Texts = {
  en: 'The app can’t be used without this consent. To withdraw it, delete your account.',
  cs: 'Bez tohoto souhlasu nelze aplikaci používat. Chcete-li ho odvolat, smažte svůj účet.',
  de: 'Ohne diese Einwilligung kann die App nicht genutzt werden. Um sie zu widerrufen, löschen Sie Ihr Konto.',
  pl: 'Bez tej zgody nie można korzystać z aplikacji. Aby ją wycofać, usuń swoje konto.',
  fr: 'L’application ne peut pas être utilisée sans ce consentement. Pour le retirer, supprimez votre compte.',
};

const mustBeConfirmed: Texts = {
  en: 'Please confirm that your data will be deleted.',
  cs: 'Potvrďte prosím, že se vaše údaje smažou.',
  de: 'Bitte bestätigen Sie, dass Ihre Daten gelöscht werden.',
  pl: 'Potwierdź, że Twoje dane zostaną usunięte.',
  fr: 'Confirmez que vos données seront supprimées.',
};

export function addConsents(api: Api, database: Database, policies: PolicyVersions): void {
  addLimits(api, database);

  api.get('/consent/status', async (request) => {
    const { userId } = await requireSession(database, request);
    return consentStatus(database, userId, policies);
  });

  api.post('/consent/grant', { schema: { body: grant } }, async (request) => {
    const { consents, ...details } = request.body;
    const accepted = consents.flatMap(({ type, policy_version }) =>
      policy_version ? [[type, policy_version]] : [],
    );
    return changeEarly(database, request, async ({ transaction, clock, session: { userId } }) => {
      const types = consents.map(({ type }) => type);
      const versions = { ...policies, ...Object.fromEntries(accepted) };
      const change = { ...details, time: clock.time };
      await grantConsents(transaction, userId, types, versions, change);
      return { status: await consentStatus(transaction, userId, policies) };
    });
  });

  api.post('/consent/withdraw', { schema: { body: withdrawal } }, async (request) => {
    const { consent_type, confirm_data_deletion, ...details } = request.body;
    if (consent_type === 'terms_privacy') {
      throw new Refusal(422, isRequired, { errors: { consent_type: [isRequired] } });
    }
    const hasData = typesUnder(consent_type).length > 0;
    if (hasData && !confirm_data_deletion) {
      throw new Refusal(422, mustBeConfirmed, {
        errors: { confirm_data_deletion: [mustBeConfirmed] },
      });
    }
    if (hasData) {
      const { userId } = await requireSession(database, request);
      await eraseConsentedYears(database, userId, consent_type);
    }
    return changeEarly(database, request, async ({ transaction, clock, session: { userId } }) => {
      await withdrawConsent(transaction, userId, consent_type, { ...details, time: clock.time });
      if (hasData) await eraseConsentedData(transaction, clock, userId, consent_type);
      return { status: await consentStatus(transaction, userId, policies) };
    });
  });

  api.get('/consent/audit', { schema: { querystring: history } }, async (request) => {
    const { userId } = await requireSession(database, request);
    const { consent_type, limit } = request.query;
    const changes = database
      .selectFrom('consent_changes')
      .select(['id', 'consent_type', 'action', 'policy_version', 'created_at'])
      .where('user_id', '=', userId)
      .orderBy('created_at', 'desc')
      .limit(limit);
    const wanted = consent_type ? changes.where('consent_type', '=', consent_type) : changes;
    return { history: await wanted.execute() };
  });
}
