import './keyboard.web';

test('arrows that scroll the page don’t bring it back to what has the focus', () => {
  document.body.innerHTML =
    '<div role="tablist"><i role="tab" tabindex="0"></i><i role="tab" tabindex="0"></i></div>';
  const [first, second] = document.querySelectorAll<HTMLElement>('[role=tab]');
  const shown: Element[] = [];
  Element.prototype.scrollIntoView = function show() {
    shown.push(this);
  };
  const press = (key: string) => {
    for (const type of ['keydown', 'keyup']) {
      document.activeElement!.dispatchEvent(new KeyboardEvent(type, { key, bubbles: true }));
    }
  };
  first!.focus();
  press('ArrowDown');
  expect(shown).toEqual([]);
  press('ArrowRight');
  expect(shown).toEqual([second]);
});
