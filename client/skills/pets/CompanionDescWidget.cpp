/*
 * Fills the parts that descriptions of pets and vehicles have in common. Derived classes call show
 * for picture, grade, name and status, and SetStats for what the companion gives its owner at its
 * level. As the parts are optional, a layout can leave out what it does not need.
 */
#include "client/skills/pets/CompanionDescWidget.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/pets/CompanionAbilityData.h"
#include "records/team/pets/IRebuyable.h"

namespace game {

AUTHORED(CompanionDescWidget, WidgetBase, optional(icon), optional(grade), optional(tmp_name),
         optional(tmp_status), optional(tmp_desc), optional(tmp_history), optional(tmp_maxLevel),
         optional(statusTitle), optional(statusLine), optional(statusItems), optional(stats))

using EngineHelper::setActive;

void CompanionDescWidget::show(const TexturePath& picture, GradeType itsGrade, const std::string& name,
                               const std::string& status) {
    GUIHelper::setSprite(icon, picture);
    // The grade is filled only if setActive reports it as shown, so grade None hides it and goes
    // no further.
    if (setActive(grade, itsGrade != GradeType::None)) grade->Set(itsGrade, false);
    GUIHelper::setText(tmp_name, name);
    GUIHelper::setText(tmp_status, status);
}

void CompanionDescWidget::SetStats(const CompanionAbilityData* abilities, std::string_view curve,
                                   const IRebuyable& companion) {
    GUIHelper::setFormat(tmp_maxLevel, companion.GetLevel());
    const PetAbilityUnit* const unit = abilities ? abilities->unitAt(curve, companion.GetLevel()) : nullptr;
    const bool helps = unit && !unit->buffs.empty();
    // Title, line and items are switched together, before the return below, so they also disappear
    // when there are no buffs.
    for (SceneObject* const each : {statusTitle.get(), statusLine.get(), statusItems.get()}) {
        setActive(each, helps);
    }
    if (!helps || !stats) return;
    stats->SetData<AbilityElementWidget>(
        unit->buffs, [](const SkillBuffUnit& buff, AbilityElementWidget& line) {
            // Works on a copy, because the buff belongs to the ability data and must not change.
            // Immunity is turned into a rate for display.
            Amount amount = buff.amount;
            if (buff.abilityType == MonsterAbilityType::ImmuneToAbnormalState)
                amount.type = Amount::Type::RATE;
            line.Set(mine().raceType(), buff.abilityType, amount);
            // Has to follow Set, so that this text is the one that stays in the label.
            line.tmp_val->setText(amount.ToString2(1));
        });
}

} // namespace game
