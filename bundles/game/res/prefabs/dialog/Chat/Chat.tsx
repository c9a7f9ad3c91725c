import { ChatPanel } from "#bundles/kit/chat";
import { Curtain } from "#bundles/kit/dialogs";
import { Chat } from "#client/table/social/chat";
import { phrases } from "#client/table/social/phrases";

export default (
  <node name="Chat">
    <Chat
      draw={(button) => (
        <ChatPanel
          name="content"
          target={button}
          phrases={phrases}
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
