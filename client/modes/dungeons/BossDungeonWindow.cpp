/*
 * Shows today's boss dungeon with its difficulties and leads the player into a room for it.
 * DoInvalidate looks up the stage of the day, then lowers the difficulty to one the character can
 * enter, then draws the levels. Both buttons end in enter(), which sends the stage and difficulty
 * held at that moment. The chosen difficulty is stored on the device and read again at each
 * opening.
 */
#include "client/modes/dungeons/BossDungeonWindow.h"

#include <algorithm>

#include "client/app/storage/ClientSaveData.h"
#include "client/modes/dungeons/BossDungeonStageListWindow.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/parameters/GameParameters.h"
#include "data/presentation/ImgTable.h"

namespace game {

using NetMsg::DungeonQueue_Enqueue;

AUTHORED(BossDungeonWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), img, fieldName,
         remainTime, remainTickets, maxMemberCount, rows<BossDungeonLevel>(levelGrid), m_viewReward, Btn_Week,
         Btn_Join, Btn_Create, objRewardInfo)
AUTHORED(BossDungeonLevel, Component, tmp_title, limitLevel, selected, locked)

void BossDungeonWindow::onCreate() {
    BattleWindow::onCreate();
    onClick(Btn_Create, [this] { OnCreate(); });
    onClick(Btn_Join, [this] { OnJoin(); });
    opens<BossDungeonStageListWindow>(Btn_Week);
    nameWaysToRooms(*Btn_Create, *Btn_Join);
    // The function is asked for the offer when it is needed, so it uses the current stage and
    // difficulty. Without a stage the offer is empty; without a common reward it has the title but
    // no ids.
    objRewardInfo->openBy(m_viewReward, [this] {
        if (!selectedStage_) return RewardInfoWidget::Offer();
        RewardInfoWidget::Offer offer{tmp_title->text, {}};
        const RewardData* const reward =
            Data::FieldRewardTable()->GetCommonReward(selectedStage_->id, selectedDifficulty_);
        if (reward) offer.ids = {reward->id};
        return offer;
    });
    objRewardInfo->object()->toLast();
}

void BossDungeonWindow::Show(bool show) {
    // Reading the stored value again brings back the player's own choice, which
    // refreshDifficultyAble may have lowered in the meantime.
    if (show) selectedDifficulty_ = ClientSaveData::BossDungeonDifficulty.get();
    BattleWindow::Show(show);
}

// --- The difficulties ---

// The hardest one that the character can enter, up to the chosen one.
void BossDungeonWindow::refreshDifficultyAble() {
    // There must be a stage here and in showLevels; DoInvalidate checks that before it calls them.
    const auto& levels = *selectedStage_->limitLevels;
    // With no levels, size - 1 is -1, and std::clamp must not get an upper bound below the lower
    // one. The max makes it 0.
    selectedDifficulty_ =
        std::clamp(selectedDifficulty_, 0, std::max(0, static_cast<int32_t>(levels.size()) - 1));
    // With levels 20, 40 and 60, a choice of 2 and a character of level 45, the 60 fails and the
    // 40 passes, which gives 1. Difficulty 0 is the floor and is not checked against the level.
    while (selectedDifficulty_ > 0 && mine().level() < levels[static_cast<std::size_t>(selectedDifficulty_)])
        --selectedDifficulty_;
}

void BossDungeonWindow::showLevels() {
    const auto& levels = *selectedStage_->limitLevels;
    std::vector<int32_t> difficulties;
    for (std::size_t i = 0; i < levels.size(); ++i) difficulties.push_back(static_cast<int32_t>(i));
    // The capture by value copies the levels themselves, although levels is a reference, so the
    // row functions don't depend on the table's list.
    levelGrid->SetData<BossDungeonLevel>(difficulties, [=, this](int32_t difficulty, BossDungeonLevel& row) {
        const int32_t needed = levels[static_cast<std::size_t>(difficulty)];
        const bool isLocked = mine().level() < needed;
        row.tmp_title->setText(textOf("difficulties", difficulty));
        GUIHelper::setInt(row.limitLevel, needed, true);
        row.selected->setActive(difficulty == selectedDifficulty_);
        row.locked->setActive(isLocked);
        onClick(&row, [=, this] {
            // The level is asked again at the click, so one gained since the row was drawn already
            // counts.
            if (mine().level() >= needed) OnLevelSelected(difficulty);
        });
    });
}

void BossDungeonWindow::OnLevelSelected(int32_t difficulty) {
    selectedDifficulty_ = difficulty;
    // Only a choice made by hand is stored. The lowering in refreshDifficultyAble is not, so a
    // harder choice returns once the level suffices.
    ClientSaveData::BossDungeonDifficulty.set(difficulty);
    Invalidate();
}

// --- The boss of the day ---

void BossDungeonWindow::DoInvalidate() {
    // Looked up on each draw, so the stage follows the day while the window stays open.
    selectedStage_ = Data::FieldTable()->GetBossDungeonOfDayOfWeek(TimeUtil::GetCurrentDayOfWeek());
    if (!selectedStage_) return;
    const std::string& id = selectedStage_->id;
    const SpawnPointData* const boss = selectedStage_->getBoss();
    tmp_title->setText(boss ? MonsterDescTool::BuildName(boss->race()) : "<null>");
    fieldName->setText(FieldDescTool::buildFieldName(id));
    GUIHelper::setSprite(img, Data::ImgTable()->getFieldImg(id));
    setRule(id);
    // This has to come before showLevels, which marks the row of the selected difficulty.
    refreshDifficultyAble();
    showLevels();
    GUIHelper::setInt(maxMemberCount, Data::GameParameters()->dungeonMaxMember);
    InvalidateContentStatus(ContentType::Battle_BossDungeon, id, remainTime, remainTickets,
                            {Btn_Join, Btn_Create});
    objRewardInfo->follow();
}

// --- Into a room ---

template <class Request>
void BossDungeonWindow::enter(Request request) {
    // Serves both request types, which share the fields dungeonId and difficulty and are answered
    // with the same result type.
    if (!selectedStage_ || !ContentLocks::mayEnter(ContentType::Battle_BossDungeon)) return;
    request.dungeonId = selectedStage_->id;
    request.difficulty = selectedDifficulty_;
    // The id is copied because the answer comes later, when selectedStage_ may already be that of
    // another day.
    const auto answered = [field = *request.dungeonId](const DungeonQueue_Enqueue::Result& room) {
        showRoom(room, field);
    };
    ask(WindowManager::instance(), request, answered); // the room is there in any case
}
void BossDungeonWindow::OnCreate() {
    enter(NetMsg::DungeonRoomCreate());
}
void BossDungeonWindow::OnJoin() {
    enter(DungeonQueue_Enqueue());
}

} // namespace game
