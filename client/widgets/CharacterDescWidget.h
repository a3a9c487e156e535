#pragma once

#include <functional>
#include <memory>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/MonsterClassWidget.h"

namespace game {

class MonsterInfo;
class SkillData;

// Describes a character: who he is, how strong, and what he can do.
class CharacterDescWidget : public WidgetBase {
public:
    // Each may be absent.
    Ref<Label> tmp_name, tmp_race, tmp_lv, tmp_desc;
    Ref<MonsterClassWidget> classtype;
    Ref<Label> tmp_battlepower, tmp_attack, tmp_defense;
    Ref<SmartGrid> skills; // a tap on one describes it

    std::function<void(const SkillData& skill)> onSkillClicked; // besides; may be absent

    void Set(std::shared_ptr<MonsterInfo> newInfo);
    void DoInvalidate() override;
    COMPONENT

private:
    void showStrength();
    void showSkills();
    void onSkillSelected(const SkillData& skill);

    std::shared_ptr<MonsterInfo> info_; // null for nobody
};

} // namespace game
