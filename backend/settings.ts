import { z } from 'zod';
import { APP_VERSION } from '@/shared/config';
import type { ServerOptions } from './createServer';

const settings = z.object({
  HOST: z.string().default('127.0.0.1'),
  PORT: z.coerce.number().int().min(0).max(65535).default(3080),
  DATA_DIR: z.string().default('./data'),
  DATABASE_URL: z.string().optional(),
  SMTP_URL: z
    .url({
      protocol: /^smtps?$/,
      error: 'Write smtps://user:password@host, and in its parts # as %23, / as %2F and ? as %3F',
    })
    .optional(),
  MAIL_FROM: z.string().optional(),
  // Where people reach the server.
  PUBLIC_URL: z.url({ protocol: /^https?$/ }).optional(),
  // Any long random text. Several servers on one database need the same.
  SECRET_KEY: z.string().min(32).optional(),
  // SHA-256 of the certificates that the Android app is signed with, parted by commas; a shop shows them.
  ANDROID_FINGERPRINTS: z
    .string()
    .transform((text) =>
      text
        .toUpperCase()
        .split(/[\s,]+/)
        .filter(Boolean),
    )
    .pipe(z.array(z.string().regex(/^([0-9A-F]{2}:){31}[0-9A-F]{2}$/)))
    .optional(),
  CLIENT_DIR: z.string().default('./dist/web'),
  // Without it, all who come through a proxy count as one caller.
  TRUSTED_PROXIES: z.string().optional(),
  MINIMUM_APP_VERSION: z.string().default('1.0.0'),
  LATEST_APP_VERSION: z.string().default(APP_VERSION),
  UPDATE_URL: z.url().optional(),
  APK_URL: z.url().optional(),
  REQUIRE_PLAY_INSTALL: z.stringbool().default(false),
  // Raised when a policy changes: whoever agreed to an older one is asked again.
  TERMS_VERSION: z.string().max(20).optional(),
  HEALTH_POLICY_VERSION: z.string().max(20).optional(),
  CYCLE_POLICY_VERSION: z.string().max(20).optional(),
  MARKETING_POLICY_VERSION: z.string().max(20).optional(),
});

const mailsNeedAddress = {
  path: ['PUBLIC_URL'],
  message: 'Mailed links begin with it: name the address where people reach the server',
};

/** From the environment, where an empty value counts as none. */
export function readSettings(environment: Record<string, string | undefined>): ServerOptions {
  const given = Object.entries(environment).filter(([, value]) => value !== '');
  const result = settings
    .refine(({ SMTP_URL, PUBLIC_URL }) => !SMTP_URL || PUBLIC_URL, mailsNeedAddress)
    .safeParse(Object.fromEntries(given));
  if (!result.success) throw new Error(z.prettifyError(result.error));
  const { data } = result;
  return {
    host: data.HOST,
    port: data.PORT,
    dataDir: data.DATA_DIR,
    databaseUrl: data.DATABASE_URL,
    smtpUrl: data.SMTP_URL,
    mailFrom: data.MAIL_FROM,
    publicUrl: data.PUBLIC_URL?.replace(/\/+$/, ''),
    secretKey: data.SECRET_KEY,
    androidFingerprints: data.ANDROID_FINGERPRINTS,
    clientDir: data.CLIENT_DIR,
    trustedProxies: data.TRUSTED_PROXIES,
    appVersions: {
      minimum: data.MINIMUM_APP_VERSION,
      latest: data.LATEST_APP_VERSION,
      updateUrl: data.UPDATE_URL,
      apkUrl: data.APK_URL,
      requirePlayInstall: data.REQUIRE_PLAY_INSTALL,
    },
    policyVersions: {
      terms_privacy: data.TERMS_VERSION,
      health_data: data.HEALTH_POLICY_VERSION,
      cycle_data: data.CYCLE_POLICY_VERSION,
      marketing: data.MARKETING_POLICY_VERSION,
    },
  };
}
