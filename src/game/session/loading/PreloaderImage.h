// The splash image, centred and letterboxed in black.
#pragma once
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

class PreloaderImage : public View {
public:
    explicit PreloaderImage(Texture texture);

    Image* image() const { return image_; }
    /// Scales the image to the largest size at which all of it fits into this area, and centres it. Black margins cover
    /// the rest of the area.
    void fitInto(double width, double height);

private:
    std::array<Ref<Quad>, 2> margins_{make<Quad>(1, 1, BLACK), make<Quad>(1, 1, BLACK)};
    Ref<Image> image_;
};
