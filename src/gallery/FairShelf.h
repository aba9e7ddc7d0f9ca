// A sheet that looks like the lobby, with widgets side by side, row by row, each above a remark.
#pragma once
#include "gallery/GallerySheet.h"

class FairShelf {
public:
    /// Covers the sheet. The rows begin so far below its top.
    explicit FairShelf(GallerySheet& sheet, double top = 20);

    /// Each thing has at least so much room.
    void startRow(double height, double leastWidth = 0);

    template <class T>
    T* add(Ref<T> view, const std::string& remark = "")
    {
        T* added = view;
        put(std::move(view), remark);
        return added;
    }

    /// For what opens later: the room that it will take, seen from its own 0, 0.
    template <class T>
    T* add(Ref<T> view, const std::string& remark, const Rect& room)
    {
        T* added = view;
        put(std::move(view), remark, room);
        return added;
    }

private:
    void put(Ref<View> view, const std::string& remark, std::optional<Rect> room = {});

    GallerySheet& sheet_;
    double x_ = edge, y_;
    double height_ = 0, leastWidth_ = 0;

    static constexpr double edge = 24, remarkHeight = 22;
};
