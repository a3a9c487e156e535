#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "core/values/Vec3.h"
#include "sync/ISyncObject.h"

namespace game {

class QuestTask;

// A wave of a dungeon: a part of it that has to be cleared before the next.
class AreaData : public ISyncObjectNullable {
public:
    int32_t area = 0; // the number that its spawn points have
    Maybe<Vec3> pos;  // where the party starts
    float angle = 0;  // yaw in degrees
    float gapx = 2;   // between the members of the party
    float gapz = 2;
    float startDelayInSec = 0.5f;
    float limittime = 0; // in seconds; 0 or less for none
    Text predialog;
    Text postdialog;
    List<std::shared_ptr<QuestTask>> tasks;

    void sync(ISynchronizer& s) override;
};

} // namespace game
