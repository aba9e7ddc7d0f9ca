// A Cairo image surface, with SVG rendering, nine-slice stretching and PNG encoding.
#pragma once
#include <cairo.h>
#include <string>
#include <utility>

class Surface {
public:
    Surface() = default;
    Surface(int width, int height) : handle_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height))
    {
    }
    explicit Surface(cairo_surface_t* handle) : handle_(handle) { }
    Surface(Surface&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) { }
    Surface& operator=(Surface&& other) noexcept
    {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Surface()
    {
        if (handle_)
            cairo_surface_destroy(handle_);
    }

    cairo_surface_t* get() const { return handle_; }
    int width() const { return cairo_image_surface_get_width(handle_); }
    int height() const { return cairo_image_surface_get_height(handle_); }

private:
    cairo_surface_t* handle_ = nullptr;
};

/// A scoped Cairo drawing context.
class Pencil {
public:
    explicit Pencil(const Surface& surface) : handle_(cairo_create(surface.get())) { }
    ~Pencil() { cairo_destroy(handle_); }
    Pencil(const Pencil&) = delete;
    operator cairo_t*() const { return handle_; }

private:
    cairo_t* handle_;
};

/// Renders a drawing of this size, enlarged by `scale`. Throws std::runtime_error for invalid SVG.
Surface renderSvg(const std::string& svg, int width, int height, double scale);

/// Throws std::runtime_error if it is no valid PNG file. The result's pixel format depends on the file.
Surface readPng(const std::string& file);

/// Returns a copy in another size, and in the pixel format of drawings.
Surface scaled(const Surface& from, double scale);

/// Resizes an image by nine-slice stretching. `grid` is the rectangle of the middle slice, as "x,y,w,h". If it is
/// empty, the whole image is scaled.
Surface stretch(const Surface& from, const std::string& grid, double width, double height);

std::string png(const Surface& surface);
