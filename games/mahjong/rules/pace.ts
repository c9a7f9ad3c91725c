/** So long players think about what they stake on top. Who says nothing stakes nothing. */
export const STAKE_SECONDS = 10;

/** For how many seconds things are shown. The table moves by it, and the server gives everybody the time to look. */
export const SHOWN = {
  dice: 1,
  deal: 1.9,
  /** a hand that somebody shows, and what it brings */
  hand: 1.8,
  /** the tiles of an opened gang */
  turnedUp: 1.8,
  /** between those of them that win nothing, as they are thrown */
  thrown: 0.8,
  /** the last tile, before somebody draws it */
  lastTile: 2,
};
