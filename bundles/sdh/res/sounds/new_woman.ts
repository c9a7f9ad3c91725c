/*
 * Speaks the shared list of Sandaha words in the woman's voice.
 */
import { sandahaVoices } from "../voices";

export default sandahaVoices("woman");
