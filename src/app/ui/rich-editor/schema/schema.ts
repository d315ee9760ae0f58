import { AnyExtension } from '@tiptap/core';
import { Code } from '@tiptap/extension-code';
import { CodeBlock } from '@tiptap/extension-code-block';
import { Image } from '@tiptap/extension-image';
import { Link } from '@tiptap/extension-link';
import { ListItem } from '@tiptap/extension-list';
import { Subscript } from '@tiptap/extension-subscript';
import { Superscript } from '@tiptap/extension-superscript';
import { TableRow } from '@tiptap/extension-table';
import { StarterKit } from '@tiptap/starter-kit';

import { Anchor } from './anchor';
import { BlockLooks, Container, TextBlock, WordLooks } from './looks';
import { StyledCell, StyledHeader, StyledTable } from './tables';

/** All that a text can hold. What has no place here is lost with the first change of a text that has it. */
export const schema: readonly AnyExtension[] = [
  StarterKit.configure({
    code: false,
    codeBlock: false,
    link: false,
    listItem: false,
    paragraph: false,
    // Or all that can be selected is more than the list, which then becomes an item of another one.
    trailingNode: { notAfter: ['bulletList', 'orderedList'] },
  }),
  // A link to a command stays a link.
  Code.extend({ excludes: 'code' }),
  TextBlock,
  Container,
  BlockLooks,
  WordLooks,
  Anchor,
  // Tab leaves the editor, for those who have no mouse.
  ListItem.extend({
    content: 'block+',
    addKeyboardShortcuts() {
      return {
        Enter: () => this.editor.commands.splitListItem('listItem'),
        'Mod-]': () => this.editor.commands.sinkListItem('listItem'),
        'Mod-[': () => this.editor.commands.liftListItem('listItem'),
      };
    },
  }),
  CodeBlock.extend({
    addAttributes: () => ({
      language: {
        default: null,
        rendered: false,
        parseHTML: (block) =>
          /language-(\S+)/.exec(`${block.className} ${block.querySelector('code')?.className}`)?.[1] ?? null,
      },
    }),
  }),
  // What is typed behind a link is no part of it.
  Link.extend({ inclusive: false }).configure({
    openOnClick: false,
    defaultProtocol: 'https',
    HTMLAttributes: { target: '_blank', rel: 'noopener noreferrer' },
    shouldAutoLink: (address) => /^(https?:\/\/|www\.)/i.test(address),
  }),
  Image.configure({ inline: true, allowBase64: true }),
  Subscript,
  Superscript,
  StyledTable,
  TableRow,
  StyledCell,
  StyledHeader,
];
