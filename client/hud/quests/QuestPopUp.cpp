/*
 * Shows a quest with its rewards and lets the player receive them, accept a daily quest or drop
 * one, depending on the popup type. Show fills the window and starts a delay. UpdateAll then
 * closes the window when the quest is no longer held or, with the toggle on, takes the reward once
 * the delay is over. The button and the automatic way meet in OnReceive, which checks for room
 * before receive sends the request. Replies may come after the popup has closed or moved on, so
 * their handlers hold on to the quest they were sent for.
 */
#include "client/hud/quests/QuestPopUp.h"

#include "client/app/log/MYLOG.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/huds/NpcChatBalloonTrigger.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/quests/DropQuestion.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/quests/QuestData.h"
#include "data/rewards/RewardTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/quests/QuestLog.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

AUTHORED(QuestPopUp, PopUpBase, tmp_chapter, tmp_title, pointGrid, itemGrid, rewardPoints, rewardItems,
         layoutRect, Btn_Close, Btn_Accept, Btn_Drop, Btn_Receive, optional(Btn_mainQuestAutoProgress),
         delayTime)

void QuestPopUp::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { OnReject(); });
    GUIHelper::AddButtonHandler(Btn_Accept, [this] { OnAccept(); });
    GUIHelper::AddButtonHandler(Btn_Drop, [this] { OnDrop(); });
    GUIHelper::AddButtonHandler(
        Btn_Receive, [this] { OnReceive(); }, "quest_reward_button_1");
    object()->add<EnterKey>()->buttons = {Btn_Receive, Btn_Accept};
    // The toggle may be absent, so whatever does not depend on it has to be set up above this
    // line.
    if (!Btn_mainQuestAutoProgress) return;
    Btn_mainQuestAutoProgress->changed.add([this](bool) { ToggleValueChanged(*Btn_mainQuestAutoProgress); });
}

// --- What it shows ---

static std::string chapterOf(const QuestData& data) {
    // For a special quest the chapter number is a key into SpecialInfoManager and not a chapter of
    // the story.
    if (data.category != QuestCategory::Special) return QuestDescTool::BuildChapter(data.chapter);
    const auto* const special = SpecialInfoManager::getSpecialQuest(data.chapter);
    return special ? special->title : "";
}

void QuestPopUp::Show(const std::shared_ptr<QuestInfo>& shown, PopUpType type) {
    // Both are stored before the checks, so UpdateAll sees the new quest even if nothing more is
    // drawn for it.
    quest = shown;
    popupType = type;
    if (!quest) return;
    const QuestData* const data = quest->data();
    if (!data) return Logger::Error("Invalide Quest Id");
    tmp_chapter->setText(chapterOf(*data));
    if (data->category != QuestCategory::Special && Btn_mainQuestAutoProgress) {
        const int32_t option = OptionManager::options.autoQuestProgress.get();
        // Reads the option the way ToggleValueChanged writes it: 1 is on, 0 is off.
        Btn_mainQuestAutoProgress->setQuietly(option == 1);
    }
    // Gives the player time to see the reward. Shown at 100 with a delay of 2, it is not taken by
    // itself before 102.
    nextTime = FrameLoop::time() + delayTime;
    tmp_title->setText(QuestDescTool::BuildTitle(*data));
    showRewards(data->reward);
    Btn_Drop->object()->setActive(type == PopUpType::DailyQuestDrop);
    Btn_Accept->object()->setActive(type == PopUpType::DailyQuestAccept);
    Btn_Receive->object()->setActive(type == PopUpType::ReceiveReward);
    // The layout is rebuilt after the texts, grids and buttons have changed, since it has to fit
    // what is visible now.
    Layout::rebuildTree(*layoutRect->object());
    object()->sendUp("SetTarget", static_cast<PopUpBase*>(this));
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_29);
}

void QuestPopUp::showRewards(const List<std::string>& rewardIds) {
    constexpr int32_t mostItems = 4;
    rewardPoints->setActive(RewardWidget::SetPointGrid(rewardIds, pointGrid) > 0);
    const int32_t items = RewardWidget::SetGrid(rewardIds, itemGrid, nullptr, nullptr,
                                                RewardWidget::GridOption::ItemOnly, true);
    int32_t shown = 0;
    for (SceneObject* const each : itemGrid->object()->children()) {
        // The counter moves only for visible children, because the left side of the condition is
        // tested first. With six visible items the first four stay and the last two are hidden.
        if (each->activeSelf() && ++shown > mostItems) each->setActive(false);
    }
    rewardItems->setActive(items > 0);
}

// --- The reward ---

ApplyRewardResult QuestPopUp::checkReward() const {
    // The rewards are merged before the check, because two that fit one by one may not fit
    // together. Callers must make sure that there is a quest with data, as both are used here
    // unchecked.
    RewardInfo all;
    for (const std::string& id : *quest->data()->reward) {
        const RewardData* const row = Data::RewardTable()->Get(id);
        const auto reward = RewardInfoCreator::createRewardInfo(RewardInfoHelper::randomStatic, mine(), -1,
                                                                RewardInfoCreator::BonusInfo::Null, row, 0);
        all.Merge(reward.get());
    }
    return mine().checkApplyReward(&all, false);
}
bool QuestPopUp::IsCanGetReward() const {
    const QuestData* const data = quest ? quest->data() : nullptr;
    // The order matters: checkReward needs the data tested first. An empty reward list gives false
    // here, whereas OnReceive accepts it as needing no room.
    return data && !data->reward->empty() && checkReward() == ApplyRewardResult::Success;
}

void QuestPopUp::UpdateAll() {
    // A popup without a quest counts as held, so it is not closed here. An offered daily quest is
    // exempt because the player need not hold it yet.
    const bool isHeld = !quest || mine().quest.findQuest(quest->questId);
    if (running() && popupType != PopUpType::DailyQuestAccept && !isHeld) return Close(0);
    const Toggle* const toggle = Btn_mainQuestAutoProgress;
    // An automatic attempt needs all of these to be clear. The last test stops repeats for a quest
    // the server has refused; with nothing refused and no quest, both sides are null and it stops
    // too.
    if (!running() || TutorialMgr::isShowTutorial() || popupType != PopUpType::ReceiveReward ||
        FrameLoop::time() < nextTime || !toggle || !toggle->isOn() || refused_.lock() == quest) {
        return;
    }
    // Moved on before the attempt, so if OnReceive returns early the next try comes after the
    // delay and not in the next frame.
    nextTime = FrameLoop::time() + delayTime;
    if (IsCanGetReward()) {
        MYLOG::Log("QuestPopUp", "run OnReceive");
        return OnReceive();
    }
    MYLOG::Log("QuestPopUp", "Not enough inventory space");
    // Switched off so that the same failing check does not run again after each delay.
    Btn_mainQuestAutoProgress->setLoudly(false);
    // IsCanGetReward also fails for missing data or an empty list, so the room is checked again
    // before the player is told that it is lacking.
    const bool isFull = quest && quest->data() && checkReward() != ApplyRewardResult::Success;
    if (isFull) Toast::ShowMsg(hint("quest.nolongeralone")); // he did not press anything
}

void QuestPopUp::ToggleValueChanged(const Toggle& toggle) {
    if (&toggle != Btn_mainQuestAutoProgress) return;
    // Switching it on is a fresh request: the delay starts over, and a refused quest may be tried
    // again.
    if (toggle.isOn()) {
        nextTime = FrameLoop::time() + delayTime;
        refused_.reset();
    }
    OptionManager::options.autoQuestProgress.set(toggle.isOn() ? 1 : 0);
}

// Results other than the two named ones get the inventory text, so the caller has to rule out
// success first.
static const char* whyFull(ApplyRewardResult result) {
    if (result == ApplyRewardResult::VehicleFull) return "vehicle.full_quest";
    return result == ApplyRewardResult::PetFull ? "pet.full_quest" : "inventory.full_quest";
}

void QuestPopUp::OnReceive() {
    const QuestData* const data = quest ? quest->data() : nullptr;
    if (!data || !ContentLocks::get().isAble_Quest(data->id)) return;
    // The player sees no message when the quest is locked, but does get one when room is lacking.
    // The window closes without waiting for the server.
    const ApplyRewardResult room = data->reward->empty() ? ApplyRewardResult::Success : checkReward();
    if (room != ApplyRewardResult::Success) return Toast::ShowMsg(Toast::Key(whyFull(room)));
    receive();
    Close(0);
}

// Whoever gave the task says something nice.
static void thank(const QuestInfo& quest) {
    // The task, the world, the npc and its balloon may each be missing; then nothing is said.
    const QuestTask* const task = quest.task();
    const WorldProxy* const world = WorldProxy::instance();
    const LobbyNpc* const npc =
        task && !task->npcId.empty() && world ? world->npcs().findNpc(task->npcId) : nullptr;
    NpcChatBalloonTrigger* const speech = npc ? npc->getChatBalloon() : nullptr;
    if (speech) speech->fireQuestComplete();
}

// When the answer comes, the popup may show another quest. Without an answer the player can try again.
void QuestPopUp::receive() {
    constexpr int32_t patience = 10'000; // milliseconds
    // Remembered before setPreCompletedQuest, so that a refusal can put the count back: a cur of 5
    // is 5 again.
    const int32_t before = quest->cur;
    quest->setPreCompletedQuest();
    NetMsg::ReceiveQuestReward request;
    request.questId = quest->questId;
    // Captures the quest but not the popup, because the thanks are due even if the window is gone.
    const auto received = [sent = quest](const NetMsg::ReceiveQuestReward::Result&) {
        thank(*sent);
        QuestManager::instance().fireQuestChanged(false);
    };
    // The count is restored in any case, while the popup is touched only if it still exists. Its
    // refused_ mark keeps UpdateAll from asking again by itself.
    const auto refused = [self = Ref(this), sent = quest, before](const ReqError&) {
        sent->cur = before;
        if (self) self->refused_ = sent;
    };
    NetMsgExtension::RequestWithLock(request, received, refused, patience);
}

// --- Daily quests ---

void QuestPopUp::OnAccept() {
    // The request names no quest; the reply brings the one to activate. Setting taskIdx to 0 puts
    // the shown quest at its first task, and a reply without info changes nothing.
    const auto accepted = [shown = quest](const NetMsg::RefreshDailyQuestList::Result& reply) {
        if (!reply.info) return;
        if (shown) shown->taskIdx = 0;
        QuestManager::instance().fireQuestChanged();
        QuestManager::instance().activateQuest(reply.info, false);
    };
    NetMsgExtension::RequestWithLock(NetMsg::RefreshDailyQuestList(), accepted);
    Close(0);
}

void QuestPopUp::OnDrop() {
    // The id is copied because the popup may hold another quest by the time the player confirms.
    // The request goes out even if the popup is gone; just the closing needs it.
    askToDrop(quest->questId, [self = Ref(this), id = quest->questId] {
        NetMsg::DropQuest request;
        request.questId = id;
        NetMsgExtension::RequestWithLock(
            request, [](const NetMsg::DropQuest::Result&) { QuestManager::instance().fireQuestChanged(); });
        if (self) self->Close(0);
    });
}

// Closing with the button also deactivates the current quest, unlike the other ways out of this
// popup.
void QuestPopUp::OnReject() {
    QuestManager::instance().DeactivateQuest();
    Close(0);
}

} // namespace game
