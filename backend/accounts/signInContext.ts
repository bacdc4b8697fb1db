import type { PolicyVersions } from '../consents/consents';
import type { Database } from '../database/openDatabase';
import type { SendMail } from '../mail/sendMail';
import type { SecretKey } from './secretKey';

/** What the routes around signing in work with. */
export interface SignInContext {
  database: Database;
  policies: PolicyVersions;
  sendMail: SendMail;
  /** As mails name it; without a mail server there is none. */
  mailSender?: string;
  /** Where mailed links begin: what a request says of its address may be a stranger's. */
  publicUrl: () => string;
  secretKey: SecretKey;
}
