#include "game/ui/widgets/RemoteImageCache.h"

namespace {

std::size_t sizeOf(const Texture& texture)
{
    return texture.image->bitmap().pixels.size();
}

}

void RemoteImageCache::add(const std::string& address, Texture texture)
{
    if (const auto old = std::ranges::find(entries_, address, &Entry::address); old != entries_.end()) {
        size_ -= sizeOf(old->texture);
        entries_.erase(old);
    }
    size_ += sizeOf(texture);
    entries_.push_back({address, std::move(texture)});
    while (size_ > SIZE_LIMIT) {
        size_ -= sizeOf(entries_.front().texture);
        entries_.pop_front();
    }
}

const Texture* RemoteImageCache::find(std::string_view address) const
{
    const auto found = std::ranges::find(entries_, address, &Entry::address);
    return found == entries_.end() ? nullptr : &found->texture;
}
