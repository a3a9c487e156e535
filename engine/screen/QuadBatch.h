#pragma once

#include <epoxy/gl.h>

#include <array>
#include <span>
#include <vector>

#include "core/math/Vector2.h"
#include "core/values/Color.h"
#include "engine/scene/Matrix4.h"

namespace game {

// Collects pieces with four corners and draws those that look alike at once, in the order in which they came.
class QuadBatch {
public:
    enum class Use {
        interface, // over all that is there
        scene      // hidden by what is nearer
    };
    // Outside of it nothing is seen. From -1 to 1 on the picture.
    struct Clip {
        float left = -1e9f, bottom = -1e9f, right = 1e9f, top = 1e9f;
    };
    struct Look {
        GLuint texture;
        bool glows = false; // it adds its light to what is behind it
        bool grey = false;  // without its colours
        bool exact = false; // its pixels are those of the screen, so nothing has to be mixed
        bool operator==(const Look&) const = default;
    };
    // Lower left, upper left, upper right, lower right.
    using Corners = std::array<Vector2, 4>;
    static Corners box(Vector2 low, Vector2 high) {
        return {low, Vector2(low.x, high.y), high, Vector2(high.x, low.y)};
    }

    explicit QuadBatch(Use use);
    ~QuadBatch();
    QuadBatch(const QuadBatch&) = delete;
    QuadBatch& operator=(const QuadBatch&) = delete;

    // `at` maps the corners to -1 to 1 on the picture.
    void add(const Look& look, const Matrix4& at, const Corners& corners, const Corners& inTexture,
             const Color& color, const Clip& clip) {
        add(look, at, corners, inTexture, color, color, clip);
    }
    void add(const Look& look, const Matrix4& at, const Corners& corners, const Corners& inTexture,
             const Color& bottom, const Color& top, const Clip& clip);
    // The same with a place in space for each corner, and colours from its left to its right side.
    void add(const Look& look, const Matrix4& at, const std::array<Vector3, 4>& corners,
             const Corners& inTexture, const Color& left, const Color& right);
    void flush();

private:
    struct Vertex {
        std::array<float, 4> place;
        Vector2 inTexture;
        Color color;
        static Vertex between(const Vertex& from, const Vertex& to, float share);
    };
    void add(const Look& look, std::span<const Vertex> corners);
    void addCut(const Look& look, std::vector<Vertex> corners, const Clip& clip);

    const Use use_;
    std::vector<Vertex> vertices_;
    std::vector<uint32_t> order_; // of the corners of each piece, in triangles
    Look look_{};
    GLint grey_ = 0; // the shader's switch
    GLuint program_, vertexArray_ = 0, buffer_ = 0, orderBuffer_ = 0;
    GLuint exactly_ = 0; // how textures are read then
};

} // namespace game
