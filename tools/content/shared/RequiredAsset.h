// Reads the required.txt files, which list the assets that the game needs. Missing assets get placeholders.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

/// An asset's name and the words after it on its line, such as the width and height of an image.
struct RequiredAsset {
    std::string name;
    std::vector<std::string> words;
    std::string source; // "file:line"

    /// Returns `words[i]` as a number; 0 if it is "-" or missing.
    double number(std::size_t i) const;
};

/// Asset names in server data, keyed by record and field: "customCards.assetUrl" maps to "classic_green" and so on.
using ServerNames = std::map<std::string, std::vector<std::string>, std::less<>>;

/// Collects the names from the local host's data files.
ServerNames findServerNames(const std::filesystem::path& folder);

/// Reads the names from a file in which each line holds a key followed by its asset names.
ServerNames readServerNames(const std::filesystem::path& file);

/// Parses a required.txt file.
/// A name with braces stands for several assets. The braces contain a list, as in "balls/{b,i,n,g,o}", a range, as in
/// "quest_back_{0..30}", or a key of `names`, as in "skins/daubers/{customDaubIcons.assetUrl}".
/// Throws std::runtime_error for a syntax error.
std::vector<RequiredAsset> readRequiredAssets(const std::filesystem::path& file, const ServerNames& names);
