/*
 * Sets the lint rules in blocks: each block whose pattern matches a file applies to it, and where
 * two set the same rule the later one wins. TypeScript files get the recommended sets with the
 * project's own rules on top. The processor hands the templates written inside components on as
 * HTML files, so the last block checks them like templates in files of their own.
 */
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/**
 * An entry with nothing but ignores holds for all blocks. The block that turns max-lines off must
 * stay below the one that sets 300, or the limit would win.
 */
export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'node_modules/', 'public/', 'android/', 'ios/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      // The package's root draws every element that any screen uses into the first screen's bundle.
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message: "Import each element by its own entry, as '@ionic/angular/ion-button'.",
            },
          ],
        },
      ],
      '@typescript-eslint/no-non-null-assertion': 'off',
      '@typescript-eslint/no-invalid-void-type': 'off',
      'max-lines': ['error', { max: 300, skipBlankLines: true, skipComments: true }],
    },
  },
  {
    files: ['src/**/*.component.ts'],
    rules: { '@angular-eslint/prefer-on-push-component-change-detection': 'error' },
  },
  // Tables grow with the back end, not with somebody's haste.
  { files: ['src/contract/**', '**/*.spec.ts'], rules: { 'max-lines': 'off' } },
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
