import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { renderInApp } from '@/testing/render';
import { SearchBar } from './SearchBar';

test('a text can be typed and cleared; the field keeps the focus', async () => {
  const texts: string[] = [];
  function Search() {
    const [text, setText] = useState('');
    return (
      <SearchBar
        value={text}
        onChangeText={(changed) => {
          texts.push(changed);
          setText(changed);
        }}
        placeholder="Search teams…"
      />
    );
  }
  await renderInApp(<Search />);
  const field = screen.getByRole('textbox', { name: 'Search teams…' });
  expect(screen.queryByRole('button')).toBeNull();

  fireEvent.change(field, { target: { value: ' ' } });
  fireEvent.click(screen.getByRole('button', { name: 'Clear' }));
  expect(texts).toEqual([' ', '']);
  expect(screen.queryByRole('button')).toBeNull();
  expect(document.activeElement).toBe(field);
});
