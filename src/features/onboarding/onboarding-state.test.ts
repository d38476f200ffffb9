import { storage } from '@/lib/storage';

import {
  mergeOnboardingCache,
  readOnboardingCache,
  reconcileServerState,
} from './onboarding-state';

const USER = 'linxi';
const keep = (text: string) => storage.set(`onboarding.${USER}`, text);
beforeEach(() => storage.remove(`onboarding.${USER}`));

test('nothing that this phone knows is lost or moved by what comes later', () => {
  mergeOnboardingCache(USER, { addCompletedGuides: ['b'] });
  mergeOnboardingCache(USER, { addCompletedGuides: ['b', 'a'] });
  reconcileServerState(USER, { profileReminderSeenAt: 'first', completedGuides: ['c', 'a'] });
  mergeOnboardingCache(USER, { profileReminderSeenAt: 'second' });
  expect(readOnboardingCache(USER)).toEqual({
    profileReminderSeenAt: 'first',
    completedGuides: ['b', 'a', 'c'],
  });
  expect(readOnboardingCache('akin')).toBeNull();
});

test('a full phone forgets no guide until the app ends', () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  const set = jest.spyOn(storage, 'set').mockImplementation(() => {
    throw new Error('No space left');
  });
  mergeOnboardingCache('full', { addCompletedGuides: ['a'] });
  const { completedGuides } = mergeOnboardingCache('full', { addCompletedGuides: ['b'] });
  expect(completedGuides).toEqual(['a', 'b']);
  set.mockRestore();
});

test.each([['{'], ['null'], ['{"completedGuides":"all"}'], ['7']])(
  'the unreadable entry %s is thrown away',
  (text) => {
    keep(text);
    expect(readOnboardingCache(USER)).toBeNull();
    expect(storage.contains(`onboarding.${USER}`)).toBe(false);
  },
);

test('an empty record is one, too', () => {
  keep('{}');
  expect(readOnboardingCache(USER)).toEqual({ profileReminderSeenAt: null, completedGuides: [] });
});
