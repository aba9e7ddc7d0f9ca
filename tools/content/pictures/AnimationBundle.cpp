#include "AnimationBundle.h"

#include "AtlasSheet.h"
#include "shared/Pack.h"

#include <algorithm>

AnimationBundle::AnimationBundle(const std::filesystem::path& content, const std::string& folder,
    const std::vector<RequiredAsset>& required, ImageLibrary& library, const Album& shared, Report& report)
    : album_(library.read(folder, {})), scale_(library.scale())
{
    const auto pivotOf = [&](const std::string& name) {
        const Picture& found = picture(name, shared);
        return Pivot{found.originX, found.originY};
    };
    const auto read = [&](const std::filesystem::path& file) {
        std::vector<BakedClip> clips;
        try {
            clips = readClips(file, pivotOf);
        } catch (const std::exception& error) {
            report.error(error.what());
        }
        return clips;
    };
    for (const std::filesystem::path& file : filesUnder(content / folder, ".clips"))
        std::ranges::move(read(file), std::back_inserter(clips_));
    for (const RequiredAsset& line : required) {
        const std::filesystem::path file = content / shared.folder / (line.name + ".clips");
        if (std::ranges::find(clips_, line.name, &BakedClip::name) == clips_.end() && exists(file))
            for (BakedClip& clip : read(file))
                clips_.insert(clips_.begin(), std::move(clip));
    }
    compare(required, library, report);
}

const Picture& AnimationBundle::picture(const std::string& name, const Album& shared)
{
    for (const RenderedImage& rendered : album_.pictures)
        if (rendered.picture.name == name)
            return rendered.picture;
    return album_.pictures.emplace_back(shared.at(name).picture).picture;
}

void AnimationBundle::compare(
    const std::vector<RequiredAsset>& required, ImageLibrary& library, Report& report)
{
    for (const BakedClip& clip : clips_)
        if (std::ranges::find(required, clip.name, &RequiredAsset::name) == required.end())
            report.note("unknown clip " + clip.name + " in " + album_.folder);
    for (const RequiredAsset& line : required) {
        const std::string title = "clip " + line.name + " in " + album_.folder;
        const auto clip = std::ranges::find(clips_, line.name, &BakedClip::name);
        if (clip == clips_.end()) {
            report.note("missing " + title);
            clips_.push_back(createPlaceholder(line, library));
            continue;
        }
        if (line.number(0) != clip->framesPerSecond)
            report.note("size " + title + " runs at " + std::to_string(int(clip->framesPerSecond))
                + " frames per second, in the game at " + std::to_string(int(line.number(0))));
        const double frames = line.number(1);
        if (frames && frames != double(clip->frames.size()))
            report.note("size " + title + " has " + std::to_string(clip->frames.size())
                + " frames, the game expects " + std::to_string(int(frames)));
        for (std::size_t i = 6; i < line.words.size(); ++i)
            if (std::ranges::find(clip->objects, line.words[i], &ClipObject::id) == clip->objects.end())
                report.note("size " + title + " lacks its part " + line.words[i]);
    }
}

BakedClip AnimationBundle::createPlaceholder(const RequiredAsset& required, ImageLibrary& library)
{
    BakedClip clip;
    clip.name = required.name;
    clip.framesPerSecond = required.number(0);
    clip.x = required.number(2);
    clip.y = required.number(3);
    clip.width = required.number(4);
    clip.height = required.number(5);
    clip.isPlaceholder = true;
    const double count = required.number(1);
    clip.frames.resize(count ? std::size_t(count) : 24);
    std::vector<std::string> ids(
        required.words.begin() + std::min<std::ptrdiff_t>(6, std::ssize(required.words)),
        required.words.end());
    if (ids.empty())
        ids.push_back("plate");
    // Stack the parts, each slightly smaller than the one below. Large placeholders are rendered at a lower resolution.
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const double margin = 12.0 * double(i), width = std::max(8.0, clip.width - 2 * margin),
                     height = std::max(8.0, clip.height - 2 * margin),
                     shrink = std::min(1.0, 240 / std::max(width, height));
        const std::string picture = required.name + "/" + ids[i];
        library.addPlaceholder(album_, picture, int(width * shrink), int(height * shrink));
        clip.objects.push_back({ids[i], picture});
        for (auto& frame : clip.frames)
            frame.push_back({int(i), {1 / shrink, 0, 0, 1 / shrink, clip.x + margin, clip.y + margin}, 1});
    }
    return clip;
}

std::string AnimationBundle::bytes()
{
    std::vector<RenderedImage*> pictures;
    for (RenderedImage& rendered : album_.pictures)
        pictures.push_back(&rendered);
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
    for (int i = 0; i < shown; ++i) {
        cairo_save(pencil);
        cairo_translate(pencil, i * clip.width - clip.x, -clip.y);
        cairo_rectangle(pencil, clip.x, clip.y, clip.width, clip.height);
        cairo_clip(pencil);
        drawFrame(pencil, clip, clip.frames.size() * std::size_t(i) / shown);
        cairo_restore(pencil);
    }
    return surface;
}

void AnimationBundle::drawFrame(cairo_t* pencil, const BakedClip& clip, std::size_t frame) const
{
    const auto& parts = clip.frames[frame];
    const auto applyTransform = [&](const PlacedPart& part) {
        const Matrix& matrix = part.matrix;
        const cairo_matrix_t transform{matrix.a, matrix.b, matrix.c, matrix.d, matrix.x, matrix.y};
        cairo_transform(pencil, &transform);
    };
    const auto pictureOf = [&](const PlacedPart& part) {
        return album_.at(clip.objects[std::size_t(part.object)].content).surface.get();
    };
    for (const PlacedPart& part : parts) {
        const ClipObject& object = clip.objects[std::size_t(part.object)];
        // Cairo fails on a part shrunk to a speck, and then draws nothing more.
        const double area = std::abs(part.matrix.a * part.matrix.d - part.matrix.b * part.matrix.c);
        if (object.mask || area < 1e-3)
            continue;
        const auto mask = std::ranges::find(parts, part.mask, &PlacedPart::object);
        if (mask != parts.end())
            cairo_push_group(pencil);
        cairo_save(pencil);
        applyTransform(part);
        if (object.content.starts_with("clip:")) {
            drawFrame(pencil, *std::ranges::find(clips_, object.content.substr(5), &BakedClip::name), 0);
        } else {
            cairo_scale(pencil, 1 / scale_, 1 / scale_);
            cairo_set_source_surface(pencil, pictureOf(part), 0, 0);
            cairo_paint_with_alpha(pencil, part.alpha);
        }
        cairo_restore(pencil);
        if (mask == parts.end())
            continue;
        cairo_pop_group_to_source(pencil);
        cairo_save(pencil);
        applyTransform(*mask);
        cairo_scale(pencil, 1 / scale_, 1 / scale_);
        cairo_mask_surface(pencil, pictureOf(*mask), 0, 0);
        cairo_restore(pencil);
    }
}
