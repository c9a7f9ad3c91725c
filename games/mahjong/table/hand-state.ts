/** A tile in the player's hand. Two equal ones are still two. */
export interface HeldTile {
  readonly code: number;
}

/** The player's own hand without a screen: what the finger does to it, and what the table lets it do. */
export class HandState {
  /** As they lie. */
  tiles: readonly HeldTile[] = [];
  raised: HeldTile | null = null;
  /** The player may discard now, all tiles but these. */
  mayPlay = false;
  locked: readonly number[] = [];
  /** What the finger has played: this one leaves the hand, and not another one like it. */
  leaving: HeldTile | null = null;

  /** Another hand. Tiles that were there before are still the same ones, and a raised one stays up. */
  hold(codes: readonly number[]): void {
    const before = this.tiles.filter((tile) => tile !== this.leaving);
    if (this.leaving) before.push(this.leaving);
    this.leaving = null;
    const take = (code: number) => {
      const at = before.findIndex((tile) => tile.code === code);
      return at < 0 ? { code } : before.splice(at, 1)[0]!;
    };
    this.tiles = codes.map(take);
    if (this.raised && !this.tiles.includes(this.raised)) this.raised = null;
  }

  canPlay({ code }: HeldTile): boolean {
    return this.mayPlay && !this.locked.includes(code);
  }

  /** The first tap lifts a tile, the second one plays it. True when it is to be played. */
  tap(tile: HeldTile): boolean {
    const again = tile === this.raised;
    if (again && this.canPlay(tile)) return true;
    this.raised = again ? null : tile;
    return false;
  }

  /** The finger has slid to a tile: it is only lifted, however it stood. */
  choose(tile: HeldTile): void {
    this.raised = tile;
  }

  lower(): void {
    this.raised = null;
  }
}
