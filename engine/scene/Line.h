#pragma once

#include <vector>

#include "engine/scene/Renderer.h"

namespace game {

// A colour that changes along a way, 0 to 1.
struct Gradient {
    struct ColorKey {
        float at = 0;
        Color color{1, 1, 1, 1}; // without its transparency
    };
    struct AlphaKey {
        float at = 0;
        float alpha = 1;
    };

    std::vector<ColorKey> colors{{}}; // by place
    std::vector<AlphaKey> alphas{{}};

    Gradient() = default;
    // From texts such as "0 1 0 0, 1 0 0 1 0.5": at each place red, green, blue and, if it is not 1, the
    // opacity.
    static Gradient Parse(std::string_view text);
    Gradient(const Color& from, const Color& to);
    Color at(float place) const;
};

// A band that faces the camera, drawn through points.
class Line : public Renderer {
public:
    std::vector<Vector3> points;
    bool inWorld = true; // else the points are as its object sees them
    float startWidth = 1;
    float endWidth = 1;
    Gradient colors;

    Bounds bounds() const override;
    COMPONENT
};

} // namespace game
