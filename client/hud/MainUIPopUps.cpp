#include "client/hud/MainUI.h"

#include <utility>

#include "client/hud/PopupQueues.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/net/session/Session.h"
#include "engine/loop/FrameLoop.h"

namespace game {

// --- Popups, one after the other ---

MainUI::Queued MainUI::enqueue(Queued entry) {
    popupQueue_.push_back(entry);
    return entry;
}

MainUI::Queued MainUI::playDialog(std::vector<std::string> dlgs, std::function<void()> onDlgEnded,
                                  bool onlyInMain) {
    const auto talk = std::make_shared<DialogQueue>(std::move(dlgs), std::move(onDlgEnded), onlyInMain);
    if (onlyInMain || isMainWndOpened()) return enqueue(talk);
    // After a victory the main menu stays hidden until this has been told: nothing may wait for it before.
    popupQueue_.push_front(talk);
    return talk;
}
void MainUI::playRightTopDialog(const std::vector<std::string>& dlgs, std::function<void()> onDlgEnded) {
    dialogRightTop()->Stop(true, true);
    dialogRightTop()->Play(dlgs, onDlgEnded, false);
}

// A quest's reward takes the place of everything that still waits.
MainUI::Queued MainUI::showQuestPopUp(std::shared_ptr<QuestInfo> quest, QuestPopUp::PopUpType popupType) {
    if (popupType == QuestPopUp::PopUpType::ReceiveReward) clearPopupQueue();
    return enqueue(std::make_shared<QuestPopUpQueue>(std::move(quest), popupType));
}
void MainUI::offerQuestReward(const QuestInfo& quest) {
    if (!offeredReward_.expired()) return;
    offeredReward_ = showQuestPopUp(Session::getTeamInfo()->quest.findQuest(quest.questId, quest.taskIdx),
                                    QuestPopUp::PopUpType::ReceiveReward);
}
MainUI::Queued MainUI::showRewardPopUp(std::shared_ptr<RewardInfo> reward) {
    return reward ? enqueue(std::make_shared<RewardPopUpQueue>(std::move(reward))) : nullptr;
}
MainUI::Queued MainUI::showBeginnerTutorialPopUp(TutorialInfoType type, std::shared_ptr<RewardInfo> reward) {
    const auto show = [=](BeginnerTutorialPopUp& popUp) { popUp.Show(type, reward.get()); };
    return enqueue(std::make_shared<CustomePopUpQueue<BeginnerTutorialPopUp>>(
        *popups->beginnerTutorialPopUp.get(), show));
}

void MainUI::clearPopupQueue() {
    popupQueue_.clear();
    if (const auto shown = std::exchange(showingQueue_, nullptr)) shown->hide(*this);
}

bool MainUI::isIdle() {
    return !dialog()->isPlaying() && !popups->quest.isActive() && !showingQueue_ && popupQueue_.empty() &&
           isMainWndOpened();
}

// Shows one after the other. One that throws counts as over, so that the next ones still come.
void MainUI::showPopups() {
    if (const auto shown = showingQueue_) {
        bool isOver = true;
        FrameLoop::guarded("popup", [&] { isOver = shown->isCompleted(*this); });
        if (isOver && showingQueue_ == shown) showingQueue_ = nullptr;
    }
    if (showingQueue_ || popupQueue_.empty()) return;
    const auto next = popupQueue_.front();
    bool isShown = false, failed = true;
    FrameLoop::guarded("popup", [&] {
        isShown = next->show(*this);
        failed = false;
    });
    const bool isStillNext = !popupQueue_.empty() && popupQueue_.front() == next; // it may clear the queue
    if (!isStillNext || !(isShown || failed)) return;
    popupQueue_.pop_front();
    if (isShown) showingQueue_ = next;
}

} // namespace game
