/** Each inserted value becomes one segment of the path, whatever characters it holds. */
export function path(texts: TemplateStringsArray, ...segments: (string | number)[]): string {
  return String.raw({ raw: texts }, ...segments.map(encodeURIComponent));
}
