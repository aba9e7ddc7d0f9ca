#include "AnimationBundle.h"

#include "AtlasSheet.h"
#include "Pack.h"

#include <algorithm>

AnimationBundle::AnimationBundle(const std::filesystem::path& content, const std::string& folder,
    const std::vector<Wanted>& wanted, Gallery& gallery, Report& report)
    : album_(gallery.read(folder, {})), scale_(gallery.scale())
{
    const auto joint = [&](const std::string& name) {
        const Picture& picture = album_.at(name).picture;
        return Joint{picture.originX, picture.originY};
    };
    for (const std::filesystem::path& file : filesUnder(content / folder, ".clips")) {
        try {
            std::ranges::move(readClips(file, joint), std::back_inserter(clips_));
        } catch (const std::exception& error) {
            report.error(error.what());
        }
    }
    compare(wanted, gallery, report);
}

void AnimationBundle::compare(const std::vector<Wanted>& wanted, Gallery& gallery, Report& report)
{
    for (const BakedClip& clip : clips_)
        if (std::ranges::find(wanted, clip.name, &Wanted::name) == wanted.end())
            report.note("unknown clip " + clip.name + " in " + album_.folder);
    for (const Wanted& line : wanted) {
        const std::string title = "clip " + line.name + " in " + album_.folder;
        const auto clip = std::ranges::find(clips_, line.name, &BakedClip::name);
        if (clip == clips_.end()) {
            report.note("missing " + title);
            clips_.push_back(standIn(line, gallery));
            continue;
        }
        const double frames = line.number(1);
        if (frames && frames != double(clip->frames.size()))
            report.note("size " + title + " has " + std::to_string(clip->frames.size())
                + " frames, the game counts on " + std::to_string(int(frames)));
        for (std::size_t i = 6; i < line.words.size(); ++i)
            if (std::ranges::find(clip->objects, line.words[i], &ClipObject::id) == clip->objects.end())
                report.note("size " + title + " lacks its part " + line.words[i]);
    }
}

BakedClip AnimationBundle::standIn(const Wanted& wanted, Gallery& gallery)
{
    BakedClip clip{wanted.name, wanted.number(0), wanted.number(2), wanted.number(3), wanted.number(4),
        wanted.number(5), {}, {}, true};
    const double count = wanted.number(1);
    clip.frames.resize(count ? std::size_t(count) : 24);
    std::vector<std::string> ids(
        wanted.words.begin() + std::min<std::ptrdiff_t>(6, std::ssize(wanted.words)), wanted.words.end());
    if (ids.empty())
        ids.push_back("plate");
    // The parts lie on each other, each a little smaller than the one below.
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const double margin = 12.0 * double(i), width = std::max(8.0, clip.width - 2 * margin),
                     height = std::max(8.0, clip.height - 2 * margin);
        const std::string picture = "stand-in/" + wanted.name + "/" + ids[i];
        gallery.addPlate(album_, picture, int(width), int(height));
        clip.objects.push_back({ids[i], picture});
        for (auto& frame : clip.frames)
            frame.push_back({int(i), {1, 0, 0, 1, clip.x + margin, clip.y + margin}, 1});
    }
    return clip;
}

std::string AnimationBundle::bytes()
{
    std::vector<Drawn*> pictures;
    for (Drawn& drawn : album_.pictures)
        pictures.push_back(&drawn);
    const AtlasSheet sheet(pictures, "atlas.png");
    return zip({{"atlas.png", png(sheet.surface)}, {"atlas.xml", sheet.xml},
                   {"clips.txt", writeClips(clips_, scale_)}},
        true);
}

Surface AnimationBundle::strip(const BakedClip& clip) const
{
    constexpr int shown = 8;
    Surface surface(int(clip.width) * shown, int(clip.height));
    const Pencil pencil(surface);
    cairo_set_source_rgb(pencil, .42, .24, .6);
    cairo_paint(pencil);
    for (int i = 0; i < shown; ++i)
        for (const PlacedPart& part : clip.frames[clip.frames.size() * std::size_t(i) / shown]) {
            const Drawn& drawn = album_.at(clip.objects[std::size_t(part.object)].picture);
            const cairo_matrix_t matrix{part.matrix.a, part.matrix.b, part.matrix.c, part.matrix.d,
                part.matrix.x - clip.x + i * clip.width, part.matrix.y - clip.y};
            cairo_save(pencil);
            cairo_transform(pencil, &matrix);
            cairo_scale(pencil, 1 / scale_, 1 / scale_);
            cairo_set_source_surface(pencil, drawn.surface.get(), 0, 0);
            cairo_paint_with_alpha(pencil, part.alpha);
            cairo_restore(pencil);
        }
    return surface;
}
