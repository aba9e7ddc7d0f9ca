// A pair of shaders that works on the vertices of a draw list.
#pragma once

struct GlProgram {
    explicit GlProgram(std::string_view fragmentBody);
    ~GlProgram();
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;

    unsigned name;
    int target, how, rows; // places of the uniforms

    /// Shows a texture in the colour of the vertices.
    static const std::string_view light;
    /// The same with a colour matrix and a least alpha.
    static const std::string_view special;
    /// Spreads each pixel along one line.
    static const std::string_view blur;
};
