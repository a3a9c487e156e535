#pragma once

#include <epoxy/gl.h>

#include <array>
#include <cstdint>

namespace game {

// A frame with several samples for each pixel: edges that are drawn in it are smooth.
class SmoothFrame {
public:
    SmoothFrame() = default;
    ~SmoothFrame();
    SmoothFrame(const SmoothFrame&) = delete;
    SmoothFrame& operator=(const SmoothFrame&) = delete;

    // As many as players want. Where they have not chosen, a graphics card takes four; without one they would
    // cost as much as all the rest.
    static int32_t samples();

    // Made anew when these numbers change.
    GLuint of(int32_t width, int32_t height, int32_t samples);
    // What was drawn so far can be read from here on, as from any frame. Drawing goes on in this one.
    void flatten() const;
    void copyTo(GLuint frame) const;

private:
    // Smooth and flat, each with colours and depth.
    std::array<GLuint, 2> frames_{};
    std::array<GLuint, 4> buffers_{};
    int32_t width_ = 0, height_ = 0, samples_ = 0;
};

} // namespace game
