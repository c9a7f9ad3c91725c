/*
 * Draws the chat panel beside the button it is given, over a curtain that closes it on a click.
 */
import { ChatPanel } from "#bundles/kit/chat";
import { Curtain } from "#bundles/kit/dialogs";
import { GameTable } from "#client/table/game-table";
import { Chat } from "#client/table/social/chat";
import { usualPhrases } from "#client/table/social/phrases";
import { Node, Toggle } from "#engine";

/**
 * The phrases are looked up inside `draw`, not on loading, so they come from the table then in
 * play; without a table, or one with phrases, the usual ones serve.
 */
export default (
  <node name="Chat">
    <Chat
      draw={(button) => (
        <ChatPanel
          name="content"
          target={button}
          phrases={(GameTable.instance?.phrases ?? usualPhrases).texts}
          onTab="onTabClick"
          onPhrase="onTextClick"
          onFace="onEmojiClick"
          onClose="close"
        />
      )}
    />
    <Curtain opacity={70} onClick="close" />
  </node>
);

export const samples = {
  open: (node: Node) => {
    node.need("", Chat).show(buttonOf(node));
  },
  faces: (node: Node) => {
    node.need("", Chat).show(buttonOf(node)).node.need("content/tabs/faces", Toggle).click();
  },
};
const buttonOf = (node: Node): Node =>
  node.addChild(Object.assign(new Node(), { x: 600, y: -110, width: 56, height: 56 }));
