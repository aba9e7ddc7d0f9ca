// Lays out views in rows on a gallery sheet and writes a name below each view.
#pragma once
#include "gallery/GallerySheet.h"

class Rows {
public:
    /// `height` is the height of each row, including the names.
    Rows(GallerySheet& sheet, double height, Color nameColor = 0x5b4a70)
        : sheet_(sheet), height_(height), nameColor_(nameColor)
    {
    }

    template <class T>
    T* add(Ref<T> view, const std::string& name)
    {
        T* added = view;
        addItem(std::move(view), name);
        return added;
    }

private:
    void addItem(Ref<View> view, const std::string& name);

    GallerySheet& sheet_;
    double height_;
    Color nameColor_;
    double x_ = EDGE, y_ = EDGE;

    static constexpr double EDGE = 16, CAPTION = 16;
};
