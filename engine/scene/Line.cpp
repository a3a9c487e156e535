/*
 * Blends the colour and opacity of a gradient at a place, and finds the box that a band of points
 * fills. Colours and opacities have lists of their own, which Parse fills side by side and
 * Gradient::at looks up through keysAround. That search is binary, so the keys must stand in
 * rising order; Parse keeps the order of its text and does not sort.
 */
#include "engine/scene/Line.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/math/MathHelper.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Line, Renderer, points, inWorld, startWidth, endWidth, colors)

Gradient::Gradient(const Color& from, const Color& to)
    : colors{{0, from}, {1, to}}, alphas{{0, from.a}, {1, to.a}} {}

Gradient Gradient::Parse(std::string_view text) {
    Gradient gradient;
    gradient.colors.clear();
    gradient.alphas.clear();
    for (const std::string_view key : split(text, ',')) {
        std::vector<float> numbers;
        for (const std::string_view each : split(trim(key), ' ')) numbers.push_back(parse<float>(each));
        // Four numbers mean an opaque colour: "0 1 0 0" goes on as 0 1 0 0 1.
        if (numbers.size() == 4) numbers.push_back(1);
        if (numbers.size() != 5) {
            throw FormatException("A place has three or four parts of a colour: " + std::string(key));
        }
        gradient.colors.push_back({numbers[0], {numbers[1], numbers[2], numbers[3], 1}});
        gradient.alphas.push_back({numbers[0], numbers[4]});
    }
    return gradient;
}

// Between the keys before and behind a place: the two and the part of the way from one to the other.
template <class Key>
static std::tuple<const Key&, const Key&, float> keysAround(const std::vector<Key>& keys, float place) {
    // The first key strictly behind the place, so from.at <= place < next->at and the division
    // below is never by zero. Keys at 0.5 and 1 give the part 0.5 for place 0.75.
    const auto next = std::ranges::upper_bound(keys, place, {}, &Key::at);
    // Before the first key its value holds unchanged. The list must not be empty here, which
    // Gradient::at checks.
    if (next == keys.begin()) return {*next, *next, 0};
    const Key& from = *(next - 1);
    if (next == keys.end()) return {from, from, 0};
    return {from, *next, (place - from.at) / (next->at - from.at)};
}

Color Gradient::at(float place) const {
    Color color{1, 1, 1, 1};
    if (!colors.empty()) {
        const auto [from, to, part] = keysAround(colors, place);
        color = {MathHelper::Lerp(from.color.r, to.color.r, part),
                 MathHelper::Lerp(from.color.g, to.color.g, part),
                 MathHelper::Lerp(from.color.b, to.color.b, part)};
    }
    if (!alphas.empty()) {
        const auto [from, to, part] = keysAround(alphas, place);
        color.a = MathHelper::Lerp(from.alpha, to.alpha, part);
    }
    return color;
}

Bounds Line::bounds() const {
    if (points.empty()) return Renderer::bounds();
    std::vector<Vector3> places = points;
    if (!inWorld) {
        for (Vector3& each : places) each = object()->toWorld(each);
    }
    Bounds bounds = Bounds::of(places);
    // The band turns with the camera, so half of its larger width is added along each axis: widths
    // 1 and 3 add 1.5.
    bounds.extents += Vector3::one * (std::max(startWidth, endWidth) / 2);
    return bounds;
}

} // namespace game
