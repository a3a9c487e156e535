/*
 * Reads curves from text and works out their values. Both halves rest on one cubic form: Parse()
 * gives keys without tangents the slope to their neighbours, with which the cubic in at() becomes
 * a straight line.
 */
#include "engine/animation/Curve.h"

#include <algorithm>
#include <string>

#include "core/generic/Exception.h"
#include "core/text/NumberText.h"

namespace game {

float Curve::at(float time) const {
    if (keys.empty()) return 0;
    // Of keys with the same time the last one counts, so a jump shows its new value at once and
    // span is never 0.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return next->value;
    if (next == keys.end()) return keys.back().value;
    const Key& from = *(next - 1);
    const float span = next->time - from.time;
    const float t = (time - from.time) / span;
    const float back = 1 - t;
    return back * back * ((1 + 2 * t) * from.value + t * span * from.outTangent) +
           t * t * ((1 + 2 * back) * next->value - back * span * next->inTangent);
}

// --- Text ---

static Curve::Key parseKey(std::string_view text, bool& hasTangents) {
    std::vector<float> numbers;
    for (std::size_t at = text.find_first_not_of(' '); at != text.npos;) {
        const std::size_t end = std::min(text.find(' ', at), text.size());
        numbers.push_back(parse<float>(text.substr(at, end - at)));
        at = text.find_first_not_of(' ', end);
    }
    hasTangents = numbers.size() == 4;
    if (!hasTangents && numbers.size() != 2) {
        throw FormatException("A key is a time and a value, with two tangents or none: " + std::string(text));
    }
    // Missing tangents are 0 until Parse() fills them in.
    numbers.resize(4);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

Curve Curve::Parse(std::string_view text) {
    Curve curve;
    std::vector<bool> hasTangents;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(','), text.size());
        bool own = false;
        curve.keys.push_back(parseKey(text.substr(0, end), own));
        hasTangents.push_back(own);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    auto& keys = curve.keys;
    if (!std::ranges::is_sorted(keys, {}, &Key::time)) throw FormatException("The keys are not in order");
    for (std::size_t i = 1; i < keys.size(); ++i) {
        Key &from = keys[i - 1], &to = keys[i];
        // No slope exists between equal times, and at() never draws that stretch.
        if (to.time <= from.time) continue; // a jump
        // In "0 0, 0.5 1, 2 0" the middle key gets the slope 2 before it and -2/3 after it.
        const float slope = (to.value - from.value) / (to.time - from.time);
        if (!hasTangents[i - 1]) from.outTangent = slope;
        if (!hasTangents[i]) to.inTangent = slope;
    }
    return curve;
}

} // namespace game
