#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class RaceType;

// A monster that a quest asks for.
class QuestHuntMonsterIcon : public Component {
public:
    Ref<Image> icon;
    Ref<Label> monsterName;

    void Set(const RaceType& raceType);
    COMPONENT
};

} // namespace game
