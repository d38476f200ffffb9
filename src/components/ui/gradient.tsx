import { LinearGradient } from 'expo-linear-gradient';
import { withUniwind } from 'uniwind';

/** A linear gradient that takes classes; from top to bottom unless `start` and `end` say otherwise. */
export const Gradient = withUniwind(LinearGradient);
