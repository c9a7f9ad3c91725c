import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { burst } from "#client/table/burst";
import { Seats } from "#client/table/seats";
import { Component, Label } from "#engine";
import { OperationType } from "../codes";
import type { ZipaiLaidCards } from "../messages";
import type { ZipaiTable } from "./zipai-table";

const W = OperationType;

/** What everybody reads and hears, the latter by the name of its sound. */
export type Call = readonly [word: string, voice: string];

/** When a seat takes a card, or wins. */
export const CALLS: Readonly<Record<number, Call>> = {
  [W.WIK_CHI]: ["吃", "op_chi"],
  // Only heard: it is read as the chi that it belongs to.
  [W.WIK_BI]: ["吃", "op_bi"],
  [W.WIK_PENG]: ["碰", "op_peng"],
  [W.WIK_WEI]: ["偎", "op_wei"],
  [W.WIK_CHOU_WEI]: ["臭偎", "op_chouwei"],
  [W.WIK_CAN]: ["坎", "op_wei"],
  [W.WIK_TI]: ["提", "op_ti"],
  [W.WIK_PAO]: ["跑", "op_pao"],
  [W.WIK_LONG]: ["龙", "op_long"],
  [W.WIK_ZHA]: ["炸", "op_zha"],
  [W.WIK_HU]: ["胡", "op_hu"],
};

/** When a seat lays cards down. Whoever eats a card and lays down further copies of it says so. */
export const laidCall = (action: number, { tmp_groups }: ZipaiLaidCards): Call | undefined =>
  CALLS[action === W.WIK_CHI && tmp_groups.length > 1 ? W.WIK_BI : action];

/** A seat has made its second group of four. Those that lie there from the beginning are no news. */
export const isSecondFour = ({ groups, tmp_groups }: ZipaiLaidCards): boolean =>
  tmp_groups.length === 1 &&
  tmp_groups[0]!.cards.length === 4 &&
  groups.filter(({ cards }) => cards.length === 4).length > 1;

/** The words that burst in beside a seat. */
export class ZipaiWords extends Component {
  /** Completes when the word is gone. */
  async say(word: string): Promise<void> {
    const { node } = this;
    node.need("", Label).string = word;
    await burst(node);
  }
}

export const playSound = (name: string) => GameSound.playEffect(`res/sounds/${name}`, BundleInfo.PHZ);

function speak(table: ZipaiTable, seat: number, words: string): void {
  const folder = table.part(Seats).playerData.get(seat)?.sex === 1 ? "fm" : "fw";
  playSound(`${folder}/${words}`);
}

/** A seat has played or turned up a card. */
export function nameCard(table: ZipaiTable, seat: number, card: number): void {
  speak(table, seat, `0x${card.toString(16).toUpperCase().padStart(2, "0")}`);
}

/** Completes when everybody has read it. */
export async function announce(table: ZipaiTable, seat: number, call: Call | undefined): Promise<void> {
  if (!call) return;
  speak(table, seat, call[1]);
  await table.words.get(seat)?.say(call[0]);
}
