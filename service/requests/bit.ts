/*
 * Writes a boolean as the text "1" or "0", both truthy.
 */
import type { Bit } from '../../src/contract/basics';

export const bit = (yes: boolean): Bit => (yes ? '1' : '0');
