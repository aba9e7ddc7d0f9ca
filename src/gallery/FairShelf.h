// Lays out the game's widgets in captioned rows, on top of the lobby's background image (a fair). The class Rows lays
// out views without a background image.
#pragma once
#include "gallery/GallerySheet.h"

class FairShelf {
public:
    /// Fills the sheet with the lobby's background, darkened. `top` is the y of the first row.
    explicit FairShelf(GallerySheet& sheet, double top = 20);

    /// Starts a new row. Each item is at least `minWidth` wide.
    void startRow(double height, double minWidth = 0);

    template <class T>
    T* add(Ref<T> view, const std::string& caption = "")
    {
        T* added = view;
        addItem(std::move(view), caption);
        return added;
    }

    /// For a view that expands later. `area` is the space that it will need, in its local coordinates.
    template <class T>
    T* add(Ref<T> view, const std::string& caption, const Rect& area)
    {
        T* added = view;
        addItem(std::move(view), caption, area);
        return added;
    }

private:
    void addItem(Ref<View> view, const std::string& caption, std::optional<Rect> area = {});

    GallerySheet& sheet_;
    double x_ = MARGIN, y_;
    double height_ = 0, minWidth_ = 0;

    static constexpr double MARGIN = 24, CAPTION_HEIGHT = 22;
};
