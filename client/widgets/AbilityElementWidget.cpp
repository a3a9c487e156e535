/*
 * Fills one line that names an ability and tells its amount. The forms of Set that take a race
 * first store the ability and its icon through setType and then write the texts, which come from
 * MonsterDescTool. The one for a unit ends in the one for a plain value.
 */
#include "client/widgets/AbilityElementWidget.h"

#include <cmath>

#include "battle/abilities/MonsterAbilityContext.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/ChrData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AbilityElementWidget, Component, abilType, icon, tmp_type, tmp_val, optional(arrowImg),
         optional(tmp_before), optional(selected))

void AbilityElementWidget::setType(MonsterAbilityType type) {
    abilType = type;
    MonsterDescTool::setAbilityIcon(icon, type);
}

void AbilityElementWidget::Set(const MonsterAbilityContext& context) {
    // A unit whose row the tables lack leaves the line as it was.
    if (const ChrData* const row = context.data()) Set(row->id, abilType, context.getAbilityDisp(abilType));
}

void AbilityElementWidget::Set(const RaceType& race, MonsterAbilityType type, float value) {
    setType(type);
    MonsterDescTool::SetText(tmp_type, tmp_val, race, type, value, false, false);
}

void AbilityElementWidget::Set(const RaceType& race, MonsterAbilityType type, const Amount& amount) {
    setType(type);
    GUIHelper::setText(tmp_type, MonsterDescTool::BuildAbilityTypeName(race, type));
    GUIHelper::setText(tmp_val, MonsterDescTool::BuildAmount(amount));
}

// From 10 to 7 it shows an amount of 3 and the new value 7, both arrow and amount in downColor. No
// change counts as up. This form needs arrowImg, which the template may otherwise leave out.
void AbilityElementWidget::Set(const RaceType& race, MonsterAbilityType type, float before, float after) {
    setType(type);
    MonsterDescTool::SetText(tmp_type, tmp_val, race, type, std::abs(after - before), true, false);
    MonsterDescTool::SetText(nullptr, tmp_before, race, type, after, false, false);
    const bool isUp = after >= before;
    // The picture points down, so a rise turns it over.
    arrowImg->object()->setLocalScale({1, isUp ? -1.0f : 1.0f, 1});
    arrowImg->color = tmp_val->color = isUp ? upColor : downColor;
}

void AbilityElementWidget::Clear() {
    tmp_val->setText("0");
}

void AbilityElementWidget::SetColor(const Color& color) {
    icon->color = tmp_type->color = tmp_val->color = color;
}

} // namespace game
