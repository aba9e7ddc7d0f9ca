// The clips that belong together, and the pictures they are made of, as one archive.
#pragma once
#include "ClipLanguage.h"
#include "Gallery.h"

/// A line of a bundle's wanted.txt: "name fps frames x y w h", then the ids of the parts that the game looks for.
/// A clip that nobody has animated yet shows a plate with its name for as many frames.
class AnimationBundle {
public:
    /// Reads the motion, and adds to the gallery the plates that stand-ins need. Draw the gallery before anything else.
    /// Takes from the shared folder the pictures that its clips name, and the clips that it wants and lacks.
    AnimationBundle(const std::filesystem::path& content, const std::string& folder,
        const std::vector<Wanted>& wanted, Gallery& gallery, const Album& shared, Report& report);

    const std::string& folder() const { return album_.folder; }
    const std::vector<BakedClip>& clips() const { return clips_; }

    /// The zip file.
    std::string bytes();

    /// Eight frames of a clip side by side, to judge the motion by eye.
    Surface strip(const BakedClip& clip) const;

private:
    const Picture& picture(const std::string& name, const Album& shared);
    void compare(const std::vector<Wanted>& wanted, Gallery& gallery, Report& report);
    void drawFrame(cairo_t* pencil, const BakedClip& clip, std::size_t frame) const;
    BakedClip standIn(const Wanted& wanted, Gallery& gallery);

    Album& album_;
    double scale_;
    std::vector<BakedClip> clips_;
};
