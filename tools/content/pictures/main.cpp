// artc CONTENT PACK [--previews]: builds the atlases, skins, images and clips, in 720p and in 480p.
//
// --previews also writes contact sheets and clip strips to PACK/../look.
#include "AnimationBundle.h"
#include "AtlasSheet.h"
#include "BitmapFont.h"
#include "previews.h"
#include "shared/Pack.h"

#include <algorithm>
#include <cstdio>
#include <fontconfig/fontconfig.h>
#include <functional>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

// Restricts fontconfig to our own fonts, so that every machine renders the same.
void useOwnFonts(const fs::path& fonts, const fs::path& cache)
{
    FcConfig* config = FcConfigCreate();
    const std::string text = "<fontconfig><cachedir>" + cache.string() + "</cachedir></fontconfig>";
    FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(text.c_str()), FcFalse);
    FcConfigAppFontAddDir(config, reinterpret_cast<const FcChar8*>(fonts.c_str()));
    FcConfigSetCurrent(config);
}

std::vector<std::string> foldersIn(const fs::path& folder)
{
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.is_directory())
            names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
}

class ImageBuilder {
public:
    ImageBuilder(fs::path content, const ServerNames& names, Pack& pack, Report& report, bool small)
        : content_(std::move(content))
        , names_(names)
        , pack_(pack)
        , report_(report)
        , small_(small)
        , library_(content_, small ? 2.0 / 3 : 1, report)
    {
    }

    /// Rendering and packing take most of the time and run on all cores.
    void make()
    {
        for (const std::string& name : foldersIn(content_ / "atlases"))
            addAtlases(read("atlases/" + name));
        addAtlases(read("skins"));
        addPictures(read("images"), mode() + "/");
        if (!small_) {
            addPictures(read("backgrounds"), "");
            addPictures(read("packaged"), "");
        }
        const Album& shared = library_.read("animations/shared", {});
        for (const std::string& name : foldersIn(content_ / "animations"))
            if (name != "shared")
                addBundle("animations/" + name, shared);
        library_.draw();
        report_.runAll(work_);
    }

    const ImageLibrary& library() const { return library_; }
    const std::deque<AnimationBundle>& bundles() const { return bundles_; }

private:
    std::string mode() const { return small_ ? "480" : "720"; }

    Album& read(const std::string& folder)
    {
        return library_.read(folder, readRequiredAssets(content_ / folder / "required.txt", names_));
    }

    void addAtlases(Album& album)
    {
        std::map<std::string, std::vector<RenderedImage*>> atlases;
        for (RenderedImage& rendered : album.pictures)
            atlases[rendered.picture.atlas.empty() ? album.folder : rendered.picture.atlas].push_back(
                &rendered);
        for (auto& [name, pictures] : atlases)
            work_.push_back([this, name, pictures] {
                const AtlasSheet sheet(pictures, fs::path(name).filename().string() + ".atf");
                pack_.write(mode() + "/" + name + ".atf", png(sheet.surface));
                pack_.write(mode() + "/" + name + ".xml", sheet.xml);
            });
    }

    void addPictures(const Album& album, const std::string& target)
    {
        for (const RenderedImage& rendered : album.pictures)
            work_.push_back(
                [this, &rendered, file = target + album.folder + "/" + rendered.picture.name + ".png"] {
                pack_.write(file, png(rendered.surface));
            });
    }

    void addBundle(const std::string& folder, const Album& shared)
    {
        AnimationBundle& bundle = bundles_.emplace_back(content_, folder,
            readRequiredAssets(content_ / folder / "required.txt", names_), library_, shared, report_);
        work_.push_back(
            [this, &bundle] { pack_.write(mode() + "/" + bundle.folder() + ".zip", bundle.bytes()); });
    }

    fs::path content_;
    const ServerNames& names_;
    Pack& pack_;
    Report& report_;
    bool small_;
    ImageLibrary library_;
    std::deque<AnimationBundle> bundles_;
    std::vector<std::function<void()>> work_;
};

void makeFonts(const fs::path& content, Pack& pack)
{
    std::vector<std::string> files;
    for (const char* file : {"lilita-one-latin-400", "lilita-one-latin-ext-400", "nunito-latin-ext-800"})
        files.push_back((content / "fonts" / file).string() + "-normal.woff");
    const BitmapFont font(files, "SharkLatin", 48);
    pack.write("fonts/SharkLatin.png", png(font.sheet));
    pack.write("fonts/SharkLatin.fnt", font.description);
}

void copyParticles(const fs::path& content, Pack& pack)
{
    for (const fs::path& file : filesUnder(content / "particles", ""))
        pack.write(fs::relative(file, content), readFile(file));
}

void makePictures(const fs::path& content, Pack& pack, Report& report, const std::set<std::string>& flags)
{
    const ServerNames names = readServerNames(pack.beside("names.txt"));
    useOwnFonts(content / "art/font", pack.beside("fontcache"));
    ImageBuilder large(content, names, pack, report, false);
    large.make();
    ImageBuilder(content, names, pack, report, true).make();
    makeFonts(content, pack);
    copyParticles(content, pack);
    pack.removeLeftovers({"480", "720", "backgrounds", "packaged", "particles"});
    if (flags.contains("--previews")) {
        const fs::path previews = pack.beside("look");
        for (const AnimationBundle& bundle : large.bundles())
            drawStrips(bundle, previews / bundle.folder());
        drawContactSheets(large.library(), previews / "sheets");
    }
}

}

int main(int count, char** words)
try {
    if (count < 3)
        throw std::runtime_error("usage: artc CONTENT PACK [--previews]");
    Pack pack(words[2]);
    Report report;
    makePictures(words[1], pack, report, {words + 3, words + count});
    return report.finish(pack.beside("notes-pictures.txt"));
} catch (const std::exception& error) {
    std::fprintf(stderr, "artc: %s\n", error.what());
    return 1;
}
