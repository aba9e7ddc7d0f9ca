// Controls Firefox and WebKit, the engine of Safari, for checks of the web page. Both know the commands of WebDriver.
import {spawn} from "node:child_process";
import {once} from "node:events";
import {mkdirSync, readFileSync, writeFileSync} from "node:fs";
import {connect} from "node:net";
import {resolve} from "node:path";
import {Page} from "./Page.mjs";
import {waitUntil} from "./wait.mjs";

const WIDTH = 1280, HEIGHT = 720;
const timeouts = {script: 300000, pageLoad: 300000}; // for a busy machine

/** Runs in the page. Returns what is new in the console, and uncaught errors. */
function takeMessages() {
    if (!window.newMessages) {
        window.newMessages = [];
        for (const type of ["log", "info", "warn", "error"]) {
            const print = console[type];
            console[type] = (...parts) => {
                newMessages.push(`${type}: ${parts.join(" ")}`);
                print.apply(console, parts);
            };
        }
        addEventListener("error", ({error}) => newMessages.push(`uncaught: ${error}\n${error?.stack}`));
        addEventListener("unhandledrejection", ({reason}) => newMessages.push(`uncaught: ${reason}\n${reason?.stack}`));
    }
    return newMessages.splice(0);
}

/** A browser with one tab. It fills a display in memory, because these browsers have no WebGL 2 without a display. */
class DrivenBrowser extends Page {
    #folder;
    #display;
    #processes = [];

    /** The browser saves its data in the given folder. */
    constructor(folder) {
        super();
        this.#folder = resolve(folder);
        process.once("exit", () => this.#processes.forEach(each => each.kill()));
    }

    #start(program, options, stdio = "ignore") {
        const env = {...process.env, HOME: this.#folder, DISPLAY: this.#display};
        this.#processes.push(spawn(program, options, {stdio, env}));
        return this.#processes.at(-1);
    }

    async openPage() {
        mkdirSync(this.#folder, {recursive: true});
        const screen = ["-screen", "0", `${WIDTH}x${HEIGHT}x24`, "-fbdir", this.#folder];
        const display = this.#start("Xvfb", ["-displayfd", "3", ...screen], ["ignore", "ignore", "ignore", "pipe"]);
        this.#display = ":" + String(await once(display.stdio[3], "data")).trim();
        await this.connect(this.#folder, (...command) => this.#start(...command));
        await this.send("SetWindowRect", {x: 0, y: 0, width: WIDTH, height: HEIGHT});
        return this;
    }

    async open(url) {
        await this.send("Navigate", {url});
        await this.readMessages();
    }

    async reload() {
        await this.send("Refresh");
        await this.readMessages();
    }

    /** Evaluates an expression in the page and returns its value. Waits for promises. */
    evaluate(expression) {
        return this.send("ExecuteScript", {script: `return (${expression})`, args: []});
    }

    async readMessages() {
        this.messages.push(...await this.evaluate(`(${takeMessages})()`));
    }

    async tap(x, y) {
        const actions = [{type: "pointerMove", x, y}, {type: "pointerDown", button: 0}, {type: "pause", duration: 80},
            {type: "pointerUp", button: 0}];
        await this.send("PerformActions", {actions: [{type: "pointer", id: "mouse", actions}]});
    }

    /** Returns the red, green and blue parts (0 to 255) of a pixel on the screen. */
    async colorAt(x, y) {
        const screen = readFileSync(`${this.#folder}/Xvfb_screen0`); // ends with the pixels, each of which has 4 bytes
        return [...screen.subarray(4 * (WIDTH * (y - HEIGHT) + x)).subarray(0, 3)].reverse();
    }

    async saveScreenshot(path) {
        writeFileSync(path, await this.send("TakeScreenshot"), "base64");
    }

    async close() {
        for (const each of this.#processes.reverse()) {
            each.kill();
            await once(each, "exit");
        }
    }
}

export class Firefox extends DrivenBrowser {
    #socket;
    #replies;
    #nextId = 1;

    async connect(folder, start) {
        writeFileSync(`${folder}/user.js`, 'user_pref("marionette.port", 0);'); // any that is free
        start("firefox-esr", ["--marionette", "--kiosk", "--profile", folder]);
        const port = await waitUntil("Firefox has started", () => readFileSync(`${folder}/MarionetteActivePort`, "utf8"));
        this.#socket = connect(port, "127.0.0.1").setEncoding("latin1");
        this.#replies = this.#socket[Symbol.asyncIterator]();
        await this.#read(); // a greeting
        await this.send("NewSession", {timeouts});
    }

    /** Returns the next message, which stands behind its length and a colon. */
    async #read() {
        let text = "";
        do {
            const {value, done} = await this.#replies.next();
            if (done)
                throw new Error("Firefox has ended");
            text += value;
        } while (text.length <= text.indexOf(":") + parseInt(text));
        return JSON.parse(Buffer.from(text.slice(text.indexOf(":") + 1), "latin1"));
    }

    async send(command, parameters = {}) {
        const message = JSON.stringify([0, this.#nextId++, "WebDriver:" + command, parameters]);
        this.#socket.write(`${Buffer.byteLength(message)}:${message}`);
        const [, , error, result] = await this.#read();
        if (error)
            throw new Error(error.message);
        return result.value;
    }
}

export class WebKit extends DrivenBrowser {
    #address = `http://127.0.0.1:${20000 + process.pid % 10000}/session`;

    async connect(folder, start) {
        start("WebKitWebDriver", ["--port=" + new URL(this.#address).port]);
        const options = {timeouts, "webkitgtk:browserOptions": {args: ["--automation", "--full-screen"]}};
        const {sessionId} = await waitUntil("WebKit has started", () =>
            this.#request("", {capabilities: {alwaysMatch: options}}));
        this.#address += "/" + sessionId;
    }

    async #request(path, body) {
        const reply = await fetch(this.#address + path, body && {method: "POST", body: JSON.stringify(body)});
        const {value} = await reply.json();
        if (!reply.ok)
            throw new Error(value.message);
        return value;
    }

    async send(command, parameters = {}) {
        const paths = {SetWindowRect: "window/rect", Navigate: "url", Refresh: "refresh", ExecuteScript: "execute/sync",
            PerformActions: "actions", TakeScreenshot: "screenshot"};
        return this.#request("/" + paths[command], command === "TakeScreenshot" ? undefined : parameters);
    }
}
