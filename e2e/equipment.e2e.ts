import assert from 'node:assert/strict';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';

const openEquipment = async ({ page }: Device) => {
  await page.getByTestId('tab-athletes').click();
  await page.getByRole('tab', { name: 'Equipment' }).click();
};

/** One of each type, with a field of its template and one of the user's own. */
const items = [
  { type: 'Rifle', name: 'Race rifle', field: 'Sling length', value: '42' },
  { type: 'Suit', name: 'Race suit', field: 'Size', value: 'M' },
  { type: 'Skis', name: 'Cold skis', field: 'Flex', value: 'soft' },
  { type: 'Poles', name: 'Long poles', field: 'Basket type', value: 'snow' },
  { type: 'Boots', name: 'Skate boots', field: 'Size (EU)', value: '41' },
  { type: 'Other', name: 'Wax box', field: null, value: '' },
];

journey('an item of each type is the same on every device', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const ida = { id: 'ida', firstname: 'Ida', lastname: 'Malá' };
  await (await signIn(kestrova.server, user)).sync({ athletes: [ida] });
  const phone = await kestrova.openDevice();
  const { page } = phone;
  await phone.signIn(user);
  await openEquipment(phone);
  await phone.loseNetwork();
  for (const { type, name, field, value } of items) {
    await phone.press('Add Equipment');
    await page.getByLabel('Name', { exact: true }).fill(name);
    await page.getByRole('button', { name: type, exact: true }).click();
    if (field) await page.getByLabel(field, { exact: true }).fill(value);
    await phone.press('Add field');
    await page.getByLabel('Field name 1').fill('Bought from');
    await page.getByLabel('Value 1').fill(`Shop ${name}`);
    if (type === 'Rifle') {
      await page.getByLabel('Correction precision (mm/click)').fill('4,5,');
      await page.getByRole('tab', { name: 'Ida Malá' }).click();
      await phone.press('Save');
      const refusal = page.getByRole('dialog', { name: 'Error' });
      await refusal.getByText(/Enter the correction as a number/).waitFor();
      await refusal.getByRole('button').click();
      await page.getByLabel('Correction precision (mm/click)').fill('4,5');
    }
    await phone.press('Save');
    await phone.rowOf(name).waitFor();
  }
  await phone.see('6 items', '1 out', '5 in the cabinet');
  await phone.findNetwork();
  await phone.send();

  const tablet = await kestrova.openDevice({ viewport: { width: 1024, height: 768 } });
  await tablet.signIn(user);
  await openEquipment(tablet);
  for (const { type, name, field, value } of items) {
    await tablet.rowOf(name).click();
    await tablet.see(`Shop ${name}`);
    await tablet.press('Edit');
    const form = tablet.page;
    const choice = form.getByRole('button', { name: type, exact: true, pressed: true });
    await choice.waitFor();
    if (field) assert.equal(await form.getByLabel(field, { exact: true }).inputValue(), value);
    assert.equal(await form.getByLabel('Field name 1').inputValue(), 'Bought from');
    assert.equal(await form.getByLabel('Value 1').inputValue(), `Shop ${name}`);
    if (type === 'Rifle') {
      const click = form.getByLabel('Correction precision (mm/click)');
      assert.equal(await click.inputValue(), '4.5');
    }
    await tablet.press('Go Back');
    await choice.waitFor({ state: 'detached' });
    await tablet.press('Go Back');
    await tablet.seeNoMore(`Shop ${name}`);
  }

  // The filters find what the items were given.
  await tablet.page.getByRole('button', { name: 'Skis', exact: true }).click();
  await tablet.rowOf('Race rifle').waitFor({ state: 'detached' });
  await tablet.press('6 items');
  await tablet.page.getByPlaceholder('Search equipment').fill('shop wax');
  await tablet.rowOf('Race rifle').waitFor({ state: 'detached' });
  await tablet.rowOf('Wax box').waitFor();
});

journey(
  'an item says what may be done with it, and leaves its owner when removed',
  async (kestrova) => {
    const { server } = kestrova;
    const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
    const owner = await signIn(server, jana);
    await owner.sync({
      equipment: [
        { id: 'rifle', type: 'rifle', name: 'Race rifle' },
        { id: 'skis', type: 'skis', name: 'Cold skis' },
      ],
    });
    await shareItem(server, 'equipment', 'rifle', petr, 'edit');
    await shareItem(server, 'equipment', 'skis', petr, 'view');
    const phone = await kestrova.openDevice();
    await phone.signIn(petr);
    await openEquipment(phone);
    const offered = async (item: string) => {
      const actions = await phone.hold(item);
      const names = await actions.getByRole('button').allInnerTexts();
      await actions.getByRole('button', { name: 'Cancel' }).click();
      await actions.waitFor({ state: 'detached' });
      return names;
    };
    assert.deepEqual(await offered('Race rifle'), ['Edit', 'Remove', 'Cancel']);
    assert.deepEqual(await offered('Cold skis'), ['Remove', 'Cancel']);
    await phone.rowOf('Race rifle').click();
    await phone.page.getByRole('button', { name: 'Edit', exact: true }).click();
    await phone.press('Retire equipment');
    const question = phone.page.getByRole('dialog', { name: 'Retire equipment' });
    await question.getByRole('button', { name: 'Retire equipment' }).click();
    await phone.see('Return to service');
    await phone.press('Go Back');
    await phone.seeNoMore('Return to service');
    await phone.see('Retired');
    await phone.press('Go Back');
    await phone.rowOf('Race rifle').waitFor();
    await phone.send();

    await openEquipment(phone);
    const actions = await phone.hold('Race rifle');
    await actions.getByRole('button', { name: 'Remove' }).click();
    const removal = phone.page.getByRole('dialog', { name: 'Remove Shared Equipment' });
    await removal.getByText(/The owner will still have access/).waitFor();
    await removal.getByRole('button', { name: 'Remove' }).click();
    await phone.rowOf('Race rifle').waitFor({ state: 'detached' });
    await phone.send();
    const { body } = await owner.call('GET /equipment/rifle');
    assert.ok(body.data.retired_at);
  },
);

journey("new equipment is added from an athlete's page, for that athlete", async (kestrova) => {
  const phone = await kestrova.openDevice();
  await phone.signIn(await kestrova.createUser('Jana'));
  await phone.addAthlete('Ida', 'Malá');
  await phone.openAthlete('Ida Malá');
  for (const [index, name] of ['Race rifle', 'Cold skis'].entries()) {
    await phone.press('Assign Equipment');
    await phone.pressInDialog('Add Equipment');
    await phone.page.getByLabel('Name', { exact: true }).fill(name);
    await phone.press('Save');
    await phone.page.getByRole('button', { name: `Equipment, ${index + 1}` }).waitFor();
  }
});
