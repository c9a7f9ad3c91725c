/*
 * Measures the two costly searches of the rules, hints and extraction order, on full hands of 18
 * cards.
 */
import { bench } from "vitest";
import { pack52 } from "../../shared/poker/cards";
import { seeded, shuffled } from "../../shared/random";
import { JOKER } from "./cards";
import { BBTZLogic } from "./logic";

/**
 * The fixed seed deals the same hands in every run, so timings stay comparable.
 */
const random = seeded(1);
const hands = Array.from({ length: 100 }, () => shuffled([...pack52(), JOKER], random).slice(0, 18));
const logic = new BBTZLogic();
let next = 0;
const hand = () => hands[next++ % hands.length]!;

bench("hints for a full hand against a single three", () => void logic.getResult(hand(), [0x03]));
bench("the richest extraction order of a full hand", () => void logic.richestOrder(hand()));
