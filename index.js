import './src/components/ui/kit-setup';
import './src/data/schema-setup';

import 'expo-router/entry';
