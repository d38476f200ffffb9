import './src/components/ui/kit-setup';
import './src/data/schema-setup';
import { openFiles } from './src/platform/files';

// Screens ask for files without waiting, so the list of them comes before the first screen.
openFiles().then(() => require('expo-router/entry'));
