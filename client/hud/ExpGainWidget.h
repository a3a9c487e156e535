#pragma once

#include <cstdint>

#include "engine/ui/Label.h"

namespace game {

class RewardWidget_Point;
enum class RewardType : int32_t;

// What a character has just got: experience, and points of one kind.
class ExpGainWidget : public Component {
public:
    Ref<Label> expLabel; // either may be absent
    Ref<RewardWidget_Point> point;

    void AddExp(int64_t exp, float expRate); // at another rate than 1 that is told, too
    void AddPoint(RewardType type, int64_t pt);
    COMPONENT
};

} // namespace game
