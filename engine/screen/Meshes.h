#pragma once

#include <epoxy/gl.h>

#include <unordered_map>
#include <vector>

#include "engine/scene/Mesh.h"

namespace game {

// The meshes that the graphics card has. They follow the engine's as textures do.
class Meshes {
public:
    struct Part {              // of the triangles
        std::size_t begin = 0; // its first byte
        GLsizei length = 0;
    };
    struct Sent {
        Ref<const Mesh> from;
        uint32_t version = 0;
        GLuint vertexArray = 0, vertices = 0, order = 0;
        GLint bones = 1;         // that move one vertex, at most
        std::vector<Part> parts; // one for each material
        Part coarse;
    };

    Meshes() = default;
    ~Meshes();
    Meshes(const Meshes&) = delete;
    Meshes& operator=(const Meshes&) = delete;

    const Sent& of(const Mesh& mesh);
    void tidy(); // once a frame

private:
    static void send(const Mesh& from, Sent& to);
    static void free(const Sent& sent);

    std::unordered_map<const Mesh*, Sent> sent_;
};

} // namespace game
