import type {
  FastifyBaseLogger,
  FastifyInstance,
  FastifyTypeProvider,
  RawReplyDefaultExpression,
  RawRequestDefaultExpression,
  RawServerDefault,
} from 'fastify';
import type { z } from 'zod';
import { Refusal, type Texts } from './refusal';

interface ZodTypes extends FastifyTypeProvider {
  validator: this['schema'] extends z.ZodType ? z.output<this['schema']> : unknown;
}

/** Where routes are added: `schema` takes zod schemas, and the handler gets what they parsed. */
export type Api = FastifyInstance<
  RawServerDefault,
  RawRequestDefaultExpression,
  RawReplyDefaultExpression,
  FastifyBaseLogger,
  ZodTypes
>;

export const invalidInput: Texts = {
  en: 'Please check your input.',
  cs: 'Zkontrolujte prosím zadané údaje.',
  de: 'Bitte prüfen Sie Ihre Eingaben.',
  pl: 'Sprawdź wprowadzone dane.',
  fr: 'Vérifiez votre saisie.',
};

export const missing: Texts = {
  en: 'This is required.',
  cs: 'Tento údaj je povinný.',
  de: 'Diese Angabe ist erforderlich.',
  pl: 'To pole jest wymagane.',
  fr: 'Ce champ est obligatoire.',
};

const wrongEmail: Texts = {
  en: 'Please enter a valid e-mail address.',
  cs: 'Zadejte prosím platnou e-mailovou adresu.',
  de: 'Bitte geben Sie eine gültige E-Mail-Adresse ein.',
  pl: 'Podaj prawidłowy adres e-mail.',
  fr: 'Saisissez une adresse e-mail valide.',
};

export const wrongValue: Texts = {
  en: 'This value is not valid.',
  cs: 'Tato hodnota není platná.',
  de: 'Dieser Wert ist ungültig.',
  pl: 'Ta wartość jest nieprawidłowa.',
  fr: 'Cette valeur n’est pas valide.',
};

export const tooManyKept: Texts = {
  en: 'There are too many of these already.',
  cs: 'Těch už je příliš mnoho.',
  de: 'Davon gibt es schon zu viele.',
  pl: 'Jest ich już zbyt wiele.',
  fr: 'Il y en a déjà trop.',
};

const tooShort = (length: number | bigint): Texts => ({
  en: `Minimum length: ${length} characters.`,
  cs: `Minimální počet znaků: ${length}.`,
  de: `Mindestlänge: ${length} Zeichen.`,
  pl: `Minimalna liczba znaków: ${length}.`,
  fr: `Nombre minimal de caractères : ${length}.`,
});

export const tooLong = (length: number | bigint): Texts => ({
  en: `Maximum length: ${length} characters.`,
  cs: `Maximální počet znaků: ${length}.`,
  de: `Höchstlänge: ${length} Zeichen.`,
  pl: `Maksymalna liczba znaków: ${length}.`,
  fr: `Nombre maximal de caractères : ${length}.`,
});

/** For a rule of one's own: `schema.refine(isRight, otherwise(texts))`. */
export const otherwise = (texts: Texts) => ({ params: { texts } });

export function describeIssue(issue: z.core.$ZodIssue): Texts {
  if (issue.code === 'custom' && issue.params) return issue.params.texts;
  if (issue.input === undefined || issue.input === null || issue.input === '') return missing;
  if (issue.code === 'too_small' && issue.origin === 'string') return tooShort(issue.minimum);
  if (issue.code === 'too_big' && issue.origin === 'string') return tooLong(issue.maximum);
  if (issue.code === 'invalid_format' && issue.format === 'email') return wrongEmail;
  return wrongValue;
}

/** Fastify calls it for the `schema` of each route. */
export function checkWithZod({ schema, httpPart }: { schema: z.ZodType; httpPart?: string }) {
  return (data: unknown) => {
    // A request without a body counts as an empty object, so that the missing fields are named.
    const result = schema.safeParse(data ?? {}, { reportInput: true });
    if (result.success) return { value: result.data };
    const errors: Record<string, Texts[]> = {};
    for (const issue of result.error.issues) {
      const field = issue.path.join('.') || httpPart || 'body';
      errors[field] = [...(errors[field] ?? []), describeIssue(issue)];
    }
    return { error: new Refusal(422, invalidInput, { errors }) };
  };
}
