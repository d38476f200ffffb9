import { z } from 'zod';

import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';

const GUIDES = ['qd-pick-style', 'qd-upload', 'qd-adjust', 'qd-print-side', 'qd-pick-color'];

type Onboarding = { profileReminderSeenAt: string | null; completedGuides: string[] };
type Seed = {
  /** By handles. */
  of?: Record<string, Partial<Onboarding>>;
  /** Whoever signs up from now on sees what newcomers see. */
  newcomers?: boolean;
};

const patchSchema = z.object({
  profileReminderSeenAt: z.iso.datetime().optional(),
  addCompletedGuides: z.array(z.string()).optional(),
});

/** Which guides and reminders somebody has seen, on whatever phone. */
export const onboarding: Feature<Seed> = ({ api, people }) => {
  const records = new Map<string, Onboarding>();
  function of(personId: string): Onboarding {
    const person = people.byId(personId);
    const record =
      records.get(personId) ??
      (person?.newcomer
        ? { profileReminderSeenAt: null, completedGuides: [] }
        : {
            profileReminderSeenAt: person?.createdAt.toISOString() ?? null,
            completedGuides: [...GUIDES],
          });
    records.set(personId, record);
    return record;
  }

  api.get('/user/onboarding', (call) => ok(of(signedIn(call).id)));
  api.patch('/user/onboarding', async (call) => {
    const record = of(signedIn(call).id);
    const { profileReminderSeenAt = null, addCompletedGuides = [] } = await readBody(
      call,
      patchSchema,
    );
    record.profileReminderSeenAt ??= profileReminderSeenAt;
    record.completedGuides = [...new Set([...record.completedGuides, ...addCompletedGuides])];
    return ok(record);
  });

  return {
    seed({ of: records = {}, newcomers }) {
      for (const [username, record] of Object.entries(records)) {
        Object.assign(of(people.named(username).id), record);
      }
      if (newcomers !== undefined) people.signUps.areNewcomers = newcomers;
    },
  };
};
