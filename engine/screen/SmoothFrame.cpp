/*
 * Holds two frames of equal size, one with several samples for each pixel and one with a single
 * one. of() makes them and gives the first to draw into; flatten() and copyTo() merge its samples
 * into the second or into another frame. They use the numbers and frames of the last of(), which
 * must therefore come first.
 */
#include "engine/screen/SmoothFrame.h"

#include <algorithm>
#include <string_view>
#include <tuple>

#include "engine/scene/Quality.h"

namespace game {

static bool hasGraphicsCard() {
    const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    constexpr std::string_view software[] = {"llvmpipe", "softpipe", "SwiftShader", "Software"};
    return std::ranges::none_of(software, [&](auto each) { return driver.find(each) != driver.npos; });
}

int32_t SmoothFrame::samples() {
    // Asked once, at the first call, so an OpenGL context must be current by then.
    static const int32_t usual = hasGraphicsCard() ? 4 : 0;
    // 0 or less means no choice, 1 means off, and larger numbers are taken as they are.
    if (Quality::antialiasing <= 0) return usual;
    return Quality::antialiasing > 1 ? Quality::antialiasing : 0;
}

SmoothFrame::~SmoothFrame() {
    glDeleteFramebuffers(2, frames_.data());
    glDeleteRenderbuffers(4, buffers_.data());
}

GLuint SmoothFrame::of(int32_t width, int32_t height, int32_t samples) {
    // What is compared is the number asked for, not the one the card allowed, or a request beyond
    // its limit would renew the buffers each time.
    if (std::tie(width_, height_, samples_) == std::tie(width, height, samples)) return frames_[0];
    std::tie(width_, height_, samples_) = std::tie(width, height, samples);
    if (frames_[0] == 0) {
        glGenFramebuffers(2, frames_.data());
        glGenRenderbuffers(4, buffers_.data());
    }
    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Buffers 0 and 1 are the smooth colours and depth, 2 and 3 the flat ones.
    for (const int i : {0, 1, 2, 3}) {
        const bool isFlat = i > 1, isDepth = i % 2 == 1;
        glBindFramebuffer(GL_FRAMEBUFFER, frames_[isFlat]);
        glBindRenderbuffer(GL_RENDERBUFFER, buffers_[i]);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, isFlat ? 0 : std::min(samples, most),
                                         isDepth ? GL_DEPTH24_STENCIL8 : GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER,
                                  isDepth ? GL_DEPTH_STENCIL_ATTACHMENT : GL_COLOR_ATTACHMENT0,
                                  GL_RENDERBUFFER, buffers_[i]);
    }
    // After a renewal the flat frame is still bound, so the caller has to bind this one.
    return frames_[0];
}

static void copy(GLuint from, GLuint to, int32_t width, int32_t height, GLbitfield parts) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // Blits obey the scissor test, which would cut the copy down to one camera's part. It stays
    // off afterwards.
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, parts, GL_NEAREST);
}

void SmoothFrame::flatten() const {
    copy(frames_[0], frames_[1], width_, height_, GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    // copy() leaves the two bound the other way round.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frames_[1]);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frames_[0]);
}

void SmoothFrame::copyTo(GLuint frame) const {
    copy(frames_[0], frame, width_, height_, GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
}

} // namespace game
