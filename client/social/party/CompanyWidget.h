#pragma once

#include <vector>

#include "client/battle/view/UnitLink.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/HeroPortraitWidget.h"

namespace game {

class Entity;

// One who fights beside the hero.
class CompanyMemberWidget : public Component {
public:
    Ref<HeroPortraitWidget> icon;
    Ref<Slider> hp;
    Ref<Label> lv;
    Ref<SceneObject> vip; // he must be protected

    void Set(const UnitLink& unit);

    void onFrame() override;
    COMPONENT

private:
    UnitLink unit_;
};

// Those whom a quest's dungeon gives to the hero.
class CompanyWidget : public Component {
public:
    Ref<SmartGrid> grid;

    void SetMembers(const std::vector<Entity*>& entities); // of the battle
    bool IsActivated() const { return !members_.empty(); } // there are some
    COMPONENT

private:
    std::vector<UnitLink> members_;
};

} // namespace game
