import qrcode from 'qrcode-generator';

/** In modules. Scanners look for it around the code. */
const MARGIN = 4;

/** The path of an SVG with a square for every dark module; `edge` counts the margins, too. */
export function drawQrCode(text: string) {
  const code = qrcode(0, 'M');
  code.addData(text);
  code.make();
  const modules = code.getModuleCount();
  const edge = modules + 2 * MARGIN;
  let shape = '';
  for (let y = 0; y < modules; y += 1) {
    for (let x = 0; x < modules; x += 1) if (code.isDark(y, x)) shape += `M${x} ${y}h1v1h-1z`;
  }
  return { modules, edge, viewBox: `${-MARGIN} ${-MARGIN} ${edge} ${edge}`, shape };
}
