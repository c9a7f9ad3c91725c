import { EarlyShuffle } from "#bundles/game/lucky-shuffle";
import { operation } from "#bundles/game/table";
import { ActionButton } from "#bundles/kit/buttons";

/** What Paohuzi's players can do for their luck, and bet, before the cards are dealt. */
export const BetButtons = () => (
  <>
    <ActionButton mood="jade" text="不打鸟" width={190} {...operation("budaniao")} />
    <ActionButton text="打鸟" width={190} {...operation("daniao")} />
    <ActionButton mood="jade" text="不飘" width={190} {...operation("bupiao")} />
    <ActionButton text="飘" width={190} {...operation("piao")} />
    <EarlyShuffle />
  </>
);
