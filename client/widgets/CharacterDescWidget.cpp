#include "client/widgets/CharacterDescWidget.h"

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "client/skills/SkillIconWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "client/widgets/texts/SkillDescTool.h"
#include "data/characters/ChrData.h"
#include "data/parameters/BattleParameter.h"
#include "data/skills/SkillTable.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CharacterDescWidget, WidgetBase, optional(tmp_name), optional(tmp_race), optional(tmp_lv),
         optional(tmp_desc), optional(classtype), optional(tmp_battlepower), optional(tmp_attack),
         optional(tmp_defense), optional(skills))

void CharacterDescWidget::Set(std::shared_ptr<MonsterInfo> newInfo) {
    info_ = std::move(newInfo);
    DoInvalidate();
}

void CharacterDescWidget::DoInvalidate() {
    const ChrData* const row = info_ ? info_->data() : nullptr;
    if (!row) return;
    const bool hasOwnName = info_->teamId != 0 && !info_->teamName.empty();
    GUIHelper::setText(tmp_name, hasOwnName ? info_->teamName.get() : MonsterDescTool::BuildName(row->id));
    GUIHelper::setLevel(tmp_lv, info_->level);
    GUIHelper::setText(tmp_desc, MonsterDescTool::BuildDesc(row->id));
    GUIHelper::setText(tmp_race, MonsterDescTool::BuildRaceGroupName(toText(row->raceGroupType)));
    if (classtype) classtype->Set(row->classType);
    showStrength();
    showSkills();
}

void CharacterDescWidget::showStrength() {
    const auto abilities = MonsterAbilityContextFactory::Alloc(info_);
    abilities->applyAndCalcAll();
    GUIHelper::setInt(tmp_battlepower, abilities->getBattlePower(), true);
    GUIHelper::setFloat(tmp_attack, BattleParameter::calcAttackPower(*abilities), 0, true);
    GUIHelper::setFloat(tmp_defense, BattleParameter::calcDefensePower(*abilities), 0, true);
    MonsterAbilityContextFactory::Release(abilities);
}

void CharacterDescWidget::showSkills() {
    if (!skills) return;
    auto learned = Data::LoadedTable<SkillTable>().GetSkills(info_->data()->GetSkillId());
    std::erase_if(learned, [](const SkillData* each) { return each->isDefault; });
    skills->SetData<SkillIconWidget>(learned, [this](const SkillData* skill, SkillIconWidget& icon) {
        const auto level = static_cast<uint8_t>(info_->getSkillLevel(skill->skillType));
        icon.Set(skill->Build(level));
        icon.callback = [this](const SkillData& tapped) { onSkillSelected(tapped); };
    });
    skills->setPos(0);
}

void CharacterDescWidget::onSkillSelected(const SkillData& skill) {
    GUIHelper::setText(tmp_desc,
                       SkillDescTool::buildName(skill) + "\n" + SkillDescTool::buildDesc(info_, skill));
    if (onSkillClicked) onSkillClicked(skill);
}

} // namespace game
