import { Platform } from 'react-native';

/** That of all texts. */
export const browserFont =
  '-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif';

if (Platform.OS === 'web') {
  const rules = document.createElement('style');
  const buttons =
    ':is([role=button], [role=tab], [role=radio], [role=checkbox], [role=switch], [role=link])';
  const live = `${buttons}:not([aria-disabled=true])`;
  rules.textContent = `
    /* Beside a long text an icon would be squeezed; on Android nothing shrinks unasked. */
    svg { flex-shrink: 0 }
    svg text { font-family: ${browserFont} }
    /* A glove that pulls the page down must not load it anew. */
    html, body { overscroll-behavior-y: none }
    /* A long German word beside the buttons of a phone. */
    [role=heading], [role=tab] { hyphens: auto }
    /* A text that is longer than its field ends in dots, not within a letter. */
    input { text-overflow: ellipsis }
    /* Every press shows at once, and fades when the finger leaves. */
    ${live} { transition: opacity .15s }
    ${live}:active { opacity: .7; transition: none }
    /* Forms slide in over the whole screen; the library heeds the wish by itself. */
    @media (prefers-reduced-motion: reduce) { dialog > div { animation-duration: 1ms !important } }
    @media (hover: hover) { ${live}:hover { filter: brightness(var(--hover)) } }`;
  document.head.append(rules);
}

/** What a browser draws by itself, such as scroll bars, comes in a dark and a light form too. */
export function setBrowserAppearance(mode: 'dark' | 'light'): void {
  if (Platform.OS !== 'web') return;
  const { style } = document.documentElement;
  style.colorScheme = mode;
  // What is below the mouse stands out from the ground.
  style.setProperty('--hover', mode === 'dark' ? '1.15' : '0.95');
}
