// Updates, removes and damages content files, to find out whether the game still shows the right pictures.
#pragma once
#include "game/GameManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/features/round/GameScreen.h"
#include "game/models/collections/Collection.h"
#include "game/models/skinning/SkinningCardData.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/skinning/SkinningDauberData.h"
#include "game/models/tournament/TournamentData.h"
#include "host/GameServer.h"
#include "runtime/display/Image.h"
#include "runtime/display/TextureAtlas.h"
#include "runtime/storage/files.h"
#include "testing/findView.h"

#include <filesystem>

/// Makes the host serve a copy of its content pack whose files can change. Each new version of an atlas is marked in its
/// picture and in its list of regions, and each new background has a colour of its own, so that findProblem() can tell
/// which versions the game shows.
class ContentUpdate {
public:
    /// The copy is made in `folder`.
    ContentUpdate(host::GameServer* server, std::string folder)
        : original_(server->options.packFolder), folder_(std::move(folder))
    {
        namespace fs = std::filesystem;
        fs::create_directories(folder_);
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(original_)) {
            const fs::path copy = folder_ + fs::relative(entry, original_).string();
            entry.is_directory() ? void(fs::create_directory(copy)) : fs::create_symlink(entry, copy);
        }
        server->options.packFolder = folder_;
    }

    /// Publishes a new picture for an atlas that is in use, a new list of its regions, or both.
    void updateAtlas(const AtlasAsset* atlas, bool updatesPicture, bool updatesRegions)
    {
        auto [picture, regions] = releasesOf(atlas).back();
        const std::string mark = "version " + std::to_string(++version_);
        if (updatesPicture) {
            picture = version_;
            publish(atlas->uri(), readFile(original_ + atlas->uri()) + mark); // ignored by decoders
        }
        if (updatesRegions) {
            regions = version_;
            std::string text = readFile(original_ + regionsOf(atlas));
            text.insert(
                text.rfind("</"), "<SubTexture name=\"" + mark + R"(" x="0" y="0" width="1" height="1"/>)");
            publish(regionsOf(atlas), text);
        }
        releasesOf(atlas).emplace_back(picture, regions);
    }

    /// Publishes a new background for the current tournament.
    void updateBackground()
    {
        const Collection* collection = gameManager()->tournamentData()->collection();
        if (!collection)
            return;
        const std::string& file = collection->backgroundPath();
        const Color color = Color(++version_ % 30 * 8) << 16;
        publish(file, encodePng(Bitmap(1280, 720, color)));
        backgrounds_[file] = color;
    }

    void remove(const std::string& file)
    {
        std::filesystem::remove(folder_ + file);
        backgrounds_.erase(file);
    }

    void restore(const std::string& file)
    {
        if (!std::filesystem::exists(folder_ + file))
            std::filesystem::create_symlink(original_ + file, folder_ + file);
    }

    /// The atlases that the lobby and the round use.
    static std::vector<AtlasAsset*> atlases()
    {
        const SkinningData* skins = gameManager()->skinningData();
        return {AtlasAsset::CommonAtlas(), AtlasAsset::ScratchCardAtlas(), skins->cardSkin()->atlas(),
            skins->cardSkinX2()->atlas(), skins->dauberSkin()->atlas()};
    }

    /// Returns an empty text if every loaded atlas consists of files that belong together, and, with `mustBeCurrent`, if
    /// the game shows the published versions.
    std::string findProblem(bool mustBeCurrent)
    {
        for (const AtlasAsset* atlas : atlases()) {
            if (!atlas->loaded())
                continue;
            const std::vector<Release>& releases = releasesOf(atlas);
            const Release shown = versionsOf(atlas->getTextureAtlas());
            const auto& [picture, regions] = shown;
            const std::string text = atlas->uri() + " has the picture of version " + std::to_string(picture)
                + " and the regions of version " + std::to_string(regions);
            if (std::ranges::find(releases, shown) == releases.end())
                return text + ", which do not fit together";
            if (mustBeCurrent && shown != releases.back())
                return text + ", but there is a newer one";
        }
        return mustBeCurrent ? findWrongBackground() : "";
    }

private:
    using Release = std::pair<int, int>; // the versions of the picture and of the regions; 0 is the original

    static std::string regionsOf(const AtlasAsset* atlas)
    {
        return atlas->uri().substr(0, atlas->uri().rfind('.')) + ".xml";
    }

    std::vector<Release>& releasesOf(const AtlasAsset* atlas)
    {
        return releases_.try_emplace(atlas->uri(), 1).first->second;
    }

    void publish(const std::string& file, const std::string& bytes)
    {
        remove(file); // it may be a link to the original
        writeFile(folder_ + file, bytes);
        std::string index = readFile(folder_ + "assetIndex.txt");
        const std::size_t line = index.find(";" + file + ";");
        index.replace(line, index.find('\n', line) - line,
            ";" + file + ";" + std::to_string(bytes.size()) + ";" + std::to_string(version_));
        remove("assetIndex.txt");
        writeFile(folder_ + "assetIndex.txt", index);
    }

    static Release versionsOf(const TextureAtlas* atlas)
    {
        const auto number = [](std::string_view text) {
            const std::size_t mark = text.rfind("version ");
            return mark == text.npos ? 0 : std::stoi(std::string(text.substr(mark + 8)));
        };
        const std::vector<std::string> names = atlas->names();
        const auto marked = std::ranges::find_if(names, number);
        const std::string_view picture = *atlas->find(names.front())->image->bitmap().source;
        return {number(picture.substr(picture.size() - 16)), marked == names.end() ? 0 : number(*marked)};
    }

    std::string findWrongBackground() const
    {
        const Collection* collection = gameManager()->tournamentData()->collection();
        GameScreen* screen = GameScreen::current();
        if (!collection || !screen)
            return "";
        const std::string& file = collection->backgroundPath();
        const auto expected = backgrounds_.find(file);
        if (expected == backgrounds_.end())
            return "";
        const Bitmap& bitmap = findView<Image>(screen)->texture().image->bitmap();
        const int red = *bitmap.at(bitmap.width / 2, bitmap.height / 2), wanted = int(expected->second >> 16);
        return std::abs(red - wanted) < 4 ? "" : file + " is not the published version";
    }

    std::string original_, folder_;
    int version_ = 0;
    std::map<std::string, std::vector<Release>> releases_; // by the picture's path
    std::map<std::string, Color> backgrounds_;
};

/// Damages files in the game's cache, but only a few of the many sounds. `upTo` returns a random number below its
/// argument.
inline void damageCache(const std::string& folder, const std::function<int(std::size_t)>& upTo)
{
    std::vector<std::string> files;
    if (std::filesystem::exists(folder))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file())
                files.push_back(entry.path());
    std::ranges::sort(files);
    for (const std::string& file : files) {
        const bool listsRegions = file.ends_with(".xml") || file.ends_with(".fnt");
        if (upTo(listsRegions ? 2 : file.ends_with(".mp3") ? 30 : 5))
            continue;
        std::string bytes = readFile(file);
        if (const std::size_t number = bytes.find(" x=\"", std::size_t(upTo(bytes.size() + 1)));
            listsRegions && number != bytes.npos)
            bytes.insert(number + 4, "9"); // readable, but outside the picture
        else
            bytes.resize(upTo(2) ? bytes.size() / 2 : 0);
        writeFile(file, bytes);
    }
}
