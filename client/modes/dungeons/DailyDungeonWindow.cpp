/*
 * Shows a dungeon for each day of the week and what waits in the selected one: boss, recommended
 * power, danger and reward. A tab leads through OnStageSelected to stage_, and DoInvalidate hands
 * that stage to the battle widget. The dating window reuses all of this and replaces dungeonOf.
 * The value today_ lets an open window notice that the day has changed.
 */
#include "client/modes/dungeons/DailyDungeonWindow.h"

#include <algorithm>
#include <utility>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/modes/dungeons/DailyDungeonBattleSceneParam.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/parameters/GameParameters.h"

namespace game {

AUTHORED(DailyDungeonWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule),
         several(7, stageBtns), battleWidget, Btn_GameStart)
AUTHORED(DatingDungeonWindow, DailyDungeonWindow)
AUTHORED(DailyDungeonBattleWidget, WidgetBase, bossPortrait, tmp_bossname, tmp_bosslv, tmp_battlePower,
         tmp_dangerLevel, tmp_bossdesc, rewardIcon, tmp_rewardName, optional(tmp_rewardText))

// --- What waits there ---

// What the hardest training recommends whose monsters are no stronger than that.
static int32_t powerFor(int32_t level) {
    const auto& trainings = *Data::FieldTable()->expDungeons;
    const ExpDungeonParameters& parameters = Data::GameParameters()->expDungeon;
    // The first difficulty is the starting value, so there is a result even if each training is
    // too strong.
    int32_t power = parameters.getDifficulty(0).recommendedBattlePower;
    for (std::size_t i = 0; i < trainings.size(); ++i) {
        const auto isStronger = [=](const auto& point) {
            const SpawnInfoData* const monster = point->spawnInfoData();
            return monster && monster->level > level;
        };
        // One stronger monster rules a training out; points without spawn info don't count. If the
        // strongest monsters are of level 10, 20 and 30 and the powers are 100, 200 and 300, level
        // 25 gives 200 and level 5 gives 100.
        if (std::ranges::any_of(*trainings[i]->spawns, isStronger)) continue;
        power = std::max(power, parameters.getDifficulty(static_cast<int32_t>(i)).recommendedBattlePower);
    }
    return power;
}

void DailyDungeonBattleWidget::Set(const std::string& dungeonId, int32_t difficulty) {
    dungeonId_ = dungeonId;
    difficulty_ = difficulty;
    // Both values must be stored before this, as the drawing reads them.
    InvalidateNow();
}

void DailyDungeonBattleWidget::DoInvalidate() {
    const FieldData* const field = Data::FieldTable()->Get(dungeonId_);
    const SpawnPointData* const point = field ? field->getBoss() : nullptr;
    const SpawnInfoData* const boss = point ? point->spawnInfoData() : nullptr;
    // Without a boss these widgets keep what they showed, and the power below is worked out for
    // level 0.
    if (boss) {
        bossPortrait->Set(boss->race, false);
        tmp_bossname->setText(MonsterDescTool::BuildName(boss->race));
        tmp_bossdesc->setText(MonsterDescTool::BuildDesc(boss->race));
        GUIHelper::setLevel(tmp_bosslv, boss->level);
    }
    const int32_t power = powerFor(boss ? boss->level : 0);
    GUIHelper::setInt(tmp_battlePower, power, true);
    tmp_dangerLevel->setText(FieldDescTool::buildDangerLevel(power, mine().getBattlePower()));
    RewardWidget::Set(Data::FieldRewardTable()->GetCommonReward(dungeonId_, difficulty_), rewardIcon,
                      tmp_rewardName, tmp_rewardText);
}

// --- The days ---

static DayOfWeek dayOf(std::size_t tab) {
    // Tab 0 is day 1, and tab 6 is day 0, since 7 % 7 is 0. The sum in selectDay is the inverse,
    // and the two must change together.
    return static_cast<DayOfWeek>((tab + 1) % 7);
}

void DailyDungeonWindow::onCreate() {
    BattleWindow::onCreate();
    stages_.init(stageBtns);
    stages_.OnTabChanged = [this](TabMenu& tab) { OnStageSelected(tab); };
    onClick(Btn_GameStart, [this] { StartBattle(); });
}

void DailyDungeonWindow::Show(bool show) {
    // Each opening goes back to today's tab, whatever was selected before.
    if (show) selectDay(today_ = TimeUtil::Now().dayOfWeek());
    BattleWindow::Show(show);
}

void DailyDungeonWindow::selectDay(DayOfWeek day) {
    // Day 0 gives tab 6 and day 1 gives tab 0. Adding 6 instead of subtracting 1 keeps the
    // unsigned value from wrapping at 0.
    TabMenu* const tab = stageBtns[(static_cast<std::size_t>(day) + 6) % 7];
    stages_.setSelected(tab);
    OnStageSelected(*tab);
}

void DailyDungeonWindow::OnStageSelected(const TabMenu& tab) {
    // The tab's position among the buttons gives its day, so it has to be one of stageBtns.
    const auto at = std::ranges::find(stageBtns, &tab, [](const auto& each) { return each.get(); });
    const FieldData* const dungeon = dungeonOf(dayOf(static_cast<std::size_t>(at - stageBtns.begin())));
    // A day without a dungeon keeps the previous stage.
    if (dungeon) stage_ = dungeon;
    Invalidate();
}

const FieldData* DailyDungeonWindow::dungeonOf(DayOfWeek day) const {
    return Data::FieldTable()->findDailyDungeonByDay(day);
}
const FieldData* DatingDungeonWindow::dungeonOf(DayOfWeek) const {
    // The day plays no part, so each tab leads to the first dating dungeon, or to none if the
    // table has none.
    const auto& all = *Data::FieldTable()->datingDungeons;
    return all.empty() ? nullptr : all.front().get();
}

// Selects the dungeon together with the tab of its day.
void DailyDungeonWindow::SelectField(const FieldData& field) {
    for (std::size_t i = 0; i < stageBtns.size(); ++i) {
        // Compared by address, so the field must be the table's own entry. The first tab that
        // matches wins, and without a match nothing changes.
        if (dungeonOf(dayOf(i)) != &field) continue;
        stages_.setSelected(stageBtns[i]);
        return OnStageSelected(*stageBtns[i]);
    }
}

void DailyDungeonWindow::DoInvalidate() {
    const DayOfWeek now = TimeUtil::Now().dayOfWeek(), before = std::exchange(today_, now);
    // Only a player still on yesterday's dungeon is moved on; another choice stays. As today_ is
    // already updated, the redraw that selectDay asks for doesn't come in here again.
    if (before != now && stage_ == dungeonOf(before)) selectDay(now); // the window is open over midnight
    stages_.setActive(hasDays());
    Btn_GameStart->object()->setActive(stage_ && hasDays());
    if (!stage_) return;
    setTitle(stage_->id);
    setRule(stage_->id);
    battleWidget->Set(stage_->id, selectedDifficulty);
}

void DailyDungeonWindow::StartBattle() {
    if (stage_) DailyDungeonBattleSceneParam::GoToBattle(stage_->id, selectedDifficulty);
}

} // namespace game
