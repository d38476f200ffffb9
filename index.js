import './src/components/ui/kit-setup';

import 'expo-router/entry';
