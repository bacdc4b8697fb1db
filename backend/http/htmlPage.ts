import type { Language } from '@/i18n/languages';
import { darkColors, lightColors, type Palette } from '@/ui/theme/tokens';

const variables = ({ text, textSecondary, textAccent, background, surface }: Palette) =>
  `--text: ${text}; --quiet: ${textSecondary}; --link: ${textAccent}; --page: ${background}; --card: ${surface};`;

const style = `
  :root { color-scheme: light dark; ${variables(lightColors)} }
  @media (prefers-color-scheme: dark) { :root { ${variables(darkColors)} } }
  body { margin: 0 auto; max-width: 44rem; padding: 1.5rem 1rem; font: 1rem/1.5 system-ui, sans-serif;
    color: var(--text); background: var(--page); }
  article { margin: 1rem 0; padding: 1rem; border-radius: 1rem; background: var(--card); }
  h1 { font-size: 1.5rem; line-height: 1.25; } h2 { margin: 0; font-size: 1.1rem; }
  a { color: var(--link); } small, header p { color: var(--quiet); }
  p { white-space: pre-wrap; overflow-wrap: anywhere; }
  button { width: 100%; min-height: 3.5rem; padding: 0.75rem 1rem; border: 0; border-radius: 0.5rem;
    font: inherit; font-weight: 600; color: ${lightColors.textDark}; background: ${lightColors.primary};
    cursor: pointer; }
  form { margin: 1rem 0; } button.other { color: var(--text); background: var(--card); }
`;

export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}

/** A page of the server's own; `content` is HTML. */
export function htmlPage(language: Language, title: string, content: string): string {
  return `<!doctype html>
    <html lang="${language}">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width">
      <title>${title} · Kestrova</title>
      <style>${style}</style>
      ${content}
    </html>`;
}
