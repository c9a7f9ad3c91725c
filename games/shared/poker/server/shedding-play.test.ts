/*
 * Measures on a simulated clock how long the table waits for a player who can only pass. Each test
 * deals the same stacked cards, and play() leads one card for ann and times bob's silence until
 * she is asked again. The tests differ in whether bob's device is awake, which decides if his
 * silence puts him on auto-play.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "#games/pdk/rules/fixtures";
import paodekuai from "#games/pdk/server";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";

const AUTO = NetId.S2C_AUTO_OPERATE;

describe("a friend who can beat nothing and says nothing", () => {
  /** Ann plays one card after the other, and bob has none above the eight. */
  async function deal() {
    const town = startServer({ games: [paodekuai] });
    const { clock, asked } = town;
    const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
    // Played from the left, so that the first twelve cards are 2, K, Q, J and T, all beyond bob's
    // eights.
    const hand = cardsOf("2KKKQQQJJJTTT999");
    town.stack(...hand, ...cardsOf("3334445556667788"));
    await town.openRoom([ann, bob], { count_limit: 2, first_rule: 2, guan_mode: 0, auto_time: 210 });
    for (const one of [ann, bob]) one.say(NetId.C2S_READY);
    // The cards come one after the other.
    await clock.run(5000);
    /** Gives back for how many seconds she waits, while something may happen. */
    const play = async (meanwhile?: () => Promise<unknown>) => {
      ann.say(NetId.C2S_PDK_OUT_CARD, { card_data: [hand.shift()] });
      await clock.until(() => asked("bob"), "bob's turn");
      const from = clock.elapsed();
      await meanwhile?.();
      await clock.until(() => asked("ann"), "ann's next turn");
      return Math.round((clock.elapsed() - from) / 1000);
    };
    return { ...town, ann, bob, play };
  }

  it("is waited for once when the phone is in the pocket, and can always take the cards back", async () => {
    const { clock, ann, bob, play } = await deal();
    for (let i = 0; i < 4; i++) {
      // Only the first silence costs the full wait; after it auto-play passes within about a
      // second. Taking the cards back restores the full wait for the next three plays. Four times
      // three uses 12 of ann's 16 cards.
      expect([await play(), await play(), await play()]).toEqual([18, 1, 1]);
      bob.say(NetId.C2S_AUTO_OPERATE, { status: 0 });
      await clock.run(1000);
      expect(ann.last(AUTO)).toEqual({ index: 2, status: 0 });
    }
  });

  it("keeps the cards while the device is awake, and when it's back just in time", async () => {
    const { clock, guest, ann, bob, play } = await deal();
    bob.stayAwake();
    expect([await play(), await play()]).toEqual([18, 18]);
    bob.line.close();
    await clock.run(10_000);
    // His line is closed when the turn starts, and he logs in after 17 of the 18 seconds.
    await play(async () => {
      await clock.run(17_000);
      await guest("bob").logIn();
    });
    expect(ann.last(AUTO)).toBeUndefined();
  });
});
