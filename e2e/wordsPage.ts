import { contrast } from '@/ui/theme/tokens';

type Color = [red: number, green: number, blue: number, alpha: number];

function colorOf(css: string): Color {
  const [red = 0, green = 0, blue = 0, alpha = 1] = (css.match(/[\d.]+/g) ?? []).map(Number);
  return [red, green, blue, alpha];
}

function lay([red, green, blue, alpha]: Color, below: Color): Color {
  const mix = (channel: number, other: number) => channel * alpha + other * (1 - alpha);
  return [mix(red, below[0]), mix(green, below[1]), mix(blue, below[2]), 1];
}

const hex = (color: Color) =>
  `#${color
    .slice(0, 3)
    .map((channel) => Math.round(channel).toString(16).padStart(2, '0'))
    .join('')}`;

function groundOf(element: Element): Color {
  const own = colorOf(getComputedStyle(element).backgroundColor);
  if (own[3] === 1) return own;
  return lay(own, element.parentElement ? groundOf(element.parentElement) : [255, 255, 255, 1]);
}

/** Neither covered by another screen nor scrolled away. */
function isSeen(element: Element): boolean {
  const { left, top, width, height } = element.getBoundingClientRect();
  const front = document.elementFromPoint(left + width / 2, top + height / 2);
  return !!front && (element.contains(front) || front.contains(element));
}

/** What can't be read on the screen: its contrast is below 4.5, or 3 for large words. */
function paleWords(): string[] {
  const pale: string[] = [];
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const element = texts.currentNode.parentElement!;
    const text = texts.currentNode.nodeValue!;
    if (!/[\p{L}\p{N}]/u.test(text) || !isSeen(element)) continue;
    if (element.closest('svg, [aria-disabled=true]')) continue;
    const { color, fontSize, fontWeight } = getComputedStyle(element);
    const ground = groundOf(element);
    const found = contrast(hex(lay(colorOf(color), ground)), hex(ground));
    const size = Number.parseFloat(fontSize);
    const isLarge = size >= 24 || (size >= 18.6 && Number(fontWeight) >= 700);
    if (found < (isLarge ? 3 : 4.5)) pale.push(`${text}: ${found.toFixed(2)}`);
  }
  return pale;
}

Object.assign(globalThis, { paleWords });
