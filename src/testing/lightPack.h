// A valid but nearly empty content pack that loads quickly, for tests that don't check visuals.
#pragma once
#include "runtime/drawing/Bitmap.h"
#include "runtime/storage/files.h"

#include <filesystem>

/// Writes the pack into `folder`, which must end with a slash, and returns that path. All images are transparent;
/// backgrounds have 1280 x 720 pixels and the others only one. All clips use the same file, and so do all sounds.
inline std::string lightPack(const std::string& folder)
{
    namespace fs = std::filesystem;
    const fs::path realPack = programFolder() + "pack";
    fs::create_directories(folder);
    writeFile(folder + "pixel", encodePng(Bitmap(1, 1)));
    writeFile(folder + "screen", encodePng(Bitmap(1280, 720))); // full size, so that it needs no scaling
    writeFile(folder + "atlas", "<TextureAtlas/>");
    writeFile(
        folder + "font", R"(<font><info face="SharkLatin" size="30"/><common lineHeight="30"/></font>)");
    const std::map<std::string, fs::path> replacements{{"background", folder + "screen"},
        {".png", folder + "pixel"}, {".atf", folder + "pixel"}, {".xml", folder + "atlas"},
        {".fnt", folder + "font"}, {".zip", realPack / "720/animations/cat_disconnect.zip"},
        {".mp3", realPack / "sounds/sfx/button.mp3"}};
    for (const char* part : {"720", "backgrounds", "fonts", "packaged", "particles", "sounds/music",
             "sounds/sfx", "sounds/voiceover"})
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(realPack / part)) {
            const fs::path copy = folder / fs::relative(file, realPack);
            auto replacement = replacements.find(file.path().extension());
            if (part == std::string_view("backgrounds"))
                replacement = replacements.find("background");
            fs::create_directories(copy.parent_path());
            if (file.is_regular_file())
                fs::create_symlink(
                    replacement == replacements.end() ? file.path() : replacement->second, copy);
        }
    fs::create_symlink(realPack / "assetIndex.txt", folder + "assetIndex.txt");
    return folder;
}
