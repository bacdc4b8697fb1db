import { Platform } from 'react-native';

if (Platform.OS === 'web') {
  const rules = document.createElement('style');
  // Beside a long text an icon would be squeezed; on Android nothing shrinks unasked.
  // A glove that pulls the page down must not load it anew.
  rules.textContent = 'svg { flex-shrink: 0 } html, body { overscroll-behavior-y: none }';
  rules.textContent += `
    [role=button],[role=tab],[role=radio],[role=checkbox] { transition: opacity .12s, filter .12s }
    @media (hover: hover) { [role=button]:hover,[role=tab]:hover,[role=checkbox]:hover { filter: brightness(1.12) } }
    [role=button]:active,[role=tab]:active,[role=checkbox]:active { opacity: .7 }`;
  document.head.append(rules);
}

/** What a browser draws by itself, such as scroll bars, comes in a dark and a light form too. */
export function setBrowserAppearance(mode: 'dark' | 'light'): void {
  if (Platform.OS === 'web') document.documentElement.style.colorScheme = mode;
}
