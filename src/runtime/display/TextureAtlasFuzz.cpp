#include "runtime/display/TextureAtlas.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    static const Ref<GpuImage> image = make<GpuImage>(Bitmap(64, 64));
    try {
        auto atlas = make<TextureAtlas>(image, std::string_view(reinterpret_cast<const char*>(data), size));
        for (const std::string& name : atlas->names()) {
            const Texture texture = atlas->texture(name);
            if (!(texture.region.right() <= 64 && texture.region.bottom() <= 64 && texture.width() >= 0))
                std::abort();
        }
    } catch (const std::runtime_error&) {
    }
    Object::sweep();
    return 0;
}
