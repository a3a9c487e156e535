#pragma once

#include "client/ui/lists/SmartGrid.h"
#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Label.h"

namespace game {

class MonsterAbilityContext;

// How strong the character is now, and which abilities the last change has changed. A tap closes it.
class BattlePowerUpPopUp : public TimedPopUp {
public:
    Ref<SmartGrid> abilityGrid;
    Ref<Label> tmp_battlePower, tmp_battlePowerInc;
    Ref<SceneObject> up, down;

    // Nothing when no ability has changed that players see.
    void Show(const MonsterAbilityContext& ctxBefore, const MonsterAbilityContext& ctxAfter);

    void onCreate() override;
    COMPONENT
};

} // namespace game
