// Starts the local host, which serves the web page and stands in for the game's servers.
import {spawn} from "node:child_process";
import {once} from "node:events";
import {readdirSync, readFileSync} from "node:fs";
import {createInterface} from "node:readline";

for (const signal of ["SIGINT", "SIGTERM"]) // "exit" listeners aren't called otherwise
    process.once(signal, () => process.exit(1));

export class Host {
    #process;
    #folder;

    /** The data is saved in the given folder. `bingo_host --help` lists the options. */
    static async start(folder, options = [], page = "build/browser/page") {
        const host = new Host();
        host.#folder = folder;
        host.#process = spawn("build/release/bingo_host", ["--page", page, "--data", folder, ...options],
            {stdio: ["ignore", "pipe", "inherit"]});
        process.once("exit", () => host.#process.kill()); // also after an uncaught error
        const output = createInterface(host.#process.stdout);
        const [address] = await Promise.race([once(output, "line"), once(output, "close")]);
        if (!address)
            throw new Error("The host did not start");
        host.page = `http://${address}:9093/`;
        return host;
    }

    /** Runs a command, such as "next?ms=0", and returns its reply. */
    async command(text) {
        const reply = await fetch(`${this.page}host/${text}`);
        const body = await reply.text();
        if (!reply.ok)
            throw new Error(`/host/${text}: ${body}`);
        return body;
    }

    /** The saved records of all players, in protobuf text format. */
    players() {
        return readdirSync(`${this.#folder}/players`).map(file => readFileSync(`${this.#folder}/players/${file}`, "utf8"));
    }

    async stop() {
        this.#process.kill();
        if (this.#process.exitCode === null && this.#process.signalCode === null)
            await once(this.#process, "exit");
    }
}
