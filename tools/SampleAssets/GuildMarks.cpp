/*
 * Draws coats of arms from formulas that tell how far a point lies outside a shape. Shapes are put
 * together from simple ones: the smaller of two distances joins them, the greater keeps what they
 * share, and the greater of one and the negative of another cuts the second out. makeGuildMark
 * picks a ground, a charge and a pair of colours by the mark's number, then layers them pixel by
 * pixel. The order of the three tables thus decides how each number looks.
 */
#include "tools/SampleAssets/GuildMarks.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "core/math/Vector2.h"

namespace game {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Shapes give how far a point lies outside of them, below 0 within. The middle is (0, 0), y goes up, and a
// coat of arms reaches from -1 to 1.
using Shape = float (*)(Vector2 point);

float circle(Vector2 point, Vector2 middle, float radius) {
    return (point - middle).magnitude() - radius;
}
// Beyond a corner this is less than the real distance, but the sign is right and it is exact
// beside the edges.
float box(Vector2 point, Vector2 middle, Vector2 half) {
    const Vector2 away = point - middle;
    return std::max(std::abs(away.x) - half.x, std::abs(away.y) - half.y);
}

// --- Grounds ---

float shield(Vector2 point) {
    const float x = std::abs(point.x);
    // The arc takes over from the straight side without a step: at a height of 0.2 its edge is at
    // -0.384 + 1.184 = 0.8. The two halves meet in a tip at about -0.92.
    const float sides = point.y > 0.2f ? x - 0.8f : circle({x, point.y}, {-0.384f, 0.2f}, 1.184f);
    return std::max(sides, point.y - 0.88f);
}
float roundel(Vector2 point) {
    return circle(point, {0, 0}, 0.9f);
}
float banner(Vector2 point) {
    // Below 0 outside the tails' gap and above 0 in it. The gap begins at -0.5 in the middle and
    // is about 0.73 wide to each side at the lower edge, -0.9. The 0.88 makes up for the slant of
    // its edges.
    const float notch = (-0.5f - point.y - std::abs(point.x) * 0.55f) * 0.88f; // two tails
    return std::max(box(point, {0, 0}, {0.74f, 0.9f}), notch);
}
float lozenge(Vector2 point) {
    const float x = std::abs(point.x), y = std::abs(point.y);
    // Six sides, flat above and below at 0.82, with corners on the left and right at about 0.94.
    return std::max(x * 0.87f + y * 0.5f, y) - 0.82f;
}
constexpr std::array<Shape, 4> grounds{shield, roundel, banner, lozenge};

// --- What is on them ---

// A circle whose edge has so many points.
float rays(Vector2 point, float count, float inner, float outer) {
    // With x given before y the angle counts from straight up, so that one point of a star looks
    // upwards.
    const float angle = std::atan2(point.x, point.y), step = 2 * pi / count;
    const float fromRay = std::abs(std::remainder(angle, step)) / (step / 2); // 0 on a ray, 1 between two
    // The radius of the edge falls evenly from outer on a ray to inner between two. The edge is
    // slanted, so the distance along the radius is too large, and 0.6 lessens it to keep the edge
    // soft.
    return (point.magnitude() - (outer + (inner - outer) * fromRay)) * 0.6f;
}
float star(Vector2 point) {
    return rays(point, 5, 0.22f, 0.58f);
}
float sun(Vector2 point) {
    // A ring from 0.31 to 0.37, cut out to part the disc of the sun from its rays.
    const float gap = std::abs(point.magnitude() - 0.34f) - 0.03f;
    return std::max(rays(point, 12, 0.4f, 0.6f), -gap);
}
float moon(Vector2 point) {
    return std::max(circle(point, {-0.04f, 0}, 0.5f), -circle(point, {0.2f, 0.1f}, 0.42f));
}
float cross(Vector2 point) {
    const float x = std::abs(point.x), y = std::abs(point.y);
    // Folding both axes leaves a single arm to describe. Its half width grows from 0.08 at the
    // middle to 0.184 at its end, 0.52.
    const float arm = std::max(std::min(x, y) - 0.08f - std::max(x, y) * 0.2f, std::max(x, y) - 0.52f);
    return arm * 0.9f;
}
float chevrons(Vector2 point) {
    // Lines of equal height are bent into a peak, so three level bars become chevrons 0.32 apart.
    // The 0.8 turns the upright distance into that across a slanted bar.
    const float height = point.y + std::abs(point.x) * 0.75f;
    const float bars =
        std::min({std::abs(height - 0.42f), std::abs(height - 0.1f), std::abs(height + 0.22f)});
    return std::max(bars * 0.8f - 0.08f, std::abs(point.x) - 0.5f);
}
float tower(Vector2 point) {
    const float x = std::abs(point.x);
    const float wall =
        std::min(box(point, {0, -0.12f}, {0.28f, 0.36f}), box(point, {0, 0.32f}, {0.4f, 0.14f}));
    // Two notches, mirrored by x, reach above the wall's top at 0.46 and leave three battlements.
    const float gaps = box({x, point.y}, {0.16f, 0.42f}, {0.06f, 0.1f});
    const float gate = std::min(box(point, {0, -0.38f}, {0.1f, 0.14f}), circle(point, {0, -0.24f}, 0.1f));
    return std::max({wall, -gaps, -gate});
}
float flame(Vector2 point) {
    const float bend = 0.1f * std::sin(point.y * 5);
    // The lower part is half an ellipse, the upper one narrows to a bent tip at 0.6. Both are 0.36
    // wide to each side where they meet, at -0.14. Below -0.56 the root would be of a negative
    // number, which the lower bound prevents.
    const float width = 0.36f * std::sqrt(std::max(0.0f, 1 - std::pow((point.y + 0.14f) / 0.42f, 2.0f)));
    const float body = point.y < -0.14f ? std::abs(point.x) - width
                                        : std::abs(point.x - bend) - 0.36f * (0.6f - point.y) / 0.74f;
    // Stretching x before measuring makes the hole narrower than it is high.
    const float heart = circle(point * Vector2(1.5f, 1), {0, -0.3f}, 0.16f);
    return std::max({body * 0.8f, std::abs(point.y) - 0.6f, -heart});
}
float swords(Vector2 point) {
    const auto sword = [](Vector2 at) {
        const float tip = std::abs(at.x) * 1.4f + at.y - 0.62f;
        const float blade = std::max(box(at, {0, 0.1f}, {0.055f, 0.5f}), tip);
        return std::min({blade, box(at, {0, -0.3f}, {0.18f, 0.045f}), box(at, {0, -0.46f}, {0.045f, 0.14f})});
    };
    constexpr float half = 0.7071f;
    // Turning the point by 45 degrees turns an upright sword the other way. The second call is the
    // first with x mirrored, so the blades cross.
    return std::min(sword({(point.x - point.y) * half, (point.x + point.y) * half}),
                    sword({(-point.x - point.y) * half, (-point.x + point.y) * half}));
}
float tree(Vector2 point) {
    const float x = std::abs(point.x);
    const auto bough = [&](float top, float below, float width) {
        // A triangle: its half width is 0 at the top and grows to the given width at its lower
        // edge. Each bough begins above the lower edge of the one before, so no gap shows between
        // them.
        return std::max((x - (top - point.y) / (top - below) * width) * 0.8f, below - point.y);
    };
    return std::min({bough(0.6f, 0.14f, 0.28f), bough(0.34f, -0.14f, 0.38f), bough(0.06f, -0.4f, 0.48f),
                     box(point, {0, -0.48f}, {0.07f, 0.1f})});
}
// Nine charges on four grounds make the 36 of guildMarkCount; a change to either table needs that
// count looked at too.
constexpr std::array<Shape, 9> charges{star, swords, moon, tower, sun, tree, cross, flame, chevrons};

// --- Colours ---

struct Colours {
    Color ground, charge;
};
constexpr std::array<Colours, 6> colours{{
    {{0.62f, 0.14f, 0.16f, 1}, {0.98f, 0.84f, 0.48f, 1}},
    {{0.13f, 0.28f, 0.56f, 1}, {0.93f, 0.95f, 1, 1}},
    {{0.12f, 0.42f, 0.29f, 1}, {0.97f, 0.9f, 0.62f, 1}},
    {{0.36f, 0.2f, 0.5f, 1}, {0.98f, 0.8f, 0.42f, 1}},
    {{0.84f, 0.62f, 0.2f, 1}, {0.27f, 0.13f, 0.1f, 1}},
    {{0.2f, 0.22f, 0.28f, 1}, {0.9f, 0.43f, 0.3f, 1}},
}};
constexpr Color gold{0.93f, 0.76f, 0.4f, 1};

Color mix(const Color& from, const Color& to, float part) {
    const auto one = [=](float a, float b) { return a + (b - a) * part; };
    return {one(from.r, to.r), one(from.g, to.g), one(from.b, to.b), one(from.a, to.a)};
}

} // namespace

Picture makeGuildMark(int mark) {
    constexpr int32_t size = 96;
    constexpr float pixel = 2.0f / size, rim = 0.09f;
    const int index = mark - 1;
    // The charge changes with each mark and the ground after nine: marks 1 to 9 are on shields, 10
    // to 18 on roundels.
    const Shape ground = grounds[index / 9 % grounds.size()], charge = charges[index % charges.size()];
    // The added index / 9 shifts the colours from ground to ground: the star of marks 1, 10, 19
    // and 28 gets the pairs 0, 4, 2 and 0.
    const Colours& colour = colours[(index + index / 9) % colours.size()];
    Picture picture(size, size);
    for (int32_t y = 0; y < size; ++y) {
        for (int32_t x = 0; x < size; ++x) {
            const Vector2 point((static_cast<float>(x) + 0.5f) * pixel - 1,
                                (static_cast<float>(y) + 0.5f) * pixel - 1);
            // Half covered on the edge itself, and full or none half a pixel to either side. A
            // pixel measures 2 / 96 here, since the picture spans from -1 to 1.
            const auto covers = [](float outside) { return std::clamp(0.5f - outside / pixel, 0.0f, 1.0f); };
            const float edge = ground(point), light = 0.82f + 0.18f * point.y; // from above
            // Adding the rim shrinks the ground by 0.09, and the gold underneath shows in that
            // band.
            Color seen = mix(gold, colour.ground, covers(edge + rim));
            // A larger point makes a smaller charge, about 93 percent of its size, which keeps it
            // off the rim.
            seen = mix(seen, colour.charge, covers(charge(point * 1.08f)));
            // The opacity comes from the ground alone, so a charge can't be seen outside of it.
            picture.setPixel(x, y, {seen.r * light, seen.g * light, seen.b * light, covers(edge)});
        }
    }
    return picture;
}

} // namespace game
