const units = ['bytes', 'KB', 'MB', 'GB', 'TB', 'PB'];

/** Formats a file size, such as "2 GB". Returns "?" for anything that is not a number. */
export function fileSize(bytes: unknown, decimals = 0): string {
  let size = parseFloat(String(bytes));
  if (!Number.isFinite(size)) {
    return '?';
  }
  let unit = 0;
  while (size >= 1024 && unit < units.length - 1) {
    size /= 1024;
    unit++;
  }
  return `${size.toFixed(decimals)} ${units[unit]}`;
}
