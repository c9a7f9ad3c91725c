/** The name of a card's picture: its code in hexadecimal, `0x3D` for the king of spades. */
export const cardName = (code: number): string => `0x${code.toString(16).toUpperCase().padStart(2, "0")}`;
