// Clips: small descriptions of parts that move, baked into frames. content/README.md tells how they are written.
#pragma once
#include <functional>
#include <string>
#include <vector>

struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
};

/// One part on one frame, in drawing order.
struct PlacedPart {
    int object; // index into BakedClip::objects
    Matrix matrix; // takes the picture's own pixels (from its upper left corner) to the clip's space
    double alpha;
    int mask = -1; // the object through whose shape it shows
};

struct ClipObject {
    std::string id;
    std::string content; // a picture, or "clip:NAME"
    bool mask = false;

    bool operator==(const ClipObject&) const = default;
};

struct BakedClip {
    std::string name;
    double framesPerSecond = 30;
    double x = 0, y = 0, width = 100, height = 100; // what the game takes for the clip's size
    std::vector<ClipObject> objects;
    std::vector<std::vector<PlacedPart>> frames;
    std::vector<std::string> marks; // its sequences and events, as lines of clips.txt
    bool standIn = false; // nobody has animated it yet
};

struct Joint {
    double x, y;
};

/// All clips of a file. `joint` tells where a picture is held; it throws for an unknown picture.
/// Throws SourceError.
std::vector<BakedClip> readClips(
    const std::string& file, const std::function<Joint(const std::string&)>& joint);

/// The bundle's "clips.txt", in the units of pictures drawn at that scale.
std::string writeClips(const std::vector<BakedClip>& clips, double scale);
