/*
 * Keeps OpenGL copies of textures, found by a texture's id and renewed when its version differs
 * from the one sent last. A lookup sends what is out of date and hands back the OpenGL name;
 * asking for a frame goes through the same lookup first, then adds the buffers to draw into.
 * Everything here needs a current OpenGL context, the destructor too.
 */
#include "engine/screen/Textures.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace game {

// Opacity falls from the middle to the rim. At x = y = 15 the distance is 0.044 of the radius, so
// alpha is 255 * sqrt(0.956), cut to 249. In a corner the distance is 1.37, and without the clamp
// the root would be of a negative number.
static GLuint makeSpot() {
    constexpr int side = 32;
    std::vector<uint8_t> pixels;
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const float away = std::hypot(x + 0.5f - side / 2.0f, y + 0.5f - side / 2.0f) * 2 / side;
            const float light = std::clamp(1 - away, 0.0f, 1.0f);
            pixels.insert(pixels.end(), {255, 255, 255, static_cast<uint8_t>(255 * std::sqrt(light))});
        }
    }
    GLuint spot = 0;
    glGenTextures(1, &spot);
    glBindTexture(GL_TEXTURE_2D, spot);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, side, side, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // OpenGL's default filter reads smaller copies, and without them the texture would count as
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    return spot;
}

Textures::Textures() : spot_(makeSpot()) {
    constexpr uint8_t pixel[] = {255, 255, 255, 255};
    glGenTextures(1, &white_);
    glBindTexture(GL_TEXTURE_2D, white_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
        glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST); // in software the others cost a third of all
    }
}

Textures::~Textures() {
    for (const auto& [id, sent] : sent_) free(sent);
    glDeleteTextures(1, &white_);
    glDeleteTextures(1, &spot_);
}

void Textures::free(const Sent& sent) {
    glDeleteTextures(1, &sent.texture);
    glDeleteFramebuffers(1, &sent.frame);
    glDeleteRenderbuffers(1, &sent.depth);
}

// Frees the OpenGL objects inside the test, as erasing an entry does not delete them.
void Textures::tidy() {
    std::erase_if(sent_, [](const auto& each) {
        const bool gone = !each.second.from;
        if (gone) free(each.second);
        return gone;
    });
}

void Textures::send(const Texture& from, Sent& to) {
    const Picture& picture = from.picture();
    // Blanks the entry as well, so a target that is sent anew loses its frame and depth buffer,
    // and frameOf makes them again.
    free(std::exchange(to, {}));
    glGenTextures(1, &to.texture);
    to.from = &from;
    to.version = from.version();
    glBindTexture(GL_TEXTURE_2D, to.texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, picture.width(), picture.height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 picture.bytes().data());
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

GLuint Textures::of(const Texture* texture) {
    if (!texture || texture->picture().empty()) return white_;
    Sent& sent = sent_[texture->id()];
    if (sent.version != texture->version()) send(*texture, sent);
    return sent.texture;
}

GLuint Textures::frameOf(const Texture& target) {
    const GLuint texture = of(&target);
    if (texture == white_) return 0;
    Sent& sent = sent_[target.id()];
    if (sent.frame != 0) return sent.frame;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR); // it has no smaller copies from now on
    glGenRenderbuffers(1, &sent.depth);
    glBindRenderbuffer(GL_RENDERBUFFER, sent.depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, target.width(), target.height());
    glGenFramebuffers(1, &sent.frame);
    glBindFramebuffer(GL_FRAMEBUFFER, sent.frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, sent.depth);
    return sent.frame;
}

} // namespace game
