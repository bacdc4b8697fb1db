import { useEffect, useRef } from 'react';
import type { UseScreenFocus } from './screenFocus.types';

const fields = 'input, textarea, select';
const focusable = 'button:not([tabindex="-1"]), [tabindex="0"]';

/**
 * The browser drops the focus when it hides what has it. A new screen gets it on its heading, one that was
 * covered where it was: on what opened the screen above. And when a row is deleted, the next one gets it.
 */
export const useScreenFocus: UseScreenFocus = (isInFront, step) => {
  const screen = useRef<HTMLElement>(null);
  const latest = useRef<HTMLElement>(null);
  const shown = useRef<{ step?: string; headings: (string | null)[] }>({ step, headings: [] });
  useEffect(() => {
    const element = screen.current;
    if (!isInFront || !element) return;
    const isNextStep = shown.current.step !== step;
    const known = isNextStep ? shown.current.headings : [];
    shown.current = { step, headings: headingsIn(element).map(nameOf) };
    if (isNextStep) {
      // The button that led here may still be there, and nobody would hear of the step.
      const { activeElement } = document;
      if (element.contains(activeElement) && !activeElement!.matches(fields)) {
        (activeElement as HTMLElement).blur();
      }
      latest.current = null;
    }
    /** Of a step its own one, below the form's. */
    const findHeading = () => {
      const headings = headingsIn(element);
      const heading = headings.find((other) => !known.includes(nameOf(other))) ?? headings[0];
      if (!heading) return;
      heading.tabIndex = -1;
      // It can't be pressed.
      heading.style.outline = 'none';
      return heading;
    };

    let stopGiving = giveFocus(element, () => findAgain(element, latest.current) ?? findHeading());
    let timer: ReturnType<typeof setTimeout>;
    const remember = ({ target }: FocusEvent) => {
      latest.current = target as HTMLElement;
    };
    const leave = ({ target, relatedTarget }: FocusEvent) => {
      if (element.contains(relatedTarget as Node | null)) return;
      const left = target as HTMLElement;
      // Once it has gone, nobody knows where it was.
      const neighbours = neighboursOf(element, left);
      clearTimeout(timer);
      timer = setTimeout(() => {
        // The user pressed beside it.
        if (document.activeElement === document.body && canHaveFocus(left)) return;
        stopGiving();
        stopGiving = giveFocus(
          element,
          () => findAgain(element, left) ?? neighbours.find(canHaveFocus) ?? findHeading(),
        );
      });
    };
    element.addEventListener('focusin', remember);
    element.addEventListener('focusout', leave);
    return () => {
      element.removeEventListener('focusin', remember);
      element.removeEventListener('focusout', leave);
      clearTimeout(timer);
      stopGiving();
    };
  }, [isInFront, step]);
  return screen as object as ReturnType<UseScreenFocus>;
};

/** A screen may still be loading, or a dialog be about to close: it waits for its target and for the focus. */
function giveFocus(screen: HTMLElement, findTarget: () => HTMLElement | undefined): () => void {
  const observer = new MutationObserver(give);
  // A button that was pressed may be busy.
  const attributeFilter = ['disabled'];
  observer.observe(document.body, { childList: true, subtree: true, attributeFilter });
  give();
  return () => observer.disconnect();

  function give() {
    const { activeElement } = document;
    const dialog = activeElement?.closest('dialog');
    if (dialog && !dialog.contains(screen)) return;
    if (activeElement === document.body || !isVisible(activeElement)) {
      const target = findTarget();
      target?.focus({ preventScroll: true });
      // Nothing behind an open dialog can take it.
      if (!target || document.activeElement !== target) return;
    }
    observer.disconnect();
  }
}

const headingsIn = (screen: HTMLElement) =>
  [...screen.querySelectorAll<HTMLElement>('[role=heading]')].filter(isVisible);

/** A list may have built it anew meanwhile. */
function findAgain(screen: HTMLElement, element: HTMLElement | null): HTMLElement | undefined {
  if (!element || isVisible(element)) return element ?? undefined;
  const name = nameOf(element);
  const alike = [...screen.querySelectorAll<HTMLElement>(element.tagName)].filter(
    (other) => nameOf(other) === name && isVisible(other),
  );
  // Each row may have one of that name.
  return alike.length === 1 ? alike[0] : undefined;
}

const nameOf = (element: HTMLElement) => element.getAttribute('aria-label') ?? element.textContent;

/** What can be pressed after the element, then what stands before it, each from the nearest on. */
function neighboursOf(screen: HTMLElement, element: HTMLElement): HTMLElement[] {
  const all = [...screen.querySelectorAll<HTMLElement>(focusable)];
  const index = all.indexOf(element);
  return [...all.slice(index + 1), ...all.slice(0, Math.max(index, 0)).reverse()];
}

const canHaveFocus = (element: HTMLElement) =>
  isVisible(element) && !(element as HTMLButtonElement).disabled;

/** Older browsers can't tell, and take the focus only for what is. */
const isVisible = (element: Element | null): boolean =>
  element?.isConnected === true &&
  (element.checkVisibility?.({ visibilityProperty: true }) ?? true);
