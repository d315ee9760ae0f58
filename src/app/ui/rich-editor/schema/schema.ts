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

/**
 * All elements that a text can contain. The editor ignores any others, so they are lost when the user changes the text.
 */
export const schema: readonly AnyExtension[] = [
  StarterKit.configure({
    code: false,
    codeBlock: false,
    link: false,
    listItem: false,
    paragraph: false,
    // The editor appends an empty paragraph to a text, but must not do so after a list: "Select all" would include the
    // paragraph, and changing the type of the list would then nest the list in a new one.
    trailingNode: { notAfter: ['bulletList', 'orderedList'] },
  }),
  // Allow links and other formatting in inline code, which excludes all other marks by default.
  Code.extend({ excludes: 'code' }),
  TextBlock,
  Container,
  BlockLooks,
  WordLooks,
  Anchor,
  // Leaves out the Tab shortcuts of `ListItem`, so that keyboard users can leave the editor.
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
  // Text typed after a link does not belong to the link.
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
