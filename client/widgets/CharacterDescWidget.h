#pragma once

#include <functional>
#include <memory>

#include "client/battle/view/UnitLink.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/widgets/AbilityInfoWidget.h"
#include "client/widgets/MonsterClassWidget.h"
#include "client/widgets/marks/ChaoMarkWidget.h"
#include "engine/ui/Slider.h"

namespace game {

class GuildJoinStateSchema;
class GuildMarkWidget;
class MonsterInfo;
class SkillData;

// Describes a character: who he is, how strong, what he can do, and his guild.
class CharacterDescWidget : public WidgetBase {
public:
    // Each may be absent.
    Ref<Label> tmp_name, tmp_race, tmp_lv, tmp_desc;
    Ref<MonsterClassWidget> classtype;
    Ref<Label> tmp_exp, tmp_createdate; // only of the player's own character
    Ref<Slider> expSlider;
    Ref<ChaoMarkWidget> chaoMark; // whether he kills others
    Ref<Label> tmp_chaoName;
    Ref<SceneObject> guildPanel, noGuildPanel; // one of them is shown
    Ref<GuildMarkWidget> guildMark;
    Ref<Label> tmp_guildName, tmp_guildPosition, tmp_guildJoinDate;
    Ref<Label> tmp_battlepower, tmp_attack, tmp_defense;
    Ref<AbilityInfoWidget> abilities;
    Ref<SmartGrid> skills; // a tap on one describes it in tmp_desc
    Ref<Label> tmp_skill;  // its name, above that

    std::function<void(const SkillData& skill)> onSkillClicked; // besides; may be absent

    void Set(std::shared_ptr<MonsterInfo> newInfo, const GuildJoinStateSchema* guild = nullptr);
    void Set(Monster& unit, const GuildJoinStateSchema* guild);    // with what a battle makes of him
    void showStrengthOf(const std::shared_ptr<MonsterInfo>& info); // until it is drawn anew
    void DoInvalidate() override;
    COMPONENT

private:
    void take(std::shared_ptr<MonsterInfo> newInfo);
    void showNobody();
    void showOwn();
    void showGuild(const GuildJoinStateSchema* guild);
    void showStrength(const MonsterAbilityContext& context);
    void showSkills();
    void describe(const SkillData& skill);
    void onSkillSelected(const SkillData& skill);

    std::shared_ptr<MonsterInfo> info_; // null for nobody
    UnitLink unit_;                     // none outside a battle
    int32_t describedSkill_ = 0;        // its type, 0 for none
    bool fromTop_ = true;               // the list of skills, when it is drawn next
};

} // namespace game
