#pragma once

#include <optional>

#include "client/app/modules/ModuleBase.h"
#include "core/math/Vector3.h"
#include "engine/audio/AudioListener.h"

namespace game {

// Has the one listener of the game: he stands where the player's hero is, and looks as the battle's camera
// does.
class AudioListenerManager : public ModuleBase<AudioListenerManager> {
public:
    Ref<AudioListener> mainlistener;
    std::optional<Vector3> observerPosition; // what a player looks at who only watches

    // The battle's camera calls it in each frame.
    void PositionUpdate(const Vector3& hero, const Quaternion& view);
    float GetDistance(const Vector3& sourcePos) const;

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
};

} // namespace game
