/*
 * Calls holdTables with 2, a number no sibling file passes.
 */
import { holdTables } from "./contract";

holdTables(2);
