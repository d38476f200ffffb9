const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

const kitOnly = {
  group: ['heroui-native', 'heroui-native/*'],
  message: 'Only src/components/ui may use the component kit.',
};
const iconsByFile = {
  regex: '^phosphor-react-native$',
  message: 'Import each icon by its file: phosphor-react-native/src/icons/Heart.',
};

module.exports = defineConfig([
  { ignores: ['dist/', 'android/', '.cache/', '.expo/', 'src/uniwind-types.d.ts'] },
  expo,
  {
    files: ['**/*.{ts,tsx}'],
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'import/no-duplicates': ['error', { 'prefer-inline': true }],
      'no-restricted-imports': ['error', { patterns: [kitOnly, iconsByFile] }],
      'react-hooks/exhaustive-deps': 'error',
    },
  },
  {
    files: ['src/components/ui/**'],
    rules: { 'no-restricted-imports': ['error', { patterns: [iconsByFile] }] },
  },
]);
