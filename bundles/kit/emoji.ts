/** The faces that players show each other at the table, by the keys under which the chat sends them. */
import angry from "icon:fluent-emoji-flat/angry-face";
import happy from "icon:fluent-emoji-flat/beaming-face-with-smiling-eyes";
import clap from "icon:fluent-emoji-flat/clapping-hands";
import horror from "icon:fluent-emoji-flat/face-screaming-in-fear";
import tongue from "icon:fluent-emoji-flat/face-with-tongue";
import sorry from "icon:fluent-emoji-flat/folded-hands";
import luck from "icon:fluent-emoji-flat/four-leaf-clover";
import hurry from "icon:fluent-emoji-flat/hourglass-not-done";
import cry from "icon:fluent-emoji-flat/loudly-crying-face";
import hush from "icon:fluent-emoji-flat/shushing-face";
import sleepy from "icon:fluent-emoji-flat/sleeping-face";
import hi from "icon:fluent-emoji-flat/smiling-face-with-smiling-eyes";
import wow from "icon:fluent-emoji-flat/star-struck";
import what from "icon:fluent-emoji-flat/thinking-face";
import nice from "icon:fluent-emoji-flat/thumbs-up";
import bye from "icon:fluent-emoji-flat/waving-hand";
import { atlas } from "#engine";
import { iconPicture } from "./icons";

const FACES = [
  angry,
  clap,
  cry,
  bye,
  luck,
  happy,
  hi,
  hurry,
  hush,
  nice,
  horror,
  sleepy,
  sorry,
  tongue,
  what,
  wow,
];

/** "01" to "16". They are drawn for the seat, where they are largest. */
export const emoji = atlas(
  Object.fromEntries(FACES.map((face, i) => [String(i + 1).padStart(2, "0"), iconPicture(face, 100)])),
);
