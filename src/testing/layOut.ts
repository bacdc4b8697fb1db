/** Jest's web environment has no layout: each element is told at once that it is so wide. */
export function layOut(width: number): void {
  jest.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(width);
  window.ResizeObserver = class {
    constructor(private readonly onResize: ResizeObserverCallback) {}
    observe(target: Element) {
      this.onResize([{ target } as ResizeObserverEntry], this);
    }
    unobserve() {}
    disconnect() {}
  };
}
