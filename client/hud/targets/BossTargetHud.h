#pragma once

#include "client/battle/view/UnitLink.h"
#include "engine/ui/Label.h"

namespace game {

class BattleSimulation;
class HPBarWidget;
class HeroPortraitWidget;
class MonsterAttributeIcon;

// The boss of a battle, with all his bars of health. It is shown as long as he lives.
class BossTargetHud : public Component {
public:
    Ref<HeroPortraitWidget> portrait;
    Ref<Label> tmp_name, tmp_Gauge; // how many bars he has left
    Ref<HPBarWidget> hpGauge;
    Ref<MonsterAttributeIcon> monsterAttributeIcon;

    void Set(Monster* target); // none clears it
    void TargetClear();
    Monster* target() const { return target_; }

    void onFrame() override;
    COMPONENT

private:
    void showHealth(const Monster& monster);

    UnitLink target_;
};

} // namespace game
