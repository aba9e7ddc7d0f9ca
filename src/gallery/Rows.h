// Puts things on a sheet side by side, row by row, each above its name.
#pragma once
#include "gallery/GallerySheet.h"

class Rows {
public:
    /// Each row is that high.
    Rows(GallerySheet& sheet, double height, Color nameColor = 0x5b4a70)
        : sheet_(sheet), height_(height), nameColor_(nameColor)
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
    double height_;
    Color nameColor_;
    double x_ = EDGE, y_ = EDGE;

    static constexpr double EDGE = 16, CAPTION = 16;
};
