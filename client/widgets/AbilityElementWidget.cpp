#include "client/widgets/AbilityElementWidget.h"

#include <cmath>

#include "client/widgets/texts/MonsterDescTool.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AbilityElementWidget, Component, icon, tmp_type, tmp_val, arrowImg, tmp_before)

void AbilityElementWidget::Set(const RaceType& race, MonsterAbilityType type, float before, float after) {
    MonsterDescTool::setAbilityIcon(icon, type);
    MonsterDescTool::SetText(tmp_type, tmp_val, race, type, std::abs(after - before), true, false);
    MonsterDescTool::SetText(nullptr, tmp_before, race, type, after, false, false);
    const bool isUp = after >= before;
    arrowImg->object()->setLocalScale({1, isUp ? -1.0f : 1.0f, 1});
    arrowImg->color = tmp_val->color = isUp ? upColor : downColor;
}

} // namespace game
