import type { FastifyInstance } from 'fastify';
import app from '../app.json';

/** Vouches for the Android app, which then opens the links that are mailed for it. */
export function addAppLinks(server: FastifyInstance, fingerprints: readonly string[]): void {
  server.get('/.well-known/assetlinks.json', () => [
    {
      relation: ['delegate_permission/common.handle_all_urls'],
      target: {
        namespace: 'android_app',
        package_name: app.expo.android.package,
        sha256_cert_fingerprints: fingerprints,
      },
    },
  ]);
}
