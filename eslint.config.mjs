/*
 * Sets the lint rules by kind of file: general ones for all TypeScript, a house rule on imports
 * from `tools/floors.mjs`, and Angular's rules for the code and templates in `src`. A file gets
 * the settings of each block whose `files` match it, and a later block overrides an earlier one
 * for the same rule.
 */
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

import { floors } from './tools/floors.mjs';

/**
 * An object with nothing but `ignores` excludes those folders from linting altogether, whereas
 * `ignores` beside `files` only narrows its own block. The inline template processor hands
 * templates inside components on as HTML, so that the block for `.html` files also covers them.
 */
export default tseslint.config(
  { ignores: ['dist/', '.angular/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...tseslint.configs.stylistic],
  },
  {
    files: ['**/*.ts'],
    // Unit tests may import from any folder.
    ignores: ['src/**/*.spec.ts'],
    plugins: { house: { rules: { floors } } },
    rules: { 'house/floors': 'error' },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        [
          { type: 'element', prefix: 'vn', style: 'kebab-case' },
          { type: 'attribute', prefix: 'vn', style: 'camelCase' },
        ],
      ],
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: 'vn', style: 'camelCase' },
      ],
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
      'no-restricted-properties': [
        'error',
        ...['canParse', 'parse'].map((property) => ({
          object: 'URL',
          property,
          message: 'The oldest supported browsers lack it: use parseAddress.',
        })),
      ],
      // With a single type, the compiler refuses to compare a number with a text.
      'no-restricted-syntax': [
        'error',
        {
          selector:
            ':matches([name=/idu?$/i], [key.name=/idu?$/i]) > TSTypeAnnotation > TSUnionType:has(> TSNumberKeyword):has(> TSStringKeyword)',
          message: 'An id is a number or a text, never both: === would not find it in its other form.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    // `autofocus` marks the element that a dialog focuses when it opens. Pages don't use it.
    rules: { '@angular-eslint/template/no-autofocus': 'off' },
  },
);
