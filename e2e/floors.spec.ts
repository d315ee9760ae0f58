/*
 * Lints one-line snippets with the project's own ESLint configuration, as if they stood in files
 * of various folders, and compares the errors of a single rule with what each row expects. Rows
 * without `refused` are imports that must stay allowed.
 */
import { ESLint } from 'eslint';

import { expect, test } from './fixtures';

test('the linter refuses imports from a higher layer or another area, and names the document that explains it', async () => {
  const linter = new ESLint();
  for (const { file, code, refused } of [
    { file: 'core/ids.ts', code: "import '../ui/vn-icon';", refused: 'lies above' },
    {
      file: 'ui/vn-icon.ts',
      code: "export const late = () => import('../frame/pages');",
      refused: 'lies above',
    },
    { file: 'frame/pages.ts', code: "export type Late = import('../routes').Late;", refused: 'lies above' },
    { file: 'some-new-area/page.ts', code: "export * from '../messages/list';", refused: 'know each other' },
    { file: 'frame/editors.ts', code: "import '../unused/tasks/vn-task-edit';", refused: 'No page uses' },
    { file: 'some-new-area/page.ts', code: "import '../ui/vn-icon';" },
    { file: 'frame/pages.ts', code: "import '../some-new-area/page';" },
    { file: 'showcase/views.ts', code: "import '../unused/tasks/vn-task-edit';" },
  ]) {
    // The path only tells the linter where the code would belong. The file needn't exist, as with
    // `some-new-area`.
    const [{ messages }] = await linter.lintText(code, { filePath: `src/app/${file}` });
    // Complaints of other rules about the snippets don't matter here.
    const errors = messages.filter(({ ruleId }) => ruleId === 'house/floors').map(({ message }) => message);
    expect(errors, `${file}: ${code}`).toEqual(refused ? [expect.stringContaining(refused)] : []);
    expect(errors.join()).toContain(refused ? 'docs/design.md' : '');
  }
});
