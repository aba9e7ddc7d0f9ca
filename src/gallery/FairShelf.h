// Lays out the game's widgets in captioned rows on the lobby's background. On an empty sheet, use Rows.
#pragma once
#include "gallery/GallerySheet.h"

class FairShelf {
public:
    /// Fills the sheet with the darkened lobby background. `top` is the y of the first row.
    explicit FairShelf(GallerySheet& sheet, double top = 20);

    /// Starts a new row. `leastWidth` is the minimum width of each item.
    void startRow(double height, double leastWidth = 0);

    template <class T>
    T* add(Ref<T> view, const std::string& remark = "")
    {
        T* added = view;
        put(std::move(view), remark);
        return added;
    }

    /// For a view that expands later: `room` is the area it will need, in its local coordinates.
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
