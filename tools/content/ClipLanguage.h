// Clips: small timeline descriptions (parts, keys, easings) baked into the frames of an animation bundle.
#pragma once
#include <functional>
#include <string>
#include <vector>

struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
};

/// One picture on one frame, in drawing order.
struct PlacedPart {
    int object; // index into BakedClip::objects
    Matrix matrix; // takes the picture's own pixels (from its upper left corner) to the clip's space
    double alpha;
};

struct ClipObject {
    std::string id, picture;
};

struct BakedClip {
    std::string name;
    double framesPerSecond = 30;
    double x = 0, y = 0, width = 100, height = 100; // what the game takes for the clip's size
    std::vector<ClipObject> objects;
    std::vector<std::vector<PlacedPart>> frames;
    bool standIn = false; // nobody has animated it yet
};

struct Joint {
    double x, y;
};

/// All clips of a file. `joint` tells where a picture is held; it throws for an unknown picture.
std::vector<BakedClip> readClips(
    const std::string& file, const std::function<Joint(const std::string&)>& joint);

/// The bundle's "clips.txt", in the units of pictures drawn at that scale.
std::string writeClips(const std::vector<BakedClip>& clips, double scale);
