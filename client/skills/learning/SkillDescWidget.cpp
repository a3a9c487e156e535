/*
 * Describes a skill at a given level, with the price and conditions of raising it. Set looks up
 * the skill's entry for that level and draws at once; later redraws repeat this from skill_ and
 * skillLv_. One check of what is lacking feeds both the text and the price. A level-up is only
 * requested here: the new level arrives with the reply, which is then passed to levelUpCallback_.
 */
#include "client/skills/learning/SkillDescWidget.h"

#include <cmath>
#include <limits>

#include "battle/monsters/Monster.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/skills/learning/SkillWindow.h"
#include "client/texts/SkillDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/points/InfoBar.h"
#include "data/parameters/SettingsTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "messages/skills/SkillLevels.h"
#include "state/skills/SkillLearning.h"

namespace game {

AUTHORED(SkillDescWidget, WidgetWindow, tmp_name, icon, tmp_desc, optional(tmp_type), tmp_level,
         optional(tmp_mp), optional(tmp_cooltime), optional(tmp_levelRestrict), optional(tmp_precedenceSkill),
         optional(tmp_priceCoin), optional(tmp_pricePoint), optional(Btn_LevelUp),
         optional(Btn_ShowNextLevel), optional(toggle_auto), optional(LevelLock))

using EngineHelper::setActive;
using Flag = SkillUpgradeCheckFlag;

void SkillDescWidget::onCreate() {
    onClick(
        Btn_LevelUp, [this] { OnLevelUp(); }, "skill_up");
    onClick(Btn_ShowNextLevel, [this] { OnShowNextLevel(); });
    onClick(LevelLock, [] { onLevelLock(); });
    // Tested here because the toggle is optional and its member is written directly.
    if (toggle_auto) toggle_auto->callback = [this](TabMenu&) { onToggleAutouse(); };
}

void SkillDescWidget::Set(const SkillData& skill, int32_t level, LevelUpCallback levelUpCallback) {
    // Leaves before anything is stored. With a highest level of 10, a call with 11 closes the
    // widget and keeps the former skill.
    if (level > Data::LoadedTable<SkillLevelValueTable>().getMaxLevel(&skill)) return void(Close());
    // The entry for this level replaces the one passed in, so texts, mana and cooldown belong to
    // the level shown. The level has to fit into eight bits.
    skill_ =
        Data::SkillTable()->GetSkillByLevel(skill.raceType, skill.skillType, static_cast<uint8_t>(level));
    skillLv_ = level;
    levelUpCallback_ = std::move(levelUpCallback);
    DoInvalidate();
}

void SkillDescWidget::DoInvalidate() {
    // A redraw may come before Set or before the hero is there; then nothing is touched.
    if (!skill_ || !CurrentBattle::hero()) return;
    // The result is compared as a whole with single flags below, so it counts as one reason at a
    // time.
    const Flag lacking = Data::SkillTreeTable()->isUpgradable(mine(), *skill_, Flag::All);
    showText(lacking);
    showPrice(lacking);
    showAutoUse();
}

// --- What it does ---

// A line for each skill that has to be learned to its end before.
static std::string missingSkills(const SkillData& skill) {
    const SkillTreeData* const row = Data::SkillTreeTable()->GetSkill(skill.raceType, skill.skillType);
    std::string lines;
    // A skill without a row in the tree requires nothing.
    if (!row) return lines;
    for (const int32_t required : row->reqSkills) {
        const int32_t maxLevel =
            Data::LoadedTable<SkillLevelValueTable>().getMaxLevel(skill.raceType, required);
        // Only unfinished skills get a line. If two are required with highest levels 5 and 10, and
        // the character has 5 and 3, the text names just the second, with 10.
        if (mine().getSkillLevel(required) >= maxLevel) continue;
        const std::string name = SkillDescTool::buildName(skill.raceType, required);
        lines += textOf("skilletc", "reqskilllv", {name, maxLevel}) + "\n";
    }
    return lines;
}

void SkillDescWidget::showText(Flag lacking) {
    Monster* const hero = CurrentBattle::hero();
    // A skill not yet learned is described as level 1. The level label is hidden then, but the
    // icon still gets the 1.
    const int32_t shownLevel = std::max(skillLv_, 1);
    tmp_name->setText(SkillDescTool::buildName(*skill_));
    tmp_desc->setText(SkillDescTool::buildDesc(hero->getInfo(), *skill_));
    GUIHelper::setText(tmp_type, textOf("skilltypes", skill_->isPassive() ? "passive" : "active"));
    icon->Set(skill_, shownLevel);
    setActive(tmp_level, skillLv_ > 0);
    GUIHelper::setFormat(tmp_level, shownLevel);
    GUIHelper::setFloat(tmp_mp, skill_->getRequireMana(hero), 0, true);
    // Rounds to the nearest whole number; in the default mode halves go to the even one, so 2.5
    // becomes 2 and 3.5 becomes 4.
    GUIHelper::setInt(tmp_cooltime, std::lrint(skill_->cooltime), true);
    const std::string missing = missingSkills(*skill_);
    // The label is optional, so its text is set only if setActive confirms it.
    if (setActive(tmp_precedenceSkill, !missing.empty())) tmp_precedenceSkill->setText(missing);
    // Neither an unlearned skill nor one at its highest level has a next level to show.
    setActive(Btn_ShowNextLevel, lacking != Flag::MaxLevel && skillLv_ != 0);
}

// --- What the next level takes ---

void SkillDescWidget::showPrice(Flag lacking) {
    // Gold and points are both looked up with the level from which the skill is raised.
    const int32_t gold = SkillLearning::priceFrom(skillLv_);
    const int32_t points = Data::LoadedTable<SettingsTable>().getReqSkill(skillLv_);
    const bool isLast = gold == std::numeric_limits<int32_t>::max(); // there is no price for it
    GUIHelper::setText(tmp_priceCoin, isLast ? "-" : GUIHelper::buildInt(gold, true));
    GUIHelper::setText(tmp_pricePoint, isLast ? "-" : GUIHelper::buildInt(points, true));

    const SkillTreeData* const row = Data::SkillTreeTable()->GetSkill(skill_->raceType, skill_->skillType);
    // Without a row the required level is 0, so a missing entry does not lock the skill.
    const int32_t reqLevel = row ? row->reqLevel : 0;
    // With a required level of 20, a hero of level 15 sees the lock and "Lv.20~"; at 20 both are
    // gone.
    const bool isLocked = mine().level() < reqLevel;
    setActive(LevelLock, isLocked);
    if (setActive(tmp_levelRestrict, isLocked)) tmp_levelRestrict->setText(format("Lv.{0}~", reqLevel));
    // Each need matches one value of lacking with its message. Gold is checked apart from that,
    // against the price shown above.
    offer(Btn_LevelUp, !isLocked, need(lacking != Flag::MaxLevel, "levelupskill.maxlevel"), needGold(gold),
          need(lacking != Flag::ReqLevel, "levelupskill.reqlevel", {reqLevel}),
          need(lacking != Flag::ReqSkill, "levelupskill.reqskill"),
          need(lacking != Flag::SkillPoint, "insufficientSkillPoint"));
}

void SkillDescWidget::OnLevelUp() {
    // Without a skill point no request is sent, whatever state the button is in.
    if (!skill_ || mine().getSkillPoint() == 0) return;
    NetMsg::LevelUpSkill request;
    request.skillType = skill_->skillType;
    // The skill is captured by value because skill_ may point to another one by the time the reply
    // comes. The callback, however, is the one held at that time.
    ask(this, request, [this, skill = skill_](const NetMsg::LevelUpSkill::Result& reply) {
        InfoBar::Refresh();
        if (levelUpCallback_) levelUpCallback_(*skill, reply.level);
    });
}

void SkillDescWidget::OnShowNextLevel() {
    auto* const window = getParent<SkillWindow>();
    // Asks the team for the level and not skillLv_, so what counts is what has really been
    // learned.
    if (window && skill_ && mine().getSkillLevel(skill_->skillType) > 0) window->ShowNextLevel();
}

// --- Whether the hero uses it by himself ---

void SkillDescWidget::showAutoUse() {
    const int32_t preset = ShortcutSlotDataMgr::skillWindowPresetNumber;
    // Passive skills are ruled out first; the others need a place in the preset that the skill
    // window shows.
    const bool isInSlot =
        !skill_->isPassive() && ShortcutSlotDataMgr::IsSkillRegistered(skill_->skillType, preset);
    if (setActive(toggle_auto, isInSlot))
        toggle_auto->setSelected(ShortcutSlotDataMgr::IsSkillAutoEnabled(skill_->skillType, preset));
}

void SkillDescWidget::onLevelLock() {
    Toast::ShowMsg(Toast::Key("skillwindow.levellock"));
}

void SkillDescWidget::onToggleAutouse() {
    if (!skill_) return; // the hero is still on his way
    // The toggle is flipped first, and its new state is what gets stored for the preset. It exists
    // here, since this runs from its own callback.
    toggle_auto->setSelected(!toggle_auto->selected());
    ShortcutSlotDataMgr::SetSkillAutoEnabled(skill_->skillType, toggle_auto->selected(),
                                             ShortcutSlotDataMgr::skillWindowPresetNumber);
}

} // namespace game
