// How a run of the local host behaves. Some of it can be changed while it runs.
#pragma once

namespace host {

/// What a client must survive.
enum class Failure {
    NONE,
    SILENT, // takes connections and never says a word
    CLOSING, // hangs up after its greeting
    LATE, // answers after six seconds
    REFUSING, // refuses whatever it is asked, the sign-in too
    NO_CARDS, // sells none
    MAINTENANCE,
    GARBAGE, // frames that are no messages
    NO_SETTINGS,
    SLOW_SETTINGS,
    SLOW_ASSETS,
};

/// Throws std::invalid_argument for a name that is none.
Failure failureNamed(std::string_view name);

struct Options {
    std::string address; // without one, a free one is taken
    std::string dataFolder; // accounts, and what clients have reported
    std::string packFolder;
    std::string dataSet; // folder of the tables
    std::uint32_t seed = 0; // 0: other rounds in each run
    int ballInterval = 4000; // milliseconds
    int countdown = 10000;
    int bots = 70;
    int lateJoin = 0; // whoever buys before so many balls are called plays at once
    bool wholeRounds = false; // rounds of bots alone are not cut short for a player who waits
    bool refusesUsedProof = false; // otherwise a proof sent again gets the same verdict
    std::string newPlayer; // text form of a player record, on top of the one in the tables
    std::string settings; // JSON, on top of the settings file
    Failure failure = Failure::NONE;
};

/// Throws std::invalid_argument with what is wrong.
Options parseOptions(std::span<char*> arguments);
extern const char* const optionsHelp;

}
