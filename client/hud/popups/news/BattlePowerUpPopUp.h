#pragma once

#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Label.h"

namespace game {

class AbilityIconData;
class MonsterAbilityContext;

// How strong the character is now, and which abilities have changed since the player saw it the last time. A
// tap closes it.
class BattlePowerUpPopUp : public TimedPopUp {
public:
    Ref<SmartGrid> abilityGrid;
    Ref<Label> tmp_battlePower, tmp_battlePowerInc;
    Ref<SceneObject> up, down;

    // Nothing when no ability has changed that players see.
    void Show(const MonsterAbilityContext& ctxBefore, const MonsterAbilityContext& ctxAfter);

    void onCreate() override;
    COMPONENT

private:
    struct Change {
        const AbilityIconData* ability;
        float before, now;
    };
    void fill();

    std::vector<Change> changes_;
    int32_t powerBefore_ = 0, power_ = 0;
};

} // namespace game
