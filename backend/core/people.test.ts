import { createPeople } from './people';

test('an old handle leads to its person, also after two changes, and back again', () => {
  const people = createPeople({ user: [], account: [], session: [], verification: [] });
  const moss = people.add({ username: 'moss' });
  people.rename(moss, 'Fern');
  people.rename(moss, 'ivy');
  expect(['moss', 'FERN', 'ivy'].map(people.byUsername)).toEqual([moss, moss, moss]);
  people.rename(moss, 'moss');
  expect(people.byUsername('ivy')?.displayUsername).toBe('moss');
});
