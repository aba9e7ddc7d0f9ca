// Plays the web page: a new player signs in, begins the tutorial, buys cards, plays a round to its results, buys cash, and
// finds everything again after reloading the page. Fails if a step shows no effect, or at the first error that the page
// reports. The screen's last picture and the page's messages are then in build/browser/check.
// Usage: check.mjs chromium|firefox|webkit [OPTION...]     options for the host. With "--fail refusing", the check must fail.
import {mkdirSync, rmSync, writeFileSync} from "node:fs";
import {Chromium} from "./Chromium.mjs";
import {Host} from "./Host.mjs";
import {BINGO, NEXT, ONE_CARD, PLAY} from "./Page.mjs";
import {Firefox, WebKit} from "./WebDriver.mjs";

const [name, ...hostOptions] = process.argv.slice(2);
const Browser = {chromium: Chromium, firefox: Firefox, webkit: WebKit}[name];
const folder = `build/browser/check/${name}`;

// More buttons
const TWO_CARDS = {x: 425, y: 445, color: "blue"};
const LEFT_BINGO = {x: 275, y: 615, color: "red"}; // of two cards
const MORE_CASH = {x: 870, y: 54, color: "green"};
const SMALLEST_PRICE = {x: 400, y: 300, color: "green"};

rmSync(folder, {recursive: true, force: true});
mkdirSync(folder, {recursive: true});
const host = await Host.start(`${folder}/host`, ["--countdown", "3000", ...hostOptions]);
const browser = new Browser(`${folder}/profile`);
const page = await browser.openPage();

/** A number in the record of the only player. */
function saved(field) {
    const [player, ...others] = host.players();
    if (!player || others.length > 0)
        throw new Error(`The host knows ${others.length + 1} players`);
    return Number(new RegExp(`^  ${field}: (\\d+)`, "m").exec(player)?.[1]);
}

/** Counts drawing commands while the browser displays no frames, as with a busy graphics card, and afterwards. */
function countDrawings() {
    return page.evaluate(`(async () => {
        const pause = seconds => new Promise(done => setTimeout(done, 1000 * seconds));
        const context = WebGL2RenderingContext.prototype;
        let count = 0;
        for (const name of ["drawArrays", "drawArraysInstanced", "drawElements", "drawElementsInstanced"]) {
            const draw = context[name];
            context[name] = function (...values) {
                ++count;
                draw.apply(this, values);
            };
        }
        const {requestAnimationFrame} = window, held = [];
        window.requestAnimationFrame = call => held.push(call);
        for (let i = 0; i < 100 && held.length === 0; ++i) // until the last displayed frame is complete
            await pause(0.1);
        count = 0;
        await pause(2);
        const unseen = count;
        window.requestAnimationFrame = requestAnimationFrame;
        held.forEach(call => requestAnimationFrame(call));
        for (let i = 0; i < 100 && count === unseen; ++i)
            await pause(0.1);
        return {unseen, seen: count - unseen};
    })()`);
}

/** Takes the graphics context away from the game for a moment, as browsers do when the driver restarts. */
function loseContext() {
    return page.evaluate(`new Promise(done => {
        const extension = GLctx.getExtension("WEBGL_lose_context");
        Module.canvas.addEventListener("webglcontextrestored", () => done());
        extension.loseContext();
        setTimeout(() => extension.restoreContext(), 500);
    })`);
}

/** The build can forget it, and the page would still play. */
async function checkCompression() {
    const [program] = /bingo\.\w+\.wasm/.exec(await (await fetch(host.page)).text());
    const {headers} = await fetch(host.page + program, {headers: {"Accept-Encoding": "br"}});
    if (headers.get("Content-Encoding") !== "br")
        throw new Error("The program is not compressed");
}

async function play() {
    await checkCompression();
    await page.open(host.page);
    await page.waitUntil("A new player has signed in", () => saved("player_id"));
    const cash = saved("coins_count");
    await page.press(PLAY, "The cards are for sale", () => page.shows(ONE_CARD));
    await page.press(ONE_CARD, "The tutorial has begun", () => page.shows(BINGO));
    await page.waitUntil("A card has been paid", () => saved("coins_count") < cash);

    await page.open("about:blank");
    await host.command(`player?set=${encodeURIComponent("games_count: 9 xp_count: 9000")}`); // after the tutorial
    await page.open(host.page);
    await page.press(PLAY, "The cards are for sale again", () => page.shows(TWO_CARDS));
    await page.press(TWO_CARDS, "A round has begun", () => page.shows(LEFT_BINGO));
    await page.waitUntil("Numbers have been called", async () => {
        await host.command("next");
        return JSON.parse(await host.command("state")).called.length >= 15;
    });
    for (let row = 0; row < 5; row++)
        for (const left of [234, 655])
            for (let column = 0; column < 5; column++)
                await page.tap(left + 79 * column, 276 + 68 * row);
    await page.waitUntil("The round has ended", async () => {
        await host.command("next");
        return page.shows(NEXT);
    });
    await page.waitUntil("The round has counted", () => saved("games_count") === 10 && saved("daubs_count") > 0);
    await page.press(NEXT, "The lobby is back", () => page.shows(MORE_CASH));
    const {unseen, seen} = await countDrawings();
    if (unseen > 0 || seen === 0)
        throw new Error(`The game draws frames that aren't displayed: ${unseen} commands, then ${seen}`);
    await loseContext();
    await page.waitUntil("The picture is back", () => page.shows(MORE_CASH));

    const before = saved("coins_count");
    await page.press(MORE_CASH, "The store is open", () => page.shows(SMALLEST_PRICE));
    const payButton = "document.querySelector('dialog[open] [value=yes]')";
    await page.press(SMALLEST_PRICE, "The page asks for the payment", () => page.evaluate(`${payButton} !== null`));
    const [x, y] = await page.evaluate(`(({x, y, width, height}) => [x + width / 2, y + height / 2])(
        ${payButton}.getBoundingClientRect())`);
    await page.tap(x, y);
    await page.waitUntil("The cash has arrived", () => saved("coins_count") > before);

    const owned = saved("coins_count");
    await page.reload();
    await page.press(PLAY, "The player is back after reloading", () => page.shows(ONE_CARD));
    await page.press(ONE_CARD, "Another card is paid from what the player has", () => saved("coins_count") < owned);
    if (saved("coins_count") !== owned - 10 || saved("games_count") !== 10)
        throw new Error("The player's record has changed");
}

let status = 0;
try {
    await play();
} catch (error) {
    console.error(error.message, `\nThe last picture and the page's messages are in ${folder}`);
    await page.saveScreenshot(`${folder}/failure.png`).catch(() => {});
    writeFileSync(`${folder}/messages.txt`, page.messages.join("\n"));
    status = 1;
}
await browser.close();
await host.stop();
process.exit(status);
