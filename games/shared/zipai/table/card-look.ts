import { ClientRecord } from "#client/config/client-record";

/** How many designs there are. The device remembers one of them; from that number on, the same ones in small print. */
export const DESIGNS = 5;
const FACE = { key: "ZIPAI_CHANGGE_CARDS", least: 0, most: 2 * DESIGNS - 1, usual: 8 };
const SIZE = { key: "ZIPAI_CHANGGE_CARDS_ZPDAXIAO", least: 1, most: 3, usual: 2 };
/** What a size is more than the one below. */
const STEP = 0.15;

function kept({ key, least, most, usual }: typeof FACE): number {
  const value = ClientRecord.getRecord<unknown>(key);
  return Number.isInteger(value) && Number(value) >= least && Number(value) <= most ? Number(value) : usual;
}

/** How the player likes zipai to look. */
export const cardLook = {
  get design(): number {
    return kept(FACE) % DESIGNS;
  },
  set design(design: number) {
    ClientRecord.saveRecord(FACE.key, design + (this.isSmallPrint ? DESIGNS : 0));
  },

  get isSmallPrint(): boolean {
    return kept(FACE) >= DESIGNS;
  },
  set isSmallPrint(isSmall: boolean) {
    ClientRecord.saveRecord(FACE.key, this.design + (isSmall ? DESIGNS : 0));
  },

  /** Of the cards in the player's hand: 1 to 3. */
  get size(): number {
    return kept(SIZE);
  },
  set size(size: number) {
    ClientRecord.saveRecord(SIZE.key, size);
  },
  get scale(): number {
    return 1 + STEP * (this.size - SIZE.usual);
  },
};
