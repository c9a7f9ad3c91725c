/*
 * Speaks the same counts, 1 to 84, in a woman's voice.
 */
import { groupVoices } from "../../voices";

export default groupVoices("woman");
