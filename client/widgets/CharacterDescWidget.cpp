/*
 * Draws a character from three sources: info_ for who he is and what he can do, the session's team
 * for experience and creation date, and his unit in a battle, if there is one, for his strength.
 * Both Set methods pass through take, settle unit_, draw the guild and then call DoInvalidate,
 * which does the rest and can be called again by itself. The guild is not kept, so only Set draws
 * it.
 */
#include "client/widgets/CharacterDescWidget.h"

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "client/texts/ChaoDescTool.h"
#include "client/texts/GuildDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/SkillDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "client/widgets/skills/SkillIconWidget.h"
#include "core/log/Logger.h"
#include "core/time/TimeStringUtil.h"
#include "data/characters/ChrData.h"
#include "data/items/GradeType.h"
#include "data/parameters/BattleParameter.h"
#include "data/skills/SkillTable.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CharacterDescWidget, WidgetBase, optional(tmp_name), optional(tmp_race), optional(tmp_lv),
         optional(tmp_desc), optional(classtype), optional(tmp_exp), optional(tmp_createdate),
         optional(expSlider), optional(chaoMark), optional(tmp_chaoName), optional(guildPanel),
         optional(noGuildPanel), optional(guildMark), optional(tmp_guildName), optional(tmp_guildPosition),
         optional(tmp_guildJoinDate), optional(tmp_battlepower), optional(tmp_attack), optional(tmp_defense),
         optional(abilities), optional(skills), optional(tmp_skill))

using EngineHelper::setActive;

// Takes over whom it describes. When that is the same character as before, the player reads on where he was.
void CharacterDescWidget::take(std::shared_ptr<MonsterInfo> newInfo) {
    // Compared by Id and race, not by pointer, so a fresh copy of the same character's data keeps
    // the described skill. Null is never the same.
    const bool isSame = newInfo && info_ && newInfo->Id == info_->Id && newInfo->raceType == info_->raceType;
    if (!isSame) describedSkill_ = 0;
    // Once wanted, the jump to the top stays due until showSkills has drawn a list, which does not
    // happen for nobody.
    fromTop_ = fromTop_ || !isSame;
    info_ = std::move(newInfo);
}

void CharacterDescWidget::Set(std::shared_ptr<MonsterInfo> newInfo, const GuildJoinStateSchema* guild) {
    take(std::move(newInfo));
    // Must come before DoInvalidate, or the strength would be that of the last unit in a battle.
    unit_ = {};
    showGuild(guild);
    DoInvalidate();
}

void CharacterDescWidget::Set(Monster& unit, const GuildJoinStateSchema* guild) {
    take(unit.getInfo());
    unit_ = &unit;
    showGuild(guild);
    DoInvalidate();
}

void CharacterDescWidget::DoInvalidate() {
    // Null for nobody and for a character without a row in the tables; both are drawn as nobody.
    const ChrData* const row = info_ ? info_->data() : nullptr;
    setActive(tmp_lv, row);
    setActive(classtype, row);
    setActive(chaoMark, row);
    if (!row) return showNobody();
    // Without a team, or with an empty team name, he goes by the name that belongs to his row.
    const bool hasOwnName = info_->teamId != 0 && !info_->teamName.empty();
    const ChaoGrade chao = info_->chaoGrade;
    GUIHelper::setText(
        tmp_name, hasOwnName ? ChaoDescTool::ConvertTextToColorText(*info_->teamName, chao, true, "ffffff")
                             : MonsterDescTool::BuildName(row->id));
    GUIHelper::setLevel(tmp_lv, info_->level);
    GUIHelper::setText(tmp_desc, MonsterDescTool::BuildDesc(row->id));
    // The name of a skill is hidden and tmp_desc tells of the character first. showSkills has to
    // come later, since it overwrites both if a skill is still described.
    setActive(tmp_skill, false);
    GUIHelper::setText(tmp_race, MonsterDescTool::BuildRaceGroupName(toText(row->raceGroupType)));
    if (classtype) classtype->Set(row->classType);
    if (chaoMark) chaoMark->Set(chao);
    if (setActive(tmp_chaoName, chao != ChaoGrade::None)) {
        tmp_chaoName->setText(ChaoDescTool::GetCalcChaoNickName(chao));
    }
    showOwn();
    showSkills();
    const Monster* const unit = unit_;
    unit ? showStrength(unit->abilities) : showStrengthOf(info_);
}

void CharacterDescWidget::showStrengthOf(const std::shared_ptr<MonsterInfo>& info) {
    // Borrowed for this one drawing and given back after it, so nothing may hold on to it.
    const auto context = MonsterAbilityContextFactory::Alloc(info);
    showStrength(*context);
    MonsterAbilityContextFactory::Release(context);
}

void CharacterDescWidget::showNobody() {
    for (Label* const each : {tmp_name.get(), tmp_desc.get(), tmp_race.get(), tmp_battlepower.get()})
        GUIHelper::setText(each, "");
    GUIHelper::setInt(tmp_attack, 0);
    GUIHelper::setInt(tmp_defense, 0);
    setActive(tmp_chaoName, false);
    if (abilities) abilities->Clear();
    if (skills) skills->Clear();
}

void CharacterDescWidget::showOwn() {
    const TeamInfo* const team = Session::getTeamInfo();
    // The figures below are those of the session's team, so they hold only for a character of that
    // team.
    if (!team || info_->teamId != team->team.Id) return;
    if (tmp_exp || expSlider) {
        GUIHelper::SetCharacterExp(GradeType::None, team->team.exp, tmp_exp, expSlider);
    }
    GUIHelper::setText(tmp_createdate, TimeStringUtil::ConvertToDateString(team->team.created));
}

void CharacterDescWidget::showGuild(const GuildJoinStateSchema* guild) {
    // A state with guildId 0 means the same as no state at all.
    const bool hasGuild = guild && guild->guildId != 0;
    setActive(guildPanel, hasGuild);
    setActive(noGuildPanel, !hasGuild);
    if (!hasGuild) return;
    if (guildMark) guildMark->Set(guild->guildId, guild->mark);
    GUIHelper::setText(tmp_guildName, *guild->guildName);
    GUIHelper::setText(tmp_guildPosition,
                       GuildDescTool::buildMemberType(GuildSchema::MemberType{guild->memberType}));
    GUIHelper::setText(tmp_guildJoinDate, TimeStringUtil::ConvertToDateString(guild->joined));
}

void CharacterDescWidget::showStrength(const MonsterAbilityContext& context) {
    GUIHelper::setInt(tmp_battlepower, context.getBattlePower(), true);
    GUIHelper::setFloat(tmp_attack, BattleParameter::calcAttackPower(context), 0, true);
    GUIHelper::setFloat(tmp_defense, BattleParameter::calcDefensePower(context), 0, true);
    if (abilities) abilities->Set(context);
}

void CharacterDescWidget::showSkills() {
    if (!skills) return;
    // DoInvalidate has returned by now if there is no row, so data() is not null here.
    const RaceType& skillId = info_->data()->GetSkillId();
    auto learned = Data::LoadedTable<SkillTable>().GetSkills(skillId);
    // Checked before the default skills are taken out: a character with nothing but those gets an
    // empty list and no error.
    if (learned.empty()) return Logger::Error("Not found skill id, skill id: " + skillId.ToString());
    std::erase_if(learned, [](const SkillData* each) { return each->isDefault; });
    skills->SetData<SkillIconWidget>(learned, [this](const SkillData* skill, SkillIconWidget& icon) {
        const auto level = static_cast<uint8_t>(info_->getSkillLevel(skill->skillType));
        icon.Set(skill->Build(level));
        setActive(icon.chosen, skill->skillType == describedSkill_);
        icon.callback = [this](const SkillData& tapped) { onSkillSelected(tapped); };
    });
    // Used up here, so later redraws leave the list where the player has scrolled it.
    if (std::exchange(fromTop_, false)) skills->setPos(0);
    // If the described skill is not in the list, tmp_desc keeps the text about the character.
    const auto described = std::ranges::find(learned, describedSkill_, &SkillData::skillType);
    if (described != learned.end()) describe(**described);
}

void CharacterDescWidget::describe(const SkillData& skill) {
    if (setActive(tmp_skill, true)) tmp_skill->setText(SkillDescTool::buildName(skill));
    GUIHelper::setText(tmp_desc, SkillDescTool::buildDesc(info_, skill));
}

void CharacterDescWidget::onSkillSelected(const SkillData& skill) {
    // Set before Refresh, since the icons are compared with it to mark the chosen one.
    describedSkill_ = skill.skillType;
    skills->Refresh(true);
    describe(skill);
    if (onSkillClicked) onSkillClicked(skill);
}

} // namespace game
