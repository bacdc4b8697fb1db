import nodemailer from 'nodemailer';
import { logger } from '@/shared/logger';
import { Refusal, type Texts } from '../http/refusal';

export interface Mail {
  to: string;
  subject: string;
  text: string;
}

/** Send after the transaction that it tells of: a refusal can't take a mail back. */
export type SendMail = (mail: Mail) => Promise<void>;

const notSent: Texts = {
  en: 'The e-mail could not be sent. Please try again later.',
  cs: 'E-mail se nepodařilo odeslat. Zkuste to prosím později.',
  de: 'Die E-Mail konnte nicht gesendet werden. Bitte versuchen Sie es später noch einmal.',
  pl: 'Nie udało się wysłać e-maila. Spróbuj ponownie później.',
  fr: 'L’e-mail n’a pas pu être envoyé. Réessayez plus tard.',
};

export function senderOf(smtpUrl: string, mailFrom?: string): string {
  return mailFrom ?? `Kestrova <no-reply@${new URL(smtpUrl).hostname}>`;
}

export function smtpSender(smtpUrl: string, from: string): SendMail {
  // Milliseconds; the app waits 30 seconds for its answer.
  const timeouts = { connectionTimeout: 8000, greetingTimeout: 8000, socketTimeout: 12_000 };
  const transport = nodemailer.createTransport({ url: smtpUrl, ...timeouts }, { from });
  return async (mail) => {
    try {
      await transport.sendMail(mail);
    } catch (error) {
      logger.error('[Mail] Not sent:', error);
      throw new Refusal(503, notSent);
    }
  };
}

/** For a server that others reach and that knows no mail server. */
export const refuseMails: SendMail = async () => {
  logger.error('[Mail] Not sent: there is no SMTP_URL');
  throw new Refusal(503, notSent);
};

/** For news that nobody waits for. */
export function sendUnnoticed(sendMail: SendMail, mail: Mail): void {
  sendMail(mail).catch((failure) => logger.error('[Mail] No news sent:', failure));
}
