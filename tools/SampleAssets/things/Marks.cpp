#include <cmath>
#include <numbers>

#include "engine/sculpt/Sculptor.h"
#include "tools/SampleAssets/SampleModel.h"

// What shows how a fight goes: rings on the ground, the light of blows, what flies. Rings and lights are
// white: whoever shows them gives them a colour.
namespace game {

constexpr float round = 2 * std::numbers::pi_v<float>;

static Sculptor lightSculptor() {
    Sculptor s;
    s.glows = s.isDetail = true; // without a shadow
    s.dark = 0;
    return s;
}

// Joins rows of corners, each as long, in a band; the last row joins the first one when it is closed.
static std::vector<uint32_t> bandOf(uint32_t rows, uint32_t length, bool closed) {
    std::vector<uint32_t> triangles;
    for (uint32_t row = 0; row + (closed ? 0 : 1) < rows; ++row) {
        for (uint32_t i = 0; i + 1 < length; ++i) {
            const uint32_t a = row * length + i, b = (row + 1) % rows * length + i;
            triangles.insert(triangles.end(), {a, a + 1, b + 1, a, b + 1, b});
        }
    }
    return triangles;
}

// A metre to each side. It fades inwards; one that aims has four points.
static ModelContent makeRing(bool aims) {
    constexpr uint32_t steps = 48;
    Facets ring;
    for (uint32_t i = 0; i < steps; ++i) {
        const float angle = round * static_cast<float>(i) / steps;
        const float point = aims && i % 12 == 0 ? 0.16f : 0;
        for (const auto& [away, alpha] :
             {std::pair(0.82f - point, 0.0f), {0.91f - point, 1.0f}, {1.0f, 1.0f}}) {
            ring.corners.emplace_back(std::sin(angle) * away, 0, std::cos(angle) * away);
            ring.colors.push_back({1, 1, 1, alpha});
        }
    }
    ring.triangles = bandOf(steps, 3, true);
    Sculptor s = lightSculptor();
    s.add(std::move(ring));
    return s.model("Ring");
}
static const SampleModel ring("things/Ring", [] { return makeRing(false); });
static const SampleModel aim("things/Aim", [] { return makeRing(true); });

// Points ahead, and fades behind.
static const SampleModel chevron("things/Chevron", [] {
    Facets mark;
    for (const auto& [x, z] : {std::pair(-0.4f, -0.1f), {0.0f, 0.35f}, {0.4f, -0.1f}}) {
        for (const auto& [back, alpha] : {std::pair(0.4f, 0.0f), {0.17f, 1.0f}, {0.0f, 1.0f}}) {
            mark.corners.emplace_back(x, 0, z - back);
            mark.colors.push_back({1, 1, 1, alpha});
        }
    }
    mark.triangles = bandOf(3, 3, false);
    Sculptor s = lightSculptor();
    s.add(std::move(mark));
    return s.model("Chevron");
});

// A wall of light around a square metre, to be stretched around a whole area.
static const SampleModel frame("things/Frame", [] {
    Facets frame;
    for (const auto& [x, z] : {std::pair(-0.5f, -0.5f), {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}}) {
        for (const auto& [height, alpha] : {std::pair(0.0f, 0.75f), {0.15f, 0.35f}, {1.6f, 0.0f}}) {
            frame.corners.emplace_back(x, height, z);
            frame.colors.push_back({1, 0.42f, 0.25f, alpha});
        }
    }
    frame.triangles = bandOf(4, 3, true);
    Sculptor s = lightSculptor();
    s.add(std::move(frame));
    return s.model("Frame");
});

// A wall of light around a metre to each side.
static const SampleModel storm("things/Storm", [] {
    constexpr uint32_t steps = 64;
    Facets wall;
    for (uint32_t i = 0; i < steps; ++i) {
        const float angle = round * static_cast<float>(i) / steps;
        for (const auto& [height, alpha] : {std::pair(0.0f, 0.8f), {0.12f, 0.35f}, {1.0f, 0.0f}}) {
            wall.corners.emplace_back(std::sin(angle), height, std::cos(angle));
            wall.colors.push_back({1, 1, 1, alpha});
        }
    }
    wall.triangles = bandOf(steps, 3, true);
    Sculptor s = lightSculptor();
    s.add(std::move(wall));
    return s.model("Storm");
});

// A blow lands. It faces back along z.
static const SampleModel star("things/Star", [] {
    constexpr uint32_t corners = 16;
    Facets star{{{}}, {{1, 1, 1, 1}}, {}};
    for (uint32_t i = 0; i < corners; ++i) {
        const float angle = round * static_cast<float>(i) / corners, away = i % 2 ? 0.38f : i % 4 ? 0.72f : 1;
        star.corners.emplace_back(std::sin(angle) * away, std::cos(angle) * away, 0);
        star.colors.push_back({1, 0.89f, 0.48f, 1});
        star.triangles.insert(star.triangles.end(), {0, i + 1, (i + 1) % corners + 1});
    }
    Sculptor s = lightSculptor();
    s.add(std::move(star));
    return s.model("Star");
});

// What a blade leaves in the air: a crescent that lies before whoever strikes, bright where the blade is.
static const SampleModel sweep("things/Sweep", [] {
    constexpr uint32_t steps = 13;
    Facets band;
    for (uint32_t i = 0; i < steps; ++i) {
        const float part = static_cast<float>(i) / (steps - 1), angle = (part - 0.5f) * 2.9f;
        const float width = 0.45f * std::sin(part * std::numbers::pi_v<float>);
        for (const float away : {1.15f - width, 1.15f}) {
            band.corners.emplace_back(std::sin(angle) * away, 0.1f * std::cos(angle * 2),
                                      std::cos(angle) * away);
            band.colors.push_back({1, 1, 1, (1 - part) * (away > 1.1f ? 0.95f : 0.25f)});
        }
    }
    band.triangles = bandOf(steps, 2, false);
    Facets below = band; // it is seen from both sides
    for (std::size_t i = 0; i < below.triangles.size(); i += 3)
        std::swap(below.triangles[i], below.triangles[i + 1]);
    Sculptor s = lightSculptor();
    s.add(std::move(band));
    s.add(std::move(below));
    return s.model("Sweep");
});

static const SampleModel arrow("things/Arrow", [] {
    Sculptor s;
    s.at({}, {90, 0, 0});
    s.loft({{-0.35f, 0.014f, 0.014f}, {0.3f, 0.014f, 0.014f}}, 4, rgb(0xC89A60));
    s.loft({{0.28f, 0.045f, 0.045f}, {0.42f, 0, 0}}, 4, rgb(0xE8F0F8));
    s.loft({{-0.4f, 0.05f, 0.008f}, {-0.2f, 0.02f, 0.008f}}, 4, rgb(0xF4F0E0));
    return s.model("Arrow");
});

static const SampleModel bolt("things/Bolt", [] {
    Sculptor s = lightSculptor();
    s.dark = 0.35f;
    s.at({}, {90, 0, 0});
    s.loft({{-0.34f, 0, 0}, {-0.05f, 0.13f, 0.13f}, {0.12f, 0.13f, 0.13f}, {0.24f, 0, 0}}, 6, rgb(0xFFD060));
    return s.model("Bolt");
});

} // namespace game
