import { signIn } from '../backend/testing/signIn';
import type { Kestrova } from './journey';

/** Ida, who is an athlete, with a device of the API's. */
export async function createOwnAthlete(kestrova: Kestrova) {
  const ida = await kestrova.createUser('Ida');
  const phone = await signIn(kestrova.server, ida);
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await phone.call('PUT /athletes/ida/set-my-athlete', {});
  const rowsOf = async (list: string) => {
    phone.forget();
    const { changes } = await phone.sync();
    return (changes[list] ?? []).filter(({ deleted_at }) => !deleted_at);
  };
  return { ida, phone, rowsOf };
}
