/*
 * Works out what an effect's animations are worth at a given moment. The elapsed time becomes a
 * place from 0 to 1, by way of the style and the curve, and that place mixes the two end values.
 * Nothing here remembers how long an effect has run: the caller passes the time in, so one effect
 * can serve many renderers at once.
 */
#include "client/battle/presentation/looks/RendererEffect.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathHelper.h"

namespace game {

AUTHORED_RECORD(RendererEffect::MaterialInfo, materialMode, targetMat, useOrgMainTexture)
AUTHORED_RECORD(RendererEffect::PropAnimation, propName, value0, value1, time, curve)
AUTHORED_RECORD(RendererEffect::ColorAnimation, propName, color0, color1, time, curve)
AUTHORED_RECORD(RendererEffect, materialInfo, anims, colors, style, priority)

float RendererEffect::duration() const {
    float longest = 0;
    for (const PropAnimation& each : anims) longest = std::max(longest, each.time);
    for (const ColorAnimation& each : colors) longest = std::max(longest, each.time);
    return longest;
}

// How far an animation has come, 0 to 1. To and fro goes by whole seconds.
static float placeAt(EaseValue::Style style, float time, const Curve& curve, float elapsed) {
    // An animation without a positive time counts as finished. This also keeps the divisions below
    // from dividing by zero.
    if (!(time > 0)) return MathHelper::Clamp01(curve.at(1));
    if (style == EaseValue::Style::Loop) elapsed = std::fmod(elapsed, time);
    if (style == EaseValue::Style::PingPong) {
        const float rest = std::fmod(elapsed, time);
        elapsed = std::fmod(std::trunc(elapsed) / time, 2.0f) == 0 ? rest : time - rest;
    }
    // Once stays at the curve's end when its time is over. Loop with a time of 2 has come to 1
    // after 5 seconds, which is place 0.5 and, on a straight curve, halfway between the values.
    // The outer clamp cuts off a curve that overshoots.
    return MathHelper::Clamp01(curve.at(MathHelper::Clamp01(elapsed / time)));
}

float RendererEffect::evaluateFloat(const PropAnimation& animation, float elapsed) const {
    return MathHelper::Lerp(animation.value0, animation.value1,
                            placeAt(style, animation.time, animation.curve, elapsed));
}
Color RendererEffect::evaluateColor(const ColorAnimation& animation, float elapsed) const {
    const float place = placeAt(style, animation.time, animation.curve, elapsed);
    const Color &from = animation.color0, &to = animation.color1;
    return {MathHelper::Lerp(from.r, to.r, place), MathHelper::Lerp(from.g, to.g, place),
            MathHelper::Lerp(from.b, to.b, place), MathHelper::Lerp(from.a, to.a, place)};
}

void RendererEffect::setValue(float elapsed, const std::vector<Ref<Material>>& materials) const {
    for (const ColorAnimation& animation : colors) {
        for (Material* const each : materials) {
            // Materials without this colour are passed over, so a mixed list is fine.
            if (each && each->has(animation.propName))
                each->set(animation.propName, evaluateColor(animation, elapsed));
        }
    }
}

} // namespace game
