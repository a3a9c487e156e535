#pragma once

#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "data/collections/CrestTable.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class CrestBuffData;
class RaceType;

// What all crests that raise one ability add to it.
class CrestBuffListItem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_abilname, tmp_val;

    void Set(const RaceType& race, MonsterAbilityType type, const std::vector<const CrestBuffData*>& crests);
    COMPONENT
};

// What the crests on the board give, a line for each ability.
class CrestBuffListWidget : public WidgetBase {
public:
    Ref<SmartGrid> grid;
    Ref<SceneObject> nothing; // shown without crests; may be absent

    void DoInvalidate() override;
    COMPONENT
};

// What one more complete line of crests gives.
class CrestBingoBuffListItem : public Component {
public:
    Ref<SceneObject> HorizontalIcon, VerticalIcon, DigonalIcon; // by the kind of its lines
    Ref<SceneObject> bingoSign;                                 // the line is there
    Ref<Label> tmp_bingoCount;
    Color uncompColor{0.6f, 0.65f, 0.75f, 1}, compColor{0.95f, 0.78f, 0.42f, 1};
    Ref<Image> abilIcon;
    Ref<Label> tmp_abilname, tmp_val;

    void Set(const RaceType& race, const CrestTable::BingoUnit& unit, bool completed);
    COMPONENT

private:
    void showKind(CrestBingoType kind);
};

// What complete lines of crests give, step by step.
class CrestBingoBuffListWidget : public WidgetBase {
public:
    Ref<SmartGrid> grid;
    Ref<SceneObject> title, allBingoTitle; // the second one for a board of one colour

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
