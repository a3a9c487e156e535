/*
 * Leads a reward from an intro over a set of cards to a state in which a tap closes the window.
 * showResultEff sorts the reward into two lists and starts the timeline; its event or a tap leads
 * to endIntro, which fills the grids and turns the cards one by one. OnCompleteFlipAnimation then
 * decides: while a card is closed, a tap opens the next one by way of the large card, whose return
 * leads to the same check. Once all are open, isDone_ is set and the bottom panel appears.
 */
#include "client/store/results/StoreResultWindow.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/points/InfoBar.h"
#include "data/parameters/GameParameters.h"
#include "engine/animation/Tween.h"
#include "messages/chat/Chat.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(IStoreRebuy, Component)
AUTHORED(StoreResultWindow, ModalWindow, rows<StoreResultItem>(grid), rows<ItemIconWidget>(bottomGrid),
         director, timeEvent, mailSentToMe, mailSendToOthers, bottomPanelObj, optional(rebuyPanel),
         optional(recombinePanel), fullScreenBlockButton, animationStoreResultItem, Btn_Close)

using EngineHelper::setActive;

void StoreResultWindow::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { onClick(); });
    game::onClick(Btn_Close, [this] { Close(); });
    timeEvent->SetObjectEnableCallback([this] { onClick(); });
}

// --- What it shows ---

StoreResultWindow* StoreResultWindow::showResultEff(std::shared_ptr<RewardInfo> reward,
                                                    uint64_t mailSentTarget, How how) {
    auto* const before = WindowManager::get<StoreResultWindow>(false);
    if (before && before->isActive()) before->Show(false); // it begins again
    auto* const window = WindowManager::open<StoreResultWindow>(false);
    if (!window) return nullptr;
    window->onClosed = std::exchange(how.onClosed, nullptr);
    // Stored before Set, which already asks how_.checkBottom about each element.
    window->how_ = std::move(how);
    window->Set(reward.get(), mailSentTarget);
    return window;
}

void StoreResultWindow::Set(const RewardInfo* reward, uint64_t mailSentTarget) {
    mainDataList_.clear();
    bottomDataList_.clear();
    // Without a reward both lists stay empty. The intro still plays, and the window is done
    // shortly after it, since no card is left to wait for.
    for (const Elem& each : reward ? Elem::of(*reward) : std::vector<Elem>()) {
        (how_.checkBottom && how_.checkBottom(each) ? bottomDataList_ : mainDataList_).push_back(each);
    }
    // At most one of the two is shown: none for target 0, the first for the player's own id, the
    // second for another id.
    setActive(mailSentToMe, mailSentTarget != 0 && mailSentTarget == Session::teamId());
    setActive(mailSendToOthers, mailSentTarget != 0 && mailSentTarget != Session::teamId());
    setActive(bottomPanelObj, false);
    setActive(rebuyPanel, false);
    setActive(recombinePanel, false);
    setActive(grid, false);
    isDone_ = false;
    storeResultList_.clear();
    fullScreenBlockButton->ClearBlock();
    animationStoreResultItem->Init();
    InfoBar::SetActive(false); // until another window wants it
    if (SoundPlayer::Instance) SoundPlayer::Instance->volumeControlWithTimeline(director);
    director->object()->setActive(true);
    director->setTime(0);
    director->play();
    Tween::shake(director->object(), 12, static_cast<float>(director->duration()));
}

void StoreResultWindow::SetRebuy(const StoreData& storeData) {
    // The panel is also its own condition, so nothing is set where it is absent.
    if (setActive(rebuyPanel, rebuyPanel)) rebuyPanel->Set(storeData);
}
void StoreResultWindow::SetRecombine(ProviderSlot<StoreRecombineWidget::IRecombineWidget> widget) {
    if (setActive(recombinePanel, recombinePanel)) recombinePanel->Set(std::move(widget));
}

// --- The cards ---

// The fewer things there are, the larger they are. Points do not count.
float StoreResultWindow::cardSize() const {
    const auto isThing = [](const Elem& each) { return each.point == nullptr; };
    const auto things =
        std::ranges::count_if(mainDataList_, isThing) + std::ranges::count_if(bottomDataList_, isThing);
    // One thing gives cells of 204 x 264, two to twelve give 136 x 176, and from thirteen on they
    // shrink to 0.72 of that. The things in the bottom list count too, although only the cards
    // take this size.
    return things < 2 ? 1.5f : things <= 12 ? 1 : 0.72f;
}

// Centres the cards as long as they do not fill the view.
void StoreResultWindow::center() {
    const auto cards = static_cast<int32_t>(mainDataList_.size());
    const Vector2 step = grid->cellSize + grid->spacing;
    room_ = grid->Scroll()->view().size();
    // With a view of 920 x 600, a step of 150 x 190 and 8 cards, 900 / 150 gives 6 columns, 13 / 6
    // gives 2 rows, and the padding on top is (600 - 380) / 2 = 110. Without cards the upper limit
    // is still 1, which keeps the clamp valid and the division below away from zero.
    const int32_t columns = std::clamp(static_cast<int32_t>((room_.x - 20) / step.x), 1, std::max(cards, 1));
    const int32_t rows = (cards + columns - 1) / columns;
    grid->fixedColumns = columns;
    grid->padding.top = std::max(14, static_cast<int32_t>(room_.y - static_cast<float>(rows) * step.y) / 2);
}
void StoreResultWindow::onFrame() {
    ModalWindow::onFrame();
    // center keeps the size it worked with in room_, so the cards are laid out anew only when the
    // view has changed.
    if (!grid->object()->activeSelf() || grid->Scroll()->view().size() == room_) return;
    center(); // the player has turned his phone
    grid->Refresh(true);
}

void StoreResultWindow::showCards() {
    const float size = cardSize();
    grid->Init(); // it finds its view
    // Must be set before center, which derives columns and rows from it.
    grid->cellSize = Vector2(136, 176) * size;
    center();
    grid->SetData<StoreResultItem>(mainDataList_, [this, size](const Elem& elem, StoreResultItem& card) {
        card.root->setLocalScale({size, size, 1});
        card.Set(elem, how_.highGradeEffect, [this](StoreResultItem& tapped) { OpenCard(tapped); });
        if (isDone_) card.OnMoveComplete(); // it was out of sight
    });
    bottomGrid->SetData<ItemIconWidget>(bottomDataList_, StoreResultItem::show);
    setActive(bottomGrid->Scroll(), !bottomDataList_.empty());
}

void StoreResultWindow::SetStoreResultList() {
    storeResultList_.clear();
    // Takes only cells that are switched on and hold a card. Their order here is the order in
    // which they turn over and in which taps open them.
    for (SceneObject* const cell : grid->Objs()) {
        auto* const card = cell->activeSelf() ? cell->get<StoreResultItem>() : nullptr;
        if (!card) continue;
        card->TurnDown();
        storeResultList_.emplace_back(card);
    }
}

// A card that is gone counts as open, else the window would wait for it forever.
static bool isOpen(const Ref<StoreResultItem>& card) {
    return !card || card->IsOpen();
}

// The timeline's event calls this as well as a tap. Between the intro and isDone_ it does nothing;
// the full-screen button has its own action for that time.
void StoreResultWindow::onClick() {
    if (director->object()->activeSelf()) {
        endIntro();
    } else if (isDone_) {
        Close();
    }
}

void StoreResultWindow::endIntro() {
    director->stop();
    director->object()->setActive(false);
    grid->object()->setActive(true);
    showCards();
    fullScreenBlockButton->SetBlock({});
    // After showCards, which fills the cells, and before openCards, which copies the list.
    SetStoreResultList();
    start(openCards());
}

Routine StoreResultWindow::openCards() {
    // A copy, because the member may be cleared or filled anew while this routine waits between
    // two cards.
    const auto cards = storeResultList_;
    for (const Ref<StoreResultItem>& each : cards) {
        if (each) each->OpenCard();
        co_await seconds(0.12f);
    }
    co_await seconds(0.25f);
    OnCompleteFlipAnimation();
}

void StoreResultWindow::OnCompleteFlipAnimation() {
    // Comes after the first round and again after each return of the large card. An empty list
    // counts as done.
    isDone_ = std::ranges::all_of(storeResultList_, isOpen);
    if (!isDone_) return fullScreenBlockButton->SetBlock([this] { NextHighGradeCardOpen(); });
    fullScreenBlockButton->ClearBlock();
    bottomPanelObj->setActive(true);
}

void StoreResultWindow::NextHighGradeCardOpen() {
    const auto next = std::ranges::find_if_not(storeResultList_, isOpen);
    // The card found is never null, since isOpen is true for null.
    if (next != storeResultList_.end()) (*next)->OnClickItemCard();
}

// --- A good one ---

void StoreResultWindow::OpenCard(StoreResultItem& card) {
    StoreResultMoveAnimation* const large = animationStoreResultItem;
    const Vector3 place = card.anim->object()->position();
    card.anim->object()->setActive(false);
    // When this card is all there is, a tap after its turn closes the window instead of sending
    // the card back.
    const bool isAll = mainDataList_.size() == 1 && bottomDataList_.empty();
    fullScreenBlockButton->SetBlock(
        [=, this] { isAll ? large->OnClickExit([this] { Close(); }) : large->OnClick(); });
    // Runs once the card has turned over, so that the others do not hear of it before the player
    // sees it. Elements with id 0 are not announced.
    const auto tellAll = [this, elem = card.Elem()] {
        const SystemMsgConfig& usual = Data::LoadedTable<GameParameters>().systemMsgConfigs.defaultConfig;
        if (elem.Id() == 0 || !elem.NeedSystemMsg(how_.config ? *how_.config : usual)) return;
        NetMsg::GachaSystemMsgNotify news;
        news.itemUid = elem.Id();
        NetMsgExtension::Request(news);
    };
    // The small card may be gone by now, but the check must still run, else the next closed card
    // would never get its turn.
    const auto isBack = [this, card = Ref(&card)] {
        if (card) card->OnMoveComplete();
        OnCompleteFlipAnimation();
    };
    large->MoveAndOpen(card.Elem(), place, false, how_.highGradeEffect, tellAll, isBack);
}

void StoreResultWindow::onDisable() {
    ModalWindow::onDisable();
    if (SoundPlayer::Instance) SoundPlayer::Instance->endControlWithTimeline();
    director->stop();
    // The cards are reset before the list is cleared, as it is what leads to them here.
    for (const Ref<StoreResultItem>& each : storeResultList_) {
        if (each) each->anim->ResetAnimation();
    }
    animationStoreResultItem->Clear();
    storeResultList_.clear();
    fullScreenBlockButton->ClearBlock();
}

} // namespace game
