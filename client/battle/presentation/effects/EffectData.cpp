/*
 * Lists the fields of effect data that templates fill, and splits an effect's name into its path
 * and its key.
 */
#include "client/battle/presentation/effects/EffectData.h"

#include "core/text/TextUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(SoundPathUnit, sound, volume, soundDelay)
AUTHORED_RECORD(EffectShake, time, intensity, duration)
AUTHORED_RECORD(EffectLine, eff1, eff2, targetPivot, still, duration, lineType, width, trailLength,
                rateLength, uvSpeed)
AUTHORED_RECORD(EffectData, eff, delay, interval, count, lifetime, attachto, leaveToWorld, ground, lockRotate,
                moveToCamera, pos, rot, scale, scaleAppliedByParent, scaleAppliedByChrSize, applyTimeScale,
                shouldBeDestroyed, postDestroyTime, useFadeOut, fadeOutSeconds, sounds, voices, cameraShakeOn,
                myChrOnly, cameraShakes, lineEffectData, rendererEffect, ignoreEffectCounter, lowPriority)

std::string_view EffectData::path() const {
    // Splits at the first "#": "levelup#0" gives "levelup" here and "0" in key(), while "a#b#c"
    // gives "a" and "b#c". Both views point into name, so they must not outlive it or a change to
    // it.
    const std::size_t mark = name.find('#');
    return mark == name.npos ? std::string_view() : std::string_view(name).substr(0, mark);
}
std::string_view EffectData::key() const {
    const std::size_t mark = name.find('#');
    return mark == name.npos ? std::string_view() : std::string_view(name).substr(mark + 1);
}

std::string EffectData::GetAttachToLower() const {
    return toLower(attachto);
}

} // namespace game
