const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

const leavesNoneOut = require('./scripts/compiler-rule');

const kitOnly = {
  group: ['heroui-native', 'heroui-native/*'],
  message: 'Only src/components/ui may use the component kit.',
};
const iconsByFile = {
  regex: '^phosphor-react-native$',
  message: 'Import each icon by its file: phosphor-react-native/src/icons/Heart.',
};

const unguarded = {
  name: '@tanstack/react-query',
  importNames: ['useMutation'],
  message: 'Take useWrite, which knows what to do when answers are lost or a session ends.',
};

// React Compiler does not see that these change, and would show what they said first.
const unseen = [
  {
    selector: 'MemberExpression[property.name="formState"], Property[key.name="formState"]',
    message: 'Take useFormState, or the form shows an old state.',
  },
  {
    selector:
      'JSXExpressionContainer > CallExpression[callee.name=/^format(Count|Date|TimeAgo|GalleryRelativeTime)$/]',
    message: 'Take useInLanguage, or the text stays in the last language.',
  },
];

// What browsers and Node can do, and the phone's engine cannot.
const missingOnPhones = {
  selector:
    'MemberExpression[property.name=/^(toSorted|groupBy|fromAsync|getOrInsert|toBase64|toHex|transfer|throwIfAborted|getSetCookie)$/]',
  message: 'Phones do not have this function, and would close the app.',
};

// Android removes views that only lay out, and what they say to a screen reader with them.
const unheard = {
  selector:
    'JSXOpeningElement[name.name="View"]:not(:has(> JSXAttribute[name.name="collapsable"])) > JSXAttribute[name.name=/^(aria-live|accessibilityLiveRegion)$/]',
  message: 'Take LiveRegion, or Android announces nothing.',
};

// One that only holds off touches now and then is there only then, and its children move each time.
const unsteady = {
  selector:
    'JSXOpeningElement[name.name="View"]:not(:has(> JSXAttribute[name.name="collapsable"])) > JSXAttribute[name.name="pointerEvents"] ConditionalExpression',
  message: 'Add collapsable={false}, or the change can close the app on Android.',
};

// These read alike in all languages.
const alike = 'Parvelo|PARVELO|MBTI|SBTI|ID|x|cm|km|px|MB';
const wording = '/(^alt|text|description|hint|label|message|placeholder|title)$/i';
const message = 'CallExpression[callee.name=/^(showToast|showError|showAlert|confirm)$/]';
const readByPeople = `:matches(${[
  'JSXElement',
  'JSXFragment',
  `JSXAttribute[name.name=${wording}]`,
  message,
  `${message} > ObjectExpression > Property[key.name=${wording}]`,
]})`;
const choice = ':matches(JSXExpressionContainer, ConditionalExpression, LogicalExpression)';
const inOneLanguage = {
  selector: [
    'JSXText',
    ...[0, 1, 2, 3].map((depth) => `${readByPeople}${` > ${choice}`.repeat(depth)} > Literal`),
  ]
    .map((place) => `${place}[value=/^(?!\\P{L}*(${alike})\\P{L}*$).*\\p{L}/su]`)
    .join(),
  message: 'Take a text of the catalogues, or it stays in one language.',
};

const inSources = [...unseen, missingOnPhones, unheard, unsteady];

module.exports = defineConfig([
  { ignores: ['dist/', 'android/', '.cache/', '.expo/', 'src/uniwind-types.d.ts'] },
  expo,
  {
    files: ['**/*.{ts,tsx}'],
    settings: { 'import/internal-regex': '^@/' },
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'import/no-duplicates': ['error', { 'prefer-inline': true }],
      // From far to near: packages, the app, the folder.
      'import/order': [
        'error',
        { groups: [['builtin', 'external'], 'internal', ['parent', 'sibling', 'index']] },
      ],
      'no-restricted-imports': ['error', { patterns: [kitOnly, iconsByFile] }],
      'no-restricted-syntax': ['error', ...unseen],
      'react-hooks/exhaustive-deps': 'error',
    },
  },
  {
    files: ['src/**'],
    rules: { 'no-restricted-syntax': ['error', ...inSources] },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.*'],
    plugins: { compiler: { rules: { 'leaves-none-out': leavesNoneOut } } },
    rules: { 'compiler/leaves-none-out': 'error' },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.*', 'src/features/ui-catalog/**', '**/*-debug-screen.tsx'],
    rules: { 'no-restricted-syntax': ['error', ...inSources, inOneLanguage] },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.*', 'src/data/**'],
    rules: {
      'no-restricted-imports': ['error', { patterns: [kitOnly, iconsByFile], paths: [unguarded] }],
    },
  },
  {
    files: ['src/components/ui/**'],
    rules: { 'no-restricted-imports': ['error', { patterns: [iconsByFile] }] },
  },
]);
