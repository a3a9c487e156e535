/*
 * Holds the ambient light and rim colours of a scene's mood and passes them to the receivers.
 * These get their colour when they register and again when an apply finds the colours changed.
 */
#include "client/battle/presentation/mood/MoodConfig.h"

#include "client/battle/presentation/mood/RimLightReceiver.h"
#include "engine/scene/Lighting.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(MoodConfig, Component, applyAmbient, ambientLight, rimColors)

MoodConfig& MoodConfig::instance() {
    // The default mood is made only if there is none when somebody asks.
    if (!instance_) {
        instance_ = Templates::make<MoodConfig>("Misc/DefaultMood", nullptr);
        instance_->object()->name = "MoodController";
    }
    return *instance_;
}

void MoodConfig::apply() {
    if (applyAmbient) Lighting::now.ambient = Lighting::now.bounce = ambientLight;
    if (curRimColors_ == rimColors) return;
    curRimColors_ = rimColors;
    // Goes through a copy, so a receiver may register or leave meanwhile without upsetting the
    // loop.
    for (RimLightReceiver* const each : std::vector(rimLightReceivers_)) {
        if (each) refreshRimColor(*each);
    }
}

void MoodConfig::registerReceiver(RimLightReceiver& receiver) {
    rimLightReceivers_.emplace_back(&receiver);
    refreshRimColor(receiver);
}
void MoodConfig::refreshRimColor(RimLightReceiver& receiver) const {
    receiver.setColor(getRimColor(receiver.rimType));
}
void MoodConfig::unregister(RimLightReceiver& receiver) {
    // Uses the pointer and not instance(), which would make a new mood just for leaving it.
    if (instance_) std::erase(instance_->rimLightReceivers_, &receiver);
}

Color MoodConfig::getRimColor(int32_t type) const {
    if (rimColors.empty()) return {0, 0, 0, 1};
    // A type out of range gets the first colour: with three colours, both -1 and 3 lead to entry
    // 0.
    return rimColors[type >= 0 && type < std::ssize(rimColors) ? static_cast<std::size_t>(type) : 0];
}

} // namespace game
