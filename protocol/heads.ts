/** How many heads players can choose from. */
export const HEADS = 12;

/** Where the page finds a head; the address is the page's own host. */
export const headAddress = (index: number): string => `/heads/${index}.svg`;
