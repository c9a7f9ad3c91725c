import { Text } from "#bundles/kit/basics";
import { NightBox } from "#bundles/kit/night";
import { Layout } from "#engine";
import type { WaitFacts } from "#games/shared/zipai/table/views";
import { LaidCard } from "./cards";

/** 听: the cards that complete the hand, and how many of each may still come. Its right end is at the node. */
export const WaitStrip = ({ waits }: { waits: readonly WaitFacts[] }) => (
  <NightBox height={54} anchorX={1}>
    <Layout type="row" fit="content" padding={{ left: 14, right: 14 }} spacing={6} />
    <Text look="number" string="听" fontSize={26} />
    {waits.flatMap(({ card, left }) => [
      <LaidCard code={card} opacity={left ? 255 : 130} />,
      <Text look="light" string={String(left)} fontSize={22} />,
    ])}
  </NightBox>
);
