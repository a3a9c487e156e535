/*
 * Carries out the entries of MainUI's popup queue. The HUD asks the front entry to show() until it
 * agrees, then asks isCompleted() until the entry is over, and calls hide() if the queue is
 * cleared meanwhile. Conversations are played in runs that share a box, while popup entries have
 * the same course in OnePopUpQueue and differ in when and how they show. A show() that returns
 * false changes nothing in the entry, so it can be repeated.
 */
#include "client/hud/PopupQueues.h"

#include <algorithm>

#include "client/assets/text/LocalData.h"
#include "client/hud/MainUI.h"
#include "client/hud/popups/news/QuestNews.h"
#include "client/hud/popups/news/RewardPopUp.h"
#include "client/hud/popups/travel/DungeonRoomInvitePopUp.h"
#include "data/texts/DialogTable.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

// --- Conversations ---

static bool isTelling(MainUI& ui) {
    return ui.dialog()->isBusy() || ui.dialogRightTop()->isBusy();
}

bool DialogQueue::show(MainUI& ui) {
    if (isTelling(ui) || (onlyInMain_ && !ui.isMainWndOpened())) return false;
    // An empty list still counts as shown, and isCompleted() then ends the entry as soon as the
    // main box is free.
    if (!dlgs_.empty()) playNext(ui);
    return true;
}
void DialogQueue::hide(MainUI& ui) {
    ui.dialog()->Stop(true, false);
}
bool DialogQueue::isCompleted(MainUI& ui) {
    // With nothing left to start, only the main box is asked: a run at the top right may still be
    // talking while the queue goes on.
    if (dlgs_.empty()) return !ui.dialog()->isBusy();
    if (!isTelling(ui)) playNext(ui);
    return dlgs_.empty();
}

// Plays all conversations that follow each other in the same box.
void DialogQueue::playNext(MainUI& ui) {
    const DialogTable* const table = LocalData::DialogTable();
    const auto isRightTop = [table](const std::string& dlg) { return table && table->isRightTopDialog(dlg); };
    // Reads the front, so dlgs_ must not be empty. For A and B in the main box and C at the top
    // right, this call plays A and B together and leaves C for the next. Without a table
    // everything belongs to the main box.
    const bool rightTop = isRightTop(dlgs_.front());
    const auto end =
        std::ranges::find_if(dlgs_, [&](const auto& dlg) { return isRightTop(dlg) != rightTop; });
    const std::vector<std::string> run(dlgs_.begin(), end);
    dlgs_.erase(dlgs_.begin(), end);

    // The callback goes with the last run, and the exchange empties the member so that it cannot
    // run twice. It is handed to Play if the run should be waited for, else called below as soon
    // as the run has started.
    const auto ended = dlgs_.empty() ? std::exchange(onDlgEnded_, nullptr) : nullptr;
    const bool waits = !table || table->shouldWait(run);
    (rightTop ? ui.dialogRightTop() : ui.dialog())->Play(run, waits ? ended : nullptr, true);
    if (!waits && ended) ended();
}

// --- Popups ---

bool OnePopUpQueue::show(MainUI& ui) {
    if (!mayShow(ui)) return false;
    popUp_ = &doShow(ui);
    return true;
}
void OnePopUpQueue::hide(MainUI&) {
    if (popUp_) popUp_->DoClose();
}
bool OnePopUpQueue::isCompleted(MainUI&) {
    // A popup that is still coming is not active yet and would otherwise be taken for closed.
    return !popUp_ || !(popUp_->isActive() || popUp_->isComing());
}

bool QuestPopUpQueue::mayShow(MainUI& ui) const {
    return ui.isMainWndOpened();
}
PopUpBase& QuestPopUpQueue::doShow(MainUI& ui) {
    ui.popups->quest->Show(quest_, popupType_);
    return *ui.popups->quest.get();
}

bool RewardPopUpQueue::mayShow(MainUI& ui) const {
    // Entries share this one popup, so the next reward waits until it is free.
    return !ui.popups->reward.isActive();
}
PopUpBase& RewardPopUpQueue::doShow(MainUI& ui) {
    ui.popups->reward->Show(*reward_);
    return *ui.popups->reward.get();
}

bool QuestChapterCompletePopUpQueue::mayShow(MainUI& ui) const {
    // Also waits for the quest popup, so that the chapter's end does not cover it.
    return ui.isMainWndOpened() && !ui.popups->quest.isActive();
}
PopUpBase& QuestChapterCompletePopUpQueue::doShow(MainUI& ui) {
    ui.popups->questChapterComplete->Show(chapter_);
    return *ui.popups->questChapterComplete.get();
}

bool DungeonRoomInviteQueue::isFrom(uint64_t teamId) const {
    return invitor_->teamId == teamId;
}
bool DungeonRoomInviteQueue::mayShow(MainUI& ui) const {
    return !ui.popups->dungeonRoomInvite.isActive();
}
PopUpBase& DungeonRoomInviteQueue::doShow(MainUI& ui) {
    ui.popups->dungeonRoomInvite->Show(dungeonId_, roomId_, difficulty_, *invitor_);
    return *ui.popups->dungeonRoomInvite.get();
}

} // namespace game
