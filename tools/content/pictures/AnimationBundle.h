// Builds the archive of an animation bundle from its clips and images.
#pragma once
#include "ClipLanguage.h"
#include "ImageLibrary.h"

/// A bundle's required.txt lists the clips that the game needs. Each line is "name fps frames x y w h", followed by the
/// ids of the clip's parts (see ClipObject) that the game looks up. A listed clip that has no source file gets a
/// labelled placeholder.
class AnimationBundle {
public:
    /// Reads the clips and images. Those missing in `folder` are taken from the shared folder. The images are rendered
    /// later, by ImageLibrary::draw(). Call that before bytes() and strip().
    AnimationBundle(const std::filesystem::path& content, const std::string& folder,
        const std::vector<RequiredAsset>& required, ImageLibrary& library, const Album& shared,
        Report& report);

    const std::string& folder() const { return album_.folder; }
    const std::vector<BakedClip>& clips() const { return clips_; }

    /// Returns the zip file.
    std::string bytes();

    /// Renders eight frames of a clip side by side, for review.
    Surface strip(const BakedClip& clip) const;

private:
    const Picture& picture(const std::string& name, const Album& shared);
    void compare(const std::vector<RequiredAsset>& required, ImageLibrary& library, Report& report);
    void drawFrame(cairo_t* pencil, const BakedClip& clip, std::size_t frame) const;
    BakedClip createPlaceholder(const RequiredAsset& required, ImageLibrary& library);

    Album& album_;
    double scale_;
    std::vector<BakedClip> clips_;
};
