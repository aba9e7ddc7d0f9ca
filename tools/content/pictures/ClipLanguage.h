// Compiles key-frame descriptions of clips into baked frames, which list the placement of every part. See
// content/README.md for the syntax.
#pragma once
#include <functional>
#include <string>
#include <vector>

struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
};

/// The placement of one part (a ClipObject) in one frame.
struct PlacedPart {
    int object; // index into BakedClip::objects
    Matrix matrix; // from the part's own coordinates to those of the clip; an image's origin is its top left
    double alpha;
    int mask = -1; // index of the object that masks this one, or -1
};

/// A part of a clip: an image or an embedded clip.
struct ClipObject {
    std::string id;
    std::string content; // an image name, or "clip:NAME"
    bool mask = false; // invisible; its shape clips the parts that refer to it

    bool operator==(const ClipObject&) const = default;
};

struct BakedClip {
    std::string name;
    double framesPerSecond = 30;
    double x = 0, y = 0, width = 100, height = 100; // the bounds that the game uses
    std::vector<ClipObject> objects;
    std::vector<std::vector<PlacedPart>> frames;
    std::vector<std::string> marks; // named frame ranges and frame events, as lines of clips.txt
    bool isPlaceholder = false; // for a missing clip
};

/// The point of an image around which it turns and scales. Measured from the image's top left corner, before the image
/// is scaled for rendering.
struct Pivot {
    double x, y;
};

/// Reads all clips of a file. `pivotOf` returns an image's pivot and throws for an unknown image. Throws SourceError.
std::vector<BakedClip> readClips(
    const std::string& file, const std::function<Pivot(const std::string&)>& pivotOf);

/// Returns the text of clips.txt, from which the game reads the clips of an animation bundle. Lengths are multiplied by
/// `scale`, the scale at which the images are rendered.
std::string writeClips(const std::vector<BakedClip>& clips, double scale);
