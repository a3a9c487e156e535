/*
 * Shows quests as cards in a grid and turns their buttons into requests to the server. The
 * category of a panel decides which quests leave the player state once the server has answered.
 * The scroll panel feeds its own grid and routes the clicks of its cards to the shared OnAccept
 * and OnDrop, while the daily and weekly panels clear their grids when shown. A present reports a
 * tap with the index it was given.
 */
#include "client/hud/quests/QuestPanels.h"

#include <algorithm>

#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/quests/DropQuestion.h"
#include "client/hud/quests/QuestListItem_QuestBig.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/ui/windows/Window.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "records/quests/QuestScrollSchema.h"

namespace game {

AUTHORED(QuestPanel, WidgetBase, rows<QuestListItem_QuestBig>(list))
AUTHORED(QuestPanel_Scroll, QuestPanel)
AUTHORED(QuestPanel_Daily, QuestPanel)
AUTHORED(QuestPanel_Weekly, QuestPanel, rows<QuestPresentItem>(presentGrid))
AUTHORED(QuestPresentItem, Component, icon, tmp_num, tmp_count, received, canReceive)

// --- What they have in common ---

void QuestPanel::DoInvalidate() {
    list->Refresh(true);
}

// The accepted quest takes the place of the last one of its category.
void QuestPanel::OnAccept(const QuestData& quest) {
    NetMsg::AcceptQuest request;
    request.questId = quest.id;
    ask(this, request, [this](const NetMsg::AcceptQuest::Result& reply) {
        if (!reply.info) return;
        // The old quests go before the new one is set, or dropAll would remove it along with them.
        // The redraw follows both, since the cards read this state.
        QuestProgress::dropAll(mine().quest, category());
        mine().quest.setQuest(reply.info);
        InvalidateNow();
        QuestManager::instance().activateQuest(reply.info, false);
    });
}

void QuestPanel::OnDrop(const QuestData& quest) {
    // The answer comes later, when the panel may be gone and the reference to the quest stale.
    // Hence the checked Ref and the copied id.
    askToDrop(quest.id, [self = Ref(this), id = quest.id] {
        if (!self) return;
        NetMsg::DropQuest request;
        request.questId = id;
        ask(self.get(), request, [self](const NetMsg::DropQuest::Result&) {
            QuestProgress::dropAll(mine().quest, self->category());
            self->InvalidateNow();
        });
    });
}

// --- The panels ---

void QuestPanel_Scroll::Show(bool show) {
    if (show) {
        list->SetData(this, true);
        list->setPos(0);
    }
    WidgetBase::Show(show);
}
int32_t QuestPanel_Scroll::count() const {
    return static_cast<int32_t>(mine().scrollQuest.list.size());
}
void QuestPanel_Scroll::Set(int32_t idx, SceneObject& obj, bool) {
    // The index must be below count(), as it is not checked here.
    const QuestScrollSchema& scroll = *mine().scrollQuest.list[static_cast<std::size_t>(idx)];
    auto* const card = obj.get<QuestListItem_QuestBig>();
    card->Set(Data::QuestTable()->Get(scroll.subId), false);
    card->SetCount(scroll.num);
    // Handlers are set with each fill, so a reused card reports to this panel.
    card->onAccept = [this](const QuestData& quest) { OnAccept(quest); };
    card->onDrop = [this](const QuestData& quest) { OnDrop(quest); };
}

void QuestPanel_Daily::Show(bool show) {
    if (show) {
        list->Clear();
        TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_16);
    }
    WidgetBase::Show(show);
}

void QuestPanel_Weekly::Show(bool show) {
    if (show) {
        list->Clear();
        presentGrid->Clear();
    }
    WidgetBase::Show(show);
}

// --- Presents ---

void QuestPresentItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}
void QuestPresentItem::Set(int32_t idx, int32_t count, const std::string& rewardId, bool canBeReceived,
                           bool wasReceived, std::function<void(int32_t)> action) {
    idx_ = idx;
    RewardWidget::Set(Data::RewardTable()->Get(rewardId), icon, tmp_num);
    GUIHelper::setInt(tmp_count, count, true);
    canReceive->setActive(canBeReceived);
    received->setActive(wasReceived);
    onReceive_ = std::move(action);
}
void QuestPresentItem::OnClick() {
    // The visible canReceive mark doubles as the flag that allows the tap, so hiding it also
    // disables the action.
    if (canReceive->activeSelf() && onReceive_) onReceive_(idx_);
}

} // namespace game
