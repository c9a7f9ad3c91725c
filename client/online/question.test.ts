/*
 * Checks how a question counts the answers it is owed when it is asked repeatedly, and that an
 * error ends the waiting at once.
 */
import { expect, it, vi } from "vitest";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Node } from "#engine";
import { startStage } from "#engine/testing";
import { NetId } from "#protocol/const";
import { Question } from "./question";

it("whoever asks again before the answer waits for the answer to the last question", () => {
  const { scene } = startStage();
  const question = scene.addChild(new Node("dialog")).addComponent(Question);
  const delegate = SMessageControllerDelegate.getInstance();
  const send = vi.fn();
  // Each repeat adds one to what is owed, so three presses await three answers: 3, 2, 1, then
  // closed.
  for (let presses = 0; presses < 3; presses++) question.ask(NetId.S2C_ROOM_LOG, send);
  const open = [1, 2, 3].map(() => {
    delegate.emit(NetId.S2C_ROOM_LOG, {});
    return question.isOpen;
  });
  expect(open).toEqual([true, true, false]);

  // An error may be the answer to any of them.
  for (let presses = 0; presses < 2; presses++) question.ask(NetId.S2C_ROOM_LOG, send);
  // Two answers are owed here, yet one error closes the question without counting.
  delegate.emit(NetId.S2C_ERROR, {});
  expect(question.isOpen).toBe(false);
});
