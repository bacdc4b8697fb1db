import { useEffect, useRef } from 'react';
import type { UseScreenFocus } from './screenFocus.types';

/**
 * The browser drops the focus when it hides what has it. A new screen gets it on its heading, one that was
 * covered where it was: on what opened the screen above.
 */
export const useScreenFocus: UseScreenFocus = (isInFront, step) => {
  const screen = useRef<HTMLElement>(null);
  const latest = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new step takes away what had the focus
  useEffect(() => {
    const element = screen.current;
    if (!isInFront || !element) return;
    const remember = ({ target }: FocusEvent) => {
      latest.current = target as HTMLElement;
    };
    element.addEventListener('focusin', remember);
    const stopGiving = giveFocus(element, latest.current);
    return () => {
      element.removeEventListener('focusin', remember);
      stopGiving();
    };
  }, [isInFront, step]);
  return screen as object as ReturnType<UseScreenFocus>;
};

/** A screen may still be loading, or a dialog be about to close: it waits for the heading and for the focus. */
function giveFocus(screen: HTMLElement, latest: HTMLElement | null): () => void {
  const observer = new MutationObserver(give);
  observer.observe(document.body, { childList: true, subtree: true });
  give();
  return () => observer.disconnect();

  function give() {
    const { activeElement } = document;
    const dialog = activeElement?.closest('dialog');
    if (dialog && !dialog.contains(screen)) return;
    if (activeElement === document.body || !isVisible(activeElement)) {
      const target = (latest && findAgain(screen, latest)) ?? findHeading(screen);
      target?.focus({ preventScroll: true });
      // Nothing behind an open dialog can take it.
      if (!target || document.activeElement !== target) return;
    }
    observer.disconnect();
  }
}

/** A list may have built it anew meanwhile. */
function findAgain(screen: HTMLElement, element: HTMLElement): HTMLElement | undefined {
  if (isVisible(element)) return element;
  const name = nameOf(element);
  return [...screen.querySelectorAll<HTMLElement>(element.tagName)].find(
    (other) => nameOf(other) === name && isVisible(other),
  );
}

const nameOf = (element: HTMLElement) => element.getAttribute('aria-label') ?? element.textContent;

function findHeading(screen: HTMLElement): HTMLElement | undefined {
  const heading = [...screen.querySelectorAll<HTMLElement>('[role=heading]')].find(isVisible);
  if (heading) {
    heading.tabIndex = -1;
    // It can't be pressed.
    heading.style.outline = 'none';
  }
  return heading;
}

/** Older browsers can't tell, and take the focus only for what is. */
const isVisible = (element: Element | null): boolean =>
  element?.isConnected === true &&
  (element.checkVisibility?.({ visibilityProperty: true }) ?? true);
