#pragma once

#include <epoxy/gl.h>

#include <unordered_map>

#include "engine/assets/Texture.h"

namespace game {

// The pictures that the graphics card has. They follow the textures: a changed picture is sent anew, and goes
// with its texture.
class Textures {
public:
    Textures();
    ~Textures();

    // A white one for none, and for an empty picture.
    GLuint of(const Texture* texture);
    GLuint spot() const { return spot_; } // soft, round and white
    // A texture that a camera draws into has a frame for it.
    GLuint frameOf(const Texture& target);
    // Lets go of those whose textures have gone. Called once a frame.
    void tidy();

private:
    struct Sent {
        Ref<const Texture> from;
        GLuint texture = 0;
        GLuint frame = 0, depth = 0; // only of targets
        uint32_t version = 0;
    };
    static void send(const Texture& from, Sent& to);
    static void free(const Sent& sent);

    std::unordered_map<int32_t, Sent> sent_; // by the textures' ids
    GLuint white_ = 0, spot_ = 0;
};

} // namespace game
