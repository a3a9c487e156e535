#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/math/Quaternion.h"
#include "engine/scene/Model.h"
#include "engine/sculpt/Colors.h"
#include "engine/sculpt/Facets.h"

namespace game {

// Makes a model of coloured pieces with few corners, and its coarse form beside it. All in metres and
// degrees.
class Sculptor {
public:
    // A cut through a piece: how high it is, its half widths, and how far its middle is moved.
    struct Ring {
        float at, x, z, dx = 0, dz = 0;
    };

    // --- Where the next piece goes ---
    // Bones come after the one that they hang on. Without any the model is one still thing.
    void addBone(std::string_view name, std::string_view parent, const Vector3& position);
    void on(std::string_view bone); // moves what comes next, at places as it sees them
    void at(const Vector3& position, const Vector3& angles = {},
            float size = 1); // (90, 0, 0) lays it forwards
    const Vector3& placeOf(std::string_view bone) const { return bones_[find(bone)].place; } // in the model

    // --- How it looks ---
    float crease = 75;     // edges that are less sharp look round
    float rough = 0;       // by how much corners leave their places, as on rocks and leaves
    float dark = 0.16f;    // how much less light the lower end of a piece gets
    bool glows = false;    // as bright as can be, also in the shade
    bool isDetail = false; // without it in the coarse form, which small pieces never join

    // --- Pieces ---
    // Skin around cuts, the lowest first. A turn of 1 leads each of its sides to the next one's place.
    void loft(const std::vector<Ring>& rings, int sides, const Color& color, float turn = 0);
    void ball(const Vector3& center, const Vector3& size, const Color& color, int sides = 8, int rings = 5);
    // Its upper end is `top` times as wide as its lower one.
    void box(const Vector3& center, const Vector3& size, const Color& color, float top = 1);
    // An arm, a branch, a pole: `first` and `last` are half its widths at both ends.
    void limb(const Vector3& from, const Vector3& to, float first, float last, const Color& color,
              int sides = 5);
    // A thin thing that is seen from both sides; its corners go around it.
    void leaf(const std::vector<Vector3>& corners, const Color& color);
    void add(Facets facets);

    // --- All of it ---
    Shape take(std::string_view name);
    // With a node for each bone.
    ModelContent model(std::string_view name);
    bool empty() const { return shape_.vertices.empty(); }

private:
    struct Bone {
        std::string name;
        int32_t parent;
        Vector3 position, place; // below its parent; in the model
    };
    std::size_t find(std::string_view bone) const;
    Facets between(const std::vector<Ring>& rings, int sides, const Color& color, float turn) const;
    void place(Facets& facets) const;
    void add(const Facets& facets, std::vector<uint32_t>& list);

    Shape shape_;
    std::vector<uint32_t> triangles_;
    std::vector<Bone> bones_;
    uint16_t bone_ = 0;
    Vector3 base_, origin_;
    Quaternion turn_;
    float size_ = 1;
};

} // namespace game
