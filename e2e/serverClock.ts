const RealDate = Date;

/** Until the journey ends it is that late for the server, which believes a device's day only when it is near its own. */
export function setServerClock(time: Date): void {
  const ahead = time.getTime() - RealDate.now();
  globalThis.Date = new Proxy(RealDate, {
    construct: (target, args) =>
      Reflect.construct(target, args.length > 0 ? args : [target.now() + ahead]),
    get: (target, name) =>
      name === 'now' ? () => target.now() + ahead : Reflect.get(target, name),
  });
}

export function resetServerClock(): void {
  globalThis.Date = RealDate;
}
