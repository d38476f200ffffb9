import { config } from 'zod';

// The schema package would write and compile a function of its own for each schema that is used.
// Most schemas read a few answers, and never earn back the time that this takes a phone.
config({ jitless: true });
