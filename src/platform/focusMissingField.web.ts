/*
 * Focuses the first visible field in page order that is marked required or invalid and is either
 * invalid or blank; spaces alone count as blank.
 */
import type { FocusMissingField } from './focusMissingField.types';

const candidates = ':is(input, textarea):is([aria-required=true], [aria-invalid=true])';

export const focusMissingField: FocusMissingField = () => {
  const form = document.activeElement?.closest('dialog') ?? document;
  [...form.querySelectorAll<HTMLInputElement>(candidates)]
    .filter((field) => field.checkVisibility?.({ visibilityProperty: true }) ?? true)
    .find((field) => field.ariaInvalid === 'true' || !field.value.trim())
    ?.focus();
};
