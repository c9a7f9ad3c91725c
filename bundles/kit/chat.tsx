/** What players tell each other without typing: phrases and faces. */
import { Button, type Handler, Layout, Mask, ref, ScrollView, type Toggle } from "#engine";
import { type Piece, type Pressed, Text } from "./basics";
import { Callout, type Pointing } from "./callouts";
import { Tab, TabRow } from "./choices";
import { emoji } from "./emoji";
import { ScrollHints } from "./lists";
import { CloseButton, ListRow } from "./paper";
import { Tile } from "./slips";

const WIDTH = 414;
const HEIGHT = 478;
/** The panel's button stands below the seats at the edge: they stay in sight. */
const SEATS = 52;

/** A phrase to press. Its text is on "text". */
const Phrase = ({ text, onClick = null, data = "", ...node }: Piece<Pressed & { text: string }>) => (
  <ListRow width={WIDTH} height={58} {...node}>
    <Button onClick={onClick} data={data} />
    <Text
      name="text"
      string={text}
      fontSize={24}
      align="left"
      x={20 - WIDTH / 2}
      width={WIDTH - 36}
      height={40}
      overflow="shrink"
    />
  </ListRow>
);

/**
 * The phrases lie on "words/content", the faces on "faces". Each is named by its key, which its handler gets. Two toggles
 * tell `onTab` which of the pages is wanted.
 */
export const ChatPanel = ({
  phrases,
  page = "words",
  onTab = null,
  onPhrase = null,
  onFace = null,
  onClose = null,
  children,
  ...node
}: Piece<
  Pointing & {
    phrases: Readonly<Record<string, string>>;
    page?: "words" | "faces";
    onTab?: Handler<Toggle>;
    onPhrase?: Handler;
    onFace?: Handler;
    onClose?: Handler;
  }
>) => (
  <Callout width={460} height={610} gap={SEATS} {...node}>
    <TabRow name="tabs" y={250} width={WIDTH}>
      <Tab
        name="words"
        text="常用语"
        width={WIDTH / 2}
        checked={page === "words"}
        onChange={onTab}
        data="words"
      />
      <Tab
        name="faces"
        text="表情"
        width={WIDTH / 2}
        checked={page === "faces"}
        onChange={onTab}
        data="faces"
      />
    </TabRow>
    <node name="words" y={-34} width={WIDTH} height={HEIGHT} active={page === "words"}>
      <Mask />
      <ScrollView content={ref("content")} />
      <node name="content" width={WIDTH}>
        <Layout type="column" spacing={7} fit="content" />
        {Object.entries(phrases).map(([key, text]) => (
          <Phrase name={key} text={text} onClick={onPhrase} data={key} />
        ))}
      </node>
      <ScrollHints width={WIDTH} height={HEIGHT} bar={false} />
    </node>
    <node name="faces" y={-34} width={WIDTH} height={HEIGHT} active={page === "faces"}>
      <Layout type="grid" columns={4} spacing={12} lineSpacing={14} />
      {Object.keys(emoji)
        .sort()
        .map((name) => (
          <Tile name={name} icon={emoji[name]!} onClick={onFace} data={name} />
        ))}
    </node>
    <CloseButton name="close" x={217} y={291} onClick={onClose} />
    {children}
  </Callout>
);
