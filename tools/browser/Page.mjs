// A page in any browser, for checks and measurements.
import {waitUntil} from "./wait.mjs";

// Buttons on a screen of 1280x720 pixels: a point beside the text, and its strongest colour
export const PLAY = {x: 540, y: 450, color: "green"};
export const ONE_CARD = {x: 165, y: 445, color: "blue"};
export const BINGO = {x: 490, y: 610, color: "red"}; // of a single card
export const NEXT = {x: 550, y: 665, color: "green"};

export class Page {
    /** What the page has written to the console, and its uncaught errors. */
    messages = [];

    /** Returns whether a button is shown, given a point beside its text and its strongest colour. */
    async shows({x, y, color}) {
        const parts = await this.colorAt(x, y);
        const strongest = Math.max(...parts);
        return strongest === parts[["red", "green", "blue"].indexOf(color)] && strongest > 130
            && parts.filter(each => each > strongest / 1.6).length === 1;
    }

    /** Waits until the condition returns true. Fails if it doesn't, or if the page reports an error. */
    async waitUntil(what, condition) {
        let errors = [];
        await waitUntil(what, async () => {
            await this.readMessages?.(); // some browsers don't send them
            errors = this.messages.filter(each => /^(uncaught|error)/.test(each));
            return errors.length > 0 || condition();
        });
        if (errors.length > 0)
            throw new Error(`The page reports an error:\n${errors.join("\n")}`);
        console.log(what);
    }

    /** Taps a button, again if necessary, until the condition returns true. */
    async press(button, what, condition) {
        let nextTap = 0;
        await this.waitUntil(what, async () => {
            if (await condition())
                return true;
            if (Date.now() > nextTap && await this.shows(button)) {
                await this.tap(button.x, button.y);
                nextTap = Date.now() + 15000; // On a busy machine, a second tap would press what appears in its place.
            }
            return false;
        });
    }
}
