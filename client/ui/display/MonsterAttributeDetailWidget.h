#pragma once

#include "client/ui/display/MonsterAttibuteUtil.h"
#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// What a character or monster is and does: a line with an icon for each thing.
class MonsterAttributeDetailWidget : public Component {
public:
    Ref<SmartGrid> grid;

    void Set(const ChrData& chrData);
    COMPONENT
};

class MonsterAttributeDetailElem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> label;
    COMPONENT
};

} // namespace game
