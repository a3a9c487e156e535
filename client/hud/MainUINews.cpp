/*
 * Turns what happens to the character into popups. Signals of heroNews and of the castle's state
 * reach them once hearNews has registered its listeners; other news comes by direct calls. A level
 * or a death shows its popup at once, while a finished chapter or an invitation goes through
 * enqueue and takes its turn. Things got and harvest messages have a line of their own,
 * reserveGetItem_, which popSavedGetItems empties one entry at a time.
 */
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/hud/MainUI.h"
#include "client/hud/PopupQueues.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/hud/popups/items/AlertEquipItemPopup.h"
#include "client/hud/popups/items/GetItemPopupController.h"
#include "client/hud/popups/news/BattlePowerUpPopUp.h"
#include "client/hud/popups/news/BossWarningPopUp.h"
#include "client/hud/popups/news/KillNews.h"
#include "client/hud/popups/news/LevelUpPopUp.h"
#include "client/hud/popups/news/QuestNews.h"
#include "client/hud/popups/news/ResultNews.h"
#include "client/hud/popups/news/RewardPopUp.h"
#include "client/hud/popups/travel/AlertAutoMovePopUp.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/widgets/popups/BattleWavePopup.h"
#include "client/widgets/popups/ContentsUnlockPresent.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "data/quests/QuestTaskType.h"
#include "records/guild/AvatarGuildSchema.h"
#include "state/quests/QuestInfo.h"

namespace game {

// --- Who has fallen ---

std::array<HudPartBase*, 4> MainUI::diePopups() const {
    // isDeathShown and closeDiePopups both go by this list, so a popup for a new kind of death
    // must be added here as well as in showDeath; else it would be neither noticed nor closed.
    return {&popups->die, &popups->dungeonDie, &popups->dieHelp, &popups->questDungeonDie};
}
void MainUI::showDeath(DeathPopUp kind, Monster& dead) {
    switch (kind) {
        case DeathPopUp::Die:
            return popups->die->Show();
        case DeathPopUp::DungeonDie:
            return popups->dungeonDie->Show();
        case DeathPopUp::DieHelp:
            return popups->dieHelp->Show();
        case DeathPopUp::QuestDungeonDie:
            return popups->questDungeonDie->Show(dead);
    }
}
bool MainUI::isDeathShown() const {
    return std::ranges::any_of(diePopups(), &HudPartBase::isActive);
}
void MainUI::closeDiePopups() {
    for (HudPartBase* const each : diePopups()) each->Close();
}

// --- What the character got ---

void MainUI::popUpGetItem(const GetItemInfo& item) {
    reserveGetItem(std::make_shared<GotThing>(item));
}
void MainUI::popUpMessage(const TexturePath& icon, const std::string& message) {
    // Joins the same line as the things, so both appear in the order they came and share its
    // limit.
    reserveGetItem(std::make_shared<GetHarvestResultInfo>(icon, message));
}

void MainUI::reserveGetItem(std::shared_ptr<IGetItemInfo> item) {
    constexpr std::size_t most = 10;
    reserveGetItem_.push_back(std::move(item));
    // The oldest entry gives way: with ten waiting, an eleventh is added at the back and the first
    // is dropped unseen.
    if (reserveGetItem_.size() > most) reserveGetItem_.pop_front();
    // Only one routine empties the line. An entry that comes while it runs is taken by its loop,
    // so a second one would only show two at a time.
    if (!popGetItems_) popGetItems_ = start(popSavedGetItems());
}

// Shows what the player has got, once no other window covers the battle. Equipment that is better than his
// own is offered to be put on instead, if he still has it.
Routine MainUI::popSavedGetItems() {
    // Must be read before the co_await: afterwards the main window is open in any case, and it
    // would no longer be known that time has passed.
    const bool waits = !isMainWndOpened();
    co_await until([this] { return isMainWndOpened() && CurrentBattle::getFieldData(); });
    while (!reserveGetItem_.empty()) {
        const auto item = reserveGetItem_.front();
        // Taken out before the pause below, so that reserveGetItem can drop entries meanwhile
        // without touching this one.
        reserveGetItem_.pop_front();
        const auto thing = std::dynamic_pointer_cast<GotThing>(item);
        MainMenuWindow* const menu = mainMenuWindow();
        // ExistCheck is asked only after a wait, in which the thing may have gone. A harvest
        // message fails the cast, and without a main menu there is nowhere to offer equipment;
        // both are shown the plain way.
        if (thing && menu && (!waits || thing->ExistCheck()) && thing->checkEquipNow()) {
            menu->equipItemAlerts->AddEquipItemPopup(thing);
            // An offer takes no time of its own: the next entry follows without a pause.
            continue;
        }
        // Counts those still behind this one. With three in line the first is shown with 2, then
        // 1, then 0, and the pause after each is chosen by that number.
        const auto waiting = static_cast<int32_t>(reserveGetItem_.size());
        getItemPopupController->AddItem(item, waiting);
        co_await seconds(GetItemPopupController::paceOf(waiting));
    }
}

// --- Quests ---

// Whether the story's chapter ends with the task that it has now.
static bool endsChapter(const QuestInfo& quest) {
    const QuestData* const row = quest.data();
    if (!row || row->category != QuestCategory::Main) return false;
    // taskIdx counts from 0, so a quest of three tasks is at its last with 2. The cast comes
    // before the subtraction, so no tasks give -1 and not a huge unsigned number.
    if (quest.taskIdx != static_cast<int32_t>(row->tasks.size()) - 1) return false;
    const auto story = Data::QuestTable()->getQuestsByChapter(row->chapter, QuestCategory::Main);
    // Compares addresses, not contents: it holds only as long as the table hands out the same row
    // that quest.data() points to. The test for empty must come first, as back() needs an element.
    return !story.empty() && story.back() == row;
}
void MainUI::showQuestStartPopUp(const QuestInfo& quest) {
    const QuestTask* const task = quest.task();
    // A task that only hands out the reward isn't announced. A quest without a current task still
    // is.
    if (!task || task->type != QuestTaskType::Reward) popups->questTaskStart->Show(quest);
    if (!endsChapter(quest)) return;
    // endsChapter is true only if the quest has its row, so data() needs no test here.
    AdModuleMgr::eventMainQuestChapter(quest.data()->chapter);
    enqueue(std::make_shared<QuestChapterCompletePopUpQueue>(quest.data()->chapter));
}

// --- Travel ---

void MainUI::showAutoMove() {
    popups->alertAutoMove->Show(heroController());
}
void MainUI::showDungeonRoomInvite(const std::string& dungeonId, uint64_t roomId, int32_t difficulty,
                                   const AvatarGuildSchema& invitor) {
    // Only his last one waits. Else he would stop the player's story by one after the other.
    std::erase_if(popupQueue_, [&](const Queued& each) {
        // Entries of another kind cast to null and stay in the queue.
        const auto* const invitation = dynamic_cast<const DungeonRoomInviteQueue*>(each.get());
        return invitation && invitation->isFrom(invitor.teamId);
    });
    // The invitor is copied, since the entry may be shown long after the caller's reference has
    // ended.
    enqueue(std::make_shared<DungeonRoomInviteQueue>(dungeonId, roomId, difficulty,
                                                     std::make_shared<AvatarGuildSchema>(invitor)));
    // The toast needs the name of the field. For an unknown dungeon it is left out, though the
    // invitation is already in the queue.
    if (!Data::FieldTable()->Get(dungeonId)) return;
    Toast::ShowMsg(hint(Toast::KeyWithParam("dungeonroom.invited",
                                            {invitor.teamName, FieldDescTool::buildFieldName(dungeonId)})));
}

// --- Battles ---

void MainUI::OnGlobalFieldBossKilledNotify(const NetMsg::GlobalField_BossKilledNotify& notify) {
    globalFieldResultNotifyWidget->Show(notify);
}

void MainUI::hearNews() {
    listen(heroNews.thing, [this](const GetItemInfo& item) { popUpGetItem(item); });
    listen(heroNews.expiringThing, [this] { OnTempInventoryActivated(); });
    listen(heroNews.level, [this](int32_t level) {
        popups->levelUp->Show(level);
        if (level == Data::GetMaxLevel()) Toast::ShowMsg(hint("highestlevel")); // the bar stays empty
    });
    listen(heroNews.jobLevel, [this](JobType job, int32_t level) { popups->jobLevelUp->Show(job, level); });
    listen(heroNews.power, [this](auto& before, auto& now) { popups->battlePowerUp->Show(before, now); });
    listen(heroNews.contentsOpen, [this](const auto& contents) { unlockPresent->Set(contents); });

    listen(heroNews.killsPlayer, [this](uint64_t victim) { popups->pkNoticePopUp->Show(victim); });
    listen(heroNews.fieldBossRewards, [this](const auto& reward) { popups->fieldBossReward->Show(reward); });
    listen(heroNews.globalBossKilled, [this](const auto& news) { OnGlobalFieldBossKilledNotify(news); });
    listen(heroNews.waveBegins,
           [this](int32_t wave, int32_t all) { popups->battleWave->ShowWave(wave, all); });
    listen(heroNews.bossComes, [this](const RaceType& boss, bool isFieldBoss) {
        // The warning of a field boss leaves the boss's target display alone; only the other one
        // brings it back when it closes.
        if (isFieldBoss) return popups->fieldBossWarning->Show(boss);
        // Set before Show, so that it is in place however soon the warning closes. The target is
        // asked for at that moment, not now: by then the main menu or the boss may be gone, and an
        // empty display must not appear.
        popups->bossWarning->OnClose = [this](PopUpBase&) {
            if (bossTargetHud() && bossTargetHud()->target()) bossTargetHud()->object()->setActive(true);
        };
        popups->bossWarning->Show(boss);
    });
    using Phase = CastleInfo::Phase;
    listen(DataStore::CastleStateChanged, [this](Phase before, Phase now, const DataStore::Castle& castle) {
        // Only the step from Battle straight to Bid counts as the end of a siege. Bid reached from
        // another phase shows no result.
        if (before == Phase::Battle && now == Phase::Bid) castleBattleResultNotifyWidget->Show(castle);
    });
}

} // namespace game
