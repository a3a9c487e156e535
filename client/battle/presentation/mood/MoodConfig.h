#pragma once

#include <vector>

#include "core/values/Color.h"
#include "engine/objects/Component.h"

namespace game {

class RimLightReceiver;

// The mood of the stage that is played: its ambient light, and the colours in which figures shine at their
// rims. A stage sets it when it starts, and a battle applies it.
class MoodConfig : public Component {
public:
    bool applyAmbient = false; // else the light stays as it is
    Color ambientLight;
    std::vector<Color> rimColors; // by the receivers' rimType

    static MoodConfig& instance(); // that of the scene, made when it is first asked for
    void apply();

    void registerReceiver(RimLightReceiver& receiver);
    static void unregister(RimLightReceiver& receiver);
    void refreshRimColor(RimLightReceiver& receiver) const;
    // The colour of the type, else the first one, else black.
    Color getRimColor(int32_t type) const;
    COMPONENT

private:
    inline static Ref<MoodConfig> instance_;
    std::vector<Color> curRimColors_; // as they were last applied
    std::vector<Ref<RimLightReceiver>> rimLightReceivers_;
};

} // namespace game
