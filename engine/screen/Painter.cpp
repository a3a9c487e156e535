/*
 * Puts a frame together in a fixed order: cameras that draw into textures, those that draw to the
 * screen, then the interface. Pictures for others take the same way into a texture of their own,
 * from which the pixels are read back.
 */
#include "engine/screen/Painter.h"

#include "engine/screen/Gl.h"

namespace game {

void Painter::begin(GLuint frame, int32_t width, int32_t height) {
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glViewport(0, 0, width, height);
    // glClear obeys this mask, so the depth would stay uncleared if it were off.
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Painter::draw(Camera& camera, int32_t width, int32_t height, const SmoothFrame* smooth) {
    Camera::beforeDrawing(camera);
    scene_.draw(camera, width, height, smooth);
    Camera::afterDrawing(camera);
}

void Painter::draw(GLuint frame, int32_t width, int32_t height, FrameReader* reader) {
    textures_.tidy();
    scene_.collect();
    // Pictures of other cameras first: what the screen shows may contain them.
    for (Camera* camera : Camera::all()) {
        if (!camera->target) continue;
        const Texture& target = *camera->target;
        glBindFramebuffer(GL_FRAMEBUFFER, textures_.frameOf(target));
        draw(*camera, target.width(), target.height());
    }
    const int32_t samples = SmoothFrame::samples();
    const SmoothFrame* smooth = samples > 0 ? &smooth_ : nullptr;
    // With smoothing the cameras draw into a frame of several samples, which is copied to the real
    // one before the reader and the interface get to it.
    begin(smooth ? smooth_.of(width, height, samples) : frame, width, height);
    for (Camera* camera : Camera::all()) {
        if (!camera->target) draw(*camera, width, height, smooth);
    }
    if (smooth) smooth->copyTo(frame);
    if (reader) reader->read(false, width, height);
    interface_.draw({static_cast<float>(width), static_cast<float>(height)});
    if (reader) reader->read(true, width, height);
    Gl::check("drawing");
}

// The target lives only for this call.
template <class Draw>
Picture Painter::take(int32_t width, int32_t height, const Draw& draw) {
    const Texture target(Picture(width, height));
    draw(textures_.frameOf(target));
    // Drawing may have left another frame bound, and glReadPixels reads from the bound one.
    glBindFramebuffer(GL_FRAMEBUFFER, textures_.frameOf(target));
    Picture picture(width, height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.bytes().data());
    return picture;
}

Picture Painter::picture(int32_t width, int32_t height) {
    return take(width, height, [&](GLuint frame) { draw(frame, width, height); });
}

Picture Painter::photograph(Camera& camera, int32_t width, int32_t height) {
    return take(width, height, [&](GLuint frame) {
        // Needed here because this way does not go through the drawing of a whole frame, which
        // collects by itself.
        scene_.collect();
        begin(frame, width, height);
        draw(camera, width, height);
    });
}

} // namespace game
