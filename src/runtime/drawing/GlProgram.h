// A shader program for the vertices of a draw list.
#pragma once

struct GlProgram {
    /// `fragmentBody` is one of the shader sources below.
    explicit GlProgram(std::string_view fragmentBody);
    ~GlProgram();
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;

    unsigned name; // OpenGL's id of the program
    /// Uniform locations: `target` is the transform from pixels to clip space, `parameters` the shader-specific
    /// parameters, and `rows` the colour matrix.
    int target, parameters, rows;

    /// Source of the basic, lightweight fragment shader: the texture multiplied by the vertex colour.
    static const std::string_view light;
    /// Like `light`, plus a colour matrix and an alpha threshold.
    static const std::string_view special;
    /// A one-dimensional Gaussian blur.
    static const std::string_view blur;
};
