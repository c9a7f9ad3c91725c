/** Seconds in which the card at which the deck is cut is turned up, flies to its player, and everybody sees who it was. */
export const CUT = { turned: 0.5, flight: 0.3, rest: 0.5 };
/** For all of that: the card rises first. */
export const CUT_SHOWN = CUT.turned * 1.5 + CUT.flight + CUT.rest;
