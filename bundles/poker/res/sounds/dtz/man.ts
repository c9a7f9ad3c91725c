/*
 * Gives the dtz phrases a man's voice, keyed "voice" plus phrase key.
 */
import { dtzPhrases } from "#games/dtz/table/phrases";
import { phraseCalls } from "../../voices";

export default phraseCalls("man", dtzPhrases.texts);
