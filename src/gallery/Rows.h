// Puts things on a sheet side by side, row by row, each above its name.
#pragma once
#include "gallery/GallerySheet.h"

class Rows {
public:
    /// Each thing has at least that much room.
    Rows(GallerySheet& sheet, double leastWidth, double height)
        : sheet_(sheet), leastWidth_(leastWidth), height_(height)
    {
    }

    template <class T>
    T* add(Ref<T> view, const std::string& name)
    {
        T* added = view;
        put(std::move(view), name);
        return added;
    }

private:
    void put(Ref<View> view, const std::string& name);

    GallerySheet& sheet_;
    double leastWidth_, height_;
    double x_ = EDGE, y_ = EDGE;

    static constexpr double EDGE = 16, CAPTION = 16;
};
