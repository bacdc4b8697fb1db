import type { FastifyRequest } from 'fastify';
import { isForceUpdateRequired, isUpdateAvailable } from '@/shared/versions';
import { Refusal, type Texts } from './http/refusal';
import type { Api } from './http/validation';

export interface AppVersions {
  /** The oldest version that is still served. */
  minimum: string;
  latest: string;
  /** The store listing, and the package for a direct download. */
  updateUrl?: string;
  apkUrl?: string;
  /** Copies that were installed from elsewhere must move to the store. */
  requirePlayInstall?: boolean;
}

declare module 'fastify' {
  interface FastifyContextConfig {
    /** Also answers app versions that are no longer served. */
    servesEveryVersion?: boolean;
    /** Also takes what old copies still have to send before they are replaced by the store's. */
    servesMovingCopies?: boolean;
  }
}

export const updateRequired: Texts = {
  en: 'This version of the app is no longer supported. Please update it.',
  cs: 'Tato verze aplikace už není podporovaná. Aktualizujte ji prosím.',
  de: 'Diese Version der App wird nicht mehr unterstützt. Bitte aktualisieren Sie sie.',
  pl: 'Ta wersja aplikacji nie jest już obsługiwana. Zaktualizuj ją.',
  fr: 'Cette version de l’application n’est plus prise en charge. Mettez-la à jour.',
};

/** Absent in uploads, and in requests that don't come from the app. */
function appVersionOf(request: FastifyRequest): string | undefined {
  return request.headers['x-app-version']?.toString();
}

export function addAppVersion(api: Api, versions: AppVersions): void {
  const { minimum, latest, updateUrl = '', apkUrl = null, requirePlayInstall = false } = versions;
  const addresses = { minimum_version: minimum, update_url: updateUrl, apk_url: apkUrl };

  api.addHook('onRequest', async (request) => {
    const current = appVersionOf(request);
    const { servesEveryVersion, servesMovingCopies } = request.routeOptions.config;
    if (!current || servesEveryVersion || (requirePlayInstall && servesMovingCopies)) return;
    if (isForceUpdateRequired(current, minimum)) {
      throw new Refusal(426, updateRequired, { members: addresses });
    }
  });

  api.get('/app/version', { config: { servesEveryVersion: true } }, async (request) => {
    const current = appVersionOf(request) ?? latest;
    return {
      ...addresses,
      latest_version: latest,
      force_update: isForceUpdateRequired(current, minimum),
      update_available: isUpdateAvailable(current, latest),
      require_play_install: requirePlayInstall,
      // The app has texts of its own in the user's language.
      message: null,
      release_notes: null,
      enabled: true,
    };
  });
}
