#pragma once

#include "client/battle/view/UnitLink.h"
#include "engine/ui/Label.h"

namespace game {

class AvatarWidget;
class HeroPortraitWidget;

// One of those around the hero. A tap sends him at an enemy.
class TargetSelectListItem : public Component {
public:
    Ref<HeroPortraitWidget> monsterIcon;
    Ref<AvatarWidget> avt;            // over it, of a player
    Ref<Label> monsterName, distance; // in metres
    Ref<SceneObject> enemy;           // its mark

    void Set(const Monster& hero, Monster& monster);
    void onCreate() override;
    COMPONENT

private:
    void OnClick();

    UnitLink monster_;
};

} // namespace game
