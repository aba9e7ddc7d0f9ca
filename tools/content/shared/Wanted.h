// What the game asks for, as the lists wanted.txt tell it. What nobody has made yet gets a stand-in.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

/// One line of a list: the name, and the words after it.
struct Wanted {
    std::string name;
    std::vector<std::string> words;
    std::string source; // "file:line"

    /// Word number `i`; 0 for "-" and for a word that is not there.
    double number(std::size_t i) const;
};

/// Names that the server sends, by the record and field that hold them: "customCards.assetUrl" has "classic_green" ..
using ServerNames = std::map<std::string, std::vector<std::string>, std::less<>>;

/// Finds them in the tables of the local host.
ServerNames findServerNames(const std::filesystem::path& folder);

/// From a file in which each line has a list's name and its members.
ServerNames readServerNames(const std::filesystem::path& file);

/// Braces make many lines of one: "balls/{b,i,n,g,o}", "quest_back_{0..30}", "skins/daubers/{customDaubIcons.assetUrl}".
/// Throws std::runtime_error for what it cannot read.
std::vector<Wanted> readWanted(const std::filesystem::path& file, const ServerNames& names);
