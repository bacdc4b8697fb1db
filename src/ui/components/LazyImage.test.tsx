import { act, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { appStore } from '@/data/store/appStore';
import { renderInApp } from '@/testing/render';
import { LazyImage } from './LazyImage';

// Jest's browser never loads an image, so the test says how each one ends.
const images: HTMLImageElement[] = [];
beforeEach(() => {
  images.length = 0;
  const create = window.Image;
  jest.spyOn(window, 'Image').mockImplementation(() => {
    const image = new create();
    images.push(image);
    return image;
  });
});
afterEach(() => jest.restoreAllMocks());

const finish = (end: string) =>
  act(async () => {
    images.at(-1)!.dispatchEvent(new Event(end));
    // The image is decoded a task later.
    await new Promise((resolve) => setTimeout(resolve));
  });

const source = { uri: 'https://kestrova.example/photo.jpg' };
const isSpinning = () => screen.queryByRole('progressbar') !== null;

test.each([
  { end: 'load', fallback: <Text>JK</Text>, showsFallback: false },
  { end: 'error', fallback: <Text>JK</Text>, showsFallback: true },
  { end: 'error', fallback: undefined, showsFallback: false },
])('spins until the $end', async ({ end, fallback, showsFallback }) => {
  const heard: string[] = [];
  await renderInApp(
    <LazyImage
      source={source}
      fallback={fallback}
      onLoad={() => heard.push('load')}
      onError={() => heard.push('error')}
    />,
  );
  expect(isSpinning()).toBe(true);

  await finish(end);
  expect(heard).toEqual([end]);
  expect(isSpinning()).toBe(false);
  expect(screen.queryByText('JK') !== null).toBe(showsFallback);
});

test('what could not be loaded is tried again with another photo, and with a network', async () => {
  appStore.setState({ isOnline: false });
  const photo = (uri: string) => <LazyImage source={{ uri }} fallback={<Text>JK</Text>} />;
  const { rerender } = await renderInApp(photo('https://kestrova.example/old.jpg'));
  await finish('error');
  expect(screen.queryByText('JK')).not.toBeNull();

  await act(async () => appStore.setState({ isOnline: true }));
  expect(screen.queryByText('JK')).toBeNull();
  await finish('error');
  expect(screen.queryByText('JK')).not.toBeNull();

  rerender(photo('https://kestrova.example/new.jpg'));
  expect(screen.queryByText('JK')).toBeNull();
  await finish('load');
  expect(isSpinning()).toBe(false);
});
