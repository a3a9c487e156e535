/*
 * Plays one try of the hand game: the player picks a hand, the server answers with the other hand
 * and the outcome, and a reel of three hands runs until the answer stands in the middle. isBusy_
 * spans the whole try and locks the picks, the button and the change of game; isPlaying_ spans the
 * time from the answer until OnEndSlotMove has settled it. A win is settled there even if the
 * window is closed meanwhile, since the prize takes a request of its own. If the try's reply is
 * lost, findOut learns later what became of it.
 */
#include "client/events/hands/RSPWindow.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/events/games/EventGames.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/news/events/EventDataManager.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldTable.h"
#include "data/store/StorePriceInfo.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED_RECORD(RSPWindow::RSPSelectSlot, rectTrm, type)
AUTHORED_RECORD(RSPWindow::SlotMoveInfo, moveSpeed, moveTime)
AUTHORED(RSPWindow, WidgetWindow, several(3, playerSlots), several(3, npcSlots),
         several(3, playerSelectImages), slotMoveInfos, spacing, rspChar, rspCharName, daypointText,
         priceWidget, btnStartGame, resultWindow)

using EngineHelper::setActive;
using NetMsg::Minigame_RSP;
using NetMsg::Minigame_RSP_GetReward;

void RSPWindow::onCreate() {
    std::vector<Ref<TabMenu>> tabs;
    for (const RSPSelectSlot& slot : playerSlots) tabs.emplace_back(slot.rectTrm->object()->get<TabMenu>());
    picks_.init(tabs);
    picks_.OnTabChanged = [this](const TabMenu& tab) { OnPlayerSelect(tab); };
    // The hand cannot be changed while a try is on its way.
    picks_.OnTabCheck = [this](const TabMenu&) { return !isBusy_; };
    // The reel relies on npcSlots being listed from top to bottom: the first is the one above
    // which hands are put back, and the last marks the height below which they leave.
    firstRect_ = npcSlots.front().rectTrm;
    lastPosY_ = npcSlots.back().rectTrm->anchoredPosition.y;
    onClick(btnStartGame, [this] { OnPlay(); });
    listen(EventDataManager::changed, [this] { Invalidate(); });
}

void RSPWindow::Show(bool show) {
    if (show) {
        game_ = EventGameHandlerRSP::findFor(getParam<std::string>());
        playerPick_ = RSPSelectType::None;
        isBusy_ = false; // whatever came of the last try
        picks_.setSelected(nullptr);
        for (const auto& image : playerSelectImages) setActive(image, false);
        resultWindow->Show(false);
        SetValues();
    }
    WidgetWindow::Show(show);
    // Closing the window while the hands run settles the try at once, so that the prize of a win
    // is still asked for. It comes after the base call, so that the result does not open over a
    // closed window.
    if (!show && isPlaying_) OnEndSlotMove();
}

void RSPWindow::SetValues() {
    const StorePriceInfo* const price = game_ ? game_->GetMinigamePrice() : nullptr;
    if (price) priceWidget->Set(*price, 1);
    const auto npcId = getParam<std::string>();
    // The field's id is the part before the first dot: "town.smith" gives "town". Without a dot
    // the whole id is taken.
    const FieldData* const field = Data::FieldTable()->Get(npcId.substr(0, npcId.find('.')));
    const auto npc = field ? field->findNpc(npcId) : nullptr;
    const ChrData* const person = npc ? Data::ChrTable()->Get(npc->race) : nullptr;
    setActive(rspChar, person && GUIHelper::setSprite(rspChar, person->chricon()));
    rspCharName->setText(npc ? MonsterDescTool::BuildName(npc->race) : "");
}

// After the last day of an event its next run may have begun.
void RSPWindow::followEvent() {
    // A try in progress and an open result still belong to the old run, so the change waits until
    // both are over.
    if (isBusy_ || resultWindow->isActive() || !game_ || game_->IsActive()) return;
    game_ = EventGameHandlerRSP::findFor(getParam<std::string>());
    game_ ? SetValues() : void(Close());
}

void RSPWindow::DoInvalidate() {
    followEvent();
    const bool isOn = game_ && game_->IsActive();
    const StorePriceInfo* const price = isOn ? game_->GetMinigamePrice() : nullptr;
    // With 5 tries a day and 2 used the text reads "3 / 5"; once the event is off it reads "0 /
    // 0". The text does not go below 0 if the count exceeds the maximum.
    const int32_t most = isOn ? game_->GetMaxTryCount() : 0, left = isOn ? most - game_->GetTryCount() : 0;
    daypointText->setText(format("{0} / {1}", std::max(left, 0), most));
    const auto key = [](const char* why) { return Toast::Key("rock_paper_scissors", why); };
    const auto check = [&](bool holds, const char* otherwise) {
        return ButtonHandler::Checker(holds, key(otherwise));
    };
    const bool mayPay = price && StoreHelper::check(*price, 1) == BuyItemResultType::Ok;
    GUIHelper::SetInteractable(btnStartGame, ButtonHandler::Checker(!isBusy_, hint(key("playing"))),
                               check(playerPick_ != RSPSelectType::None, "not_selected"),
                               check(left > 0, "cant_today"), check(mayPay, "insufficientpoint"));
}

// --- The player's hand ---

void RSPWindow::OnPlayerSelect(const TabMenu& tab) {
    for (const RSPSelectSlot& slot : playerSlots) {
        if (slot.rectTrm->object() == tab.object()) playerPick_ = slot.type;
    }
    for (std::size_t i = 0; i < playerSelectImages.size(); ++i)
        setActive(playerSelectImages[i], std::cmp_equal(i + 1, static_cast<int32_t>(playerPick_)));
    Invalidate();
}

void RSPWindow::setBusy(bool busy) {
    isBusy_ = busy;
    Invalidate();
}

void RSPWindow::OnPlay() {
    // Locks the button before the request leaves, so that a second press cannot pay twice.
    setBusy(true);
    Minigame_RSP request;
    request.playerPick = playerPick_;
    request.eventId = game_->GetEventId();
    const auto answered = [this](const Minigame_RSP::Result& reply) {
        if (reply.payResult != BuyItemResultType::Ok) return setBusy(false);
        gameResult_ = reply.gameResult;
        isPlaying_ = true;
        // With the window closed there is nothing to animate, so the outcome is settled straight
        // away.
        if (!object()->active()) return OnEndSlotMove(); // he has not waited for it
        start(SlotAnim(reply.npcPick));
    };
    // The count is captured now, before the request is sent, so that findOut can compare it with
    // the count after the connection is back.
    EventGames::ask(this, request, answered, [this, tries = game_->GetTryCount()] {
        setBusy(false);
        startForLife(findOut(game_, tries));
    });
}

// After a lost connection: finds out whether the last try was won, and takes the prize that waits.
Routine RSPWindow::findOut(std::shared_ptr<EventGameHandlerRSP> game, int32_t triesBefore) {
    co_await FieldBattleSceneParam::untilBack();
    // A count that has not grown means that the server never took the try: with 2 before and 2
    // after there is nothing to look for, with 3 it was played.
    if (!game->IsActive() || game->GetTryCount() <= triesBefore) co_return; // he may try again
    Minigame_RSP_GetReward request;
    request.eventId = game->GetEventId();
    // Success of this request is itself the news that he has won; an error is taken to mean that
    // no prize waits, and the toast tells how the last try ended. The game is held by the lambdas,
    // as the window may have turned to another one.
    const auto won = [self = Ref(this), game](const Minigame_RSP_GetReward::Result&) {
        if (self && self->object()->active()) self->resultWindow->Set(game->GetInfo(), true);
    };
    NetMsgExtension::Request(
        request, NetMsgExtension::OnResult<Minigame_RSP_GetReward>(won),
        [game](const ReqError&) { Toast::ShowMsg(Toast::Key("rock_paper_scissors", game->lastTry())); });
}

// --- The other one's hand ---

Routine RSPWindow::SlotAnim(RSPSelectType npcPick) {
    SoundPlayer::PlaySfx("rsp_spinslot");
    const auto found = std::ranges::find(npcSlots, npcPick, &RSPSelectSlot::type);
    const Ref<Rect> picked = found == npcSlots.end() ? nullptr : found->rectTrm;
    for (std::size_t i = 0; i < slotMoveInfos.size(); ++i) {
        const SlotMoveInfo part = slotMoveInfos[i];
        bool isThere = false;
        for (float time = 0; time < part.moveTime || (i + 1 == slotMoveInfos.size() && picked && !isThere);
             time += FrameLoop::deltaTime()) {
            co_await nextFrame();
            // A crossing before the time is up does not count, or the reel could stop too early.
            isThere = SlotMove(part.moveSpeed, picked) && time >= part.moveTime;
        }
    }
    if (picked) rest(*picked);
    co_await seconds(0.5);
    OnEndSlotMove();
}

// Moves by at most one hand in each frame, so that none is skipped however fast it runs.
bool RSPWindow::SlotMove(float speed, const Rect* picked) {
    const float length = firstRect_->size().y + spacing;
    // The least step of 1 keeps the reel moving even in a frame of no length, so the wait for the
    // picked hand comes to an end. The step may reach at most the distance between two hands,
    // which must therefore be at least 1.
    const float way = std::clamp(FrameLoop::deltaTime() * speed, 1.0f, length);
    bool hasPassed = false;
    for (const RSPSelectSlot& slot : npcSlots) {
        float& y = slot.rectTrm->anchoredPosition.y;
        // Checked before the move: a hand at 40 with a step of 60 ends at -20 and has passed the
        // middle, while one at 70 ends at 10 and has not.
        hasPassed |= slot.rectTrm == picked && y > 0 && y <= way;
        y -= way;
    }
    // Goes from the last hand to the first, since in the starting order the lowest leaves first.
    // Each one that has dropped below the old bottom is put one length above the top hand and
    // becomes the top itself, which keeps the distances even.
    for (auto slot = npcSlots.rbegin(); slot != npcSlots.rend(); ++slot) {
        float& y = slot->rectTrm->anchoredPosition.y;
        if (y >= lastPosY_) continue;
        y = firstRect_->anchoredPosition.y + length;
        firstRect_ = slot->rectTrm;
    }
    return hasPassed;
}

// Moves the hands so that the picked one stands exactly in the middle.
void RSPWindow::rest(const Rect& picked) {
    // After a crossing this is 0 or less, so the reel moves back up: a hand at -20 raises all of
    // them by 20.
    const float way = picked.anchoredPosition.y;
    for (const RSPSelectSlot& slot : npcSlots) slot.rectTrm->anchoredPosition.y -= way;
}

// Reached when the reel has stopped, when the answer finds the window closed, or when the window
// closes during the run. Clearing isPlaying_ first keeps a later closing from settling the same
// try again.
void RSPWindow::OnEndSlotMove() {
    isPlaying_ = false;
    setBusy(false);
    if (gameResult_ == Outcome::Draw) {
        Toast::ShowMsg(hint(Toast::Key("rock_paper_scissors", "draw")));
        return;
    }
    const bool isWin = gameResult_ == Outcome::Win;
    // The result is shown only in an open window, but the request for the prize below goes out in
    // either case.
    if (object()->active()) resultWindow->Set(game_->GetInfo(), isWin);
    if (!isWin) return;
    Minigame_RSP_GetReward request;
    request.eventId = game_->GetEventId();
    NetMsgExtension::Request(request);
}

} // namespace game
