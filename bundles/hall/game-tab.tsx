import { type Piece, Text } from "#bundles/kit/basics";
import { Tab, ToggleText } from "#bundles/kit/choices";

/** A game in a list of tabs: its name, and room below it for what tells it from another one of the same name. */
export const GameTab = (props: Piece<Pick<Parameters<typeof Tab>[0], "onClick">>) => (
  <Tab {...props}>
    <Text name="note" fontSize={22} y={-18}>
      <ToggleText plain={{ color: 0x7a5530 }} chosen={{ color: 0xfff6df }} />
    </Text>
  </Tab>
);
