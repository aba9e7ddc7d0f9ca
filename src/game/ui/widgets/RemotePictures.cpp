#include "game/ui/widgets/RemotePictures.h"

namespace {

std::size_t sizeOf(const Texture& picture)
{
    return picture.picture->bitmap().pixels.size();
}

}

void RemotePictures::add(const std::string& address, Texture picture)
{
    if (const auto old = std::ranges::find(entries_, address, &Entry::address); old != entries_.end()) {
        size_ -= sizeOf(old->picture);
        entries_.erase(old);
    }
    size_ += sizeOf(picture);
    entries_.push_back({address, std::move(picture)});
    while (size_ > SIZE_LIMIT) {
        size_ -= sizeOf(entries_.front().picture);
        entries_.pop_front();
    }
}

const Texture* RemotePictures::find(std::string_view address) const
{
    const auto found = std::ranges::find(entries_, address, &Entry::address);
    return found == entries_.end() ? nullptr : &found->picture;
}
