/*
 * Plays a board game event on its board, from the roll to the reward at a lap's end. At rest the
 * board is drawn from the handler's progress. A click sends a roll to the server, and the reply
 * starts MovePhase, which only catches up on screen with progress that has already moved on. While
 * moves_ or isRewardShown_ is set, a redraw leaves the board alone so that it does not run ahead
 * of the animation. A finished lap leads to RewardPhase, and taking the reward starts MovePhase
 * again for the steps that are left.
 */
#include "client/events/boardgame/ZozeZizaraEventWidget.h"

#include <algorithm>
#include <cmath>

#include "client/app/sound/SoundPlayer.h"
#include "client/events/boardgame/ZozeZizaraEventData.h"
#include "client/events/games/EventGames.h"
#include "client/news/events/EventGameManager.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "engine/animation/Tween.h"
#include "messages/eventgames/BoardGame.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(ZozeZizaraEventWidget, WidgetBase, board, meeple, btnDiceButton, diceImage, diceFaces, resultEffect,
         endTimeText, playCountText, resetTimeText, priceWidget, optional(bgImg))

using EngineHelper::setActive;
using NetMsg::EventGameZozeZizaraRewardReceived;
using NetMsg::EventGameZozeZizaraRollDice;

static const ZozeZizaraEventData& look() {
    return ZozeZizaraEventData::Instance();
}

void ZozeZizaraEventWidget::onCreate() {
    onClick(btnDiceButton, [this] { OnClickDiceButton(); });
}

void ZozeZizaraEventWidget::Show(bool show) {
    // With no price remembered, the first check after opening takes the current one as seen and
    // asks nothing.
    tokenData_ = std::nullopt;
    tokenChanged_ = false;
    WidgetBase::Show(show);
}

// Ends all animations when the widget is hidden. The player's numbers are up to date already.
void ZozeZizaraEventWidget::onDisable() {
    // With both cleared, a reply that still arrives only asks for a redraw, and the next one draws
    // the whole board from the progress.
    moves_ = isRewardShown_ = false;
    SfxHandle::StopSafe(rolling_);
    Tween::stopAll(meeple);
}

// --- The board at rest ---

void ZozeZizaraEventWidget::DoInvalidate() {
    // During a move the progress already stands at the end of the roll, and drawing from it would
    // put the piece there at once. Only the button is brought up to date then.
    if (!moves_ && !isRewardShown_) SetZozeZizaraEvent();
    if (!handler_) return;
    const bool mayRoll = handler_->progress().IsNotOverMaxCount();
    GUIHelper::SetInteractable(btnDiceButton, need(!moves_, "zozezizara.is_move_progress"),
                               need(mayRoll, "zozezizara.over_max_play_count"),
                               need(IsSufficientToken(), "zozezizara.insufficient_token"));
}

// What is wrong with the event, as the player reads it; empty when all is well. The log has the details for
// the operators.
std::string ZozeZizaraEventWidget::findFault() const {
    const BoardGameProgress game = handler_->progress();
    if (!game.GetCurrentTokenData()) {
        Logger::Error("ZozeZizaraEvent: UseToken is null! Please Check ZozeZizaraTable.");
        return "UseToken is null!";
    }
    if (board->boardSpaceList.empty()) {
        Logger::Error("EventData or ZozeZizaraEventData is null!");
        std::string known;
        for (const int32_t value : look().GetAvailableCheckValue())
            known += (known.empty() ? "" : ", ") + toText(value);
        return "EventData or ZozeZizaraEventData is null! please check event value.\r\n"
               "[Available Event Value]\r\n" +
               known;
    }
    const auto spaces = static_cast<int32_t>(board->boardSpaceList.size());
    // The table and the board must agree, because the board is filled by indexing boardSpaceList
    // up to the table's count. With 20 spaces in the table and 18 on the board that would read
    // past the end.
    if (spaces == game.GetCurrentSpaceCount()) return {};
    Logger::Error(
        format("The spaceCount input in BoardData within ZozeZizaraTable is different from the Count "
               "of positions in ZozeZizaraEventData!\r\ncheckValue: {0}, ZozeZizaraTable/BoardData "
               "Space Count: {1}, ZozeZizaraData's positions count: {2}",
               handler_->GetInfo().checkValue, game.GetCurrentSpaceCount(), spaces));
    return "There's a problem with the event value's registered board space data.";
}

void ZozeZizaraEventWidget::SetZozeZizaraEvent() {
    const auto* const games = EventGameManager::Instance.get();
    handler_ = games ? games->FindEventGame<EventGameHandlerZozeZizara>(selectedEventId) : nullptr;
    // An event that is missing or over is passed on without a text, a wrong setup with the text
    // that describes it.
    if (!handler_ || !handler_->IsActive()) return onFault({});
    const std::string fault = findFault();
    if (!fault.empty()) return onFault(fault);

    // Has to come before SetBoardText, which uses tokenData_ unchecked; findFault has made sure
    // that there is a token.
    checkToken();
    SetBgImg();
    const BoardGameProgress game = handler_->progress();
    for (int32_t i = 0; i < game.GetCurrentSpaceCount(); ++i) {
        ZozeZizaraSpace& space = *board->boardSpaceList[static_cast<std::size_t>(i)];
        space.SetFlag(false);
        space.SetIcon(game.GetIndexRewardInfo(i));
    }
    SetFlags(true);
    SetBoardText();
    ResetDiceImage();
    meeple->setLocalPosition(placeOf(game.GetCurrentPosition()));
    SetMeepleRotation(game.GetCurrentPosition());
    // A reward that was not taken yet comes up again when the board is drawn, for instance after
    // the window was closed and opened. RewardPhase sets isRewardShown_, so further redraws do not
    // start it twice.
    game.GetIsRewardPhase() ? RewardPhase() : onReward(nullptr);
}

// Marks the spaces that the player has visited on this lap. The board may have had more spaces then.
void ZozeZizaraEventWidget::SetFlags(bool on) const {
    const BoardGameProgress game = handler_->progress();
    for (const int32_t space : game.GetVisitedPositionIndexList()) {
        if (space >= 0 && space < game.GetCurrentSpaceCount())
            board->boardSpaceList[static_cast<std::size_t>(space)]->SetFlag(on);
    }
}

void ZozeZizaraEventWidget::SetBgImg() {
    const std::string url = handler_->GetInfo().GetBgUrl();
    if (!bgImg || url.empty() || !TextureUpDownLoader::Instance) return;
    const auto useDefault = [this] { GUIHelper::setSprite(bgImg, look().defaultEventBgImg); };
    // This runs at each full redraw, so an address that failed once goes straight to the default
    // picture and is not loaded again by this widget.
    if (std::ranges::count(_wrongUrlList, url)) return useDefault();
    TextureUpDownLoader::Instance->LoadEventData(bgImg, selectedEventId, url,
                                                 [self = Ref(this), url, useDefault](bool isShown) {
                                                     // The widget may be gone when the load ends.
                                                     // useDefault holds a bare pointer to it, so self has
                                                     // to be checked first.
                                                     if (!self || isShown) return;
                                                     self->_wrongUrlList.push_back(url);
                                                     useDefault();
                                                 });
}

// Another price than the player has seen needs his consent.
void ZozeZizaraEventWidget::checkToken() {
    const auto* const token = handler_->progress().GetCurrentTokenData();
    const auto now = token ? std::optional(*token) : std::nullopt;
    // Once set, the mark stays until the player agrees or the widget is shown anew, even if later
    // checks find no further change.
    if (tokenData_ && tokenData_ != now) tokenChanged_ = true;
    tokenData_ = now;
}

bool ZozeZizaraEventWidget::IsSufficientToken() const {
    return tokenData_ && BoardGameProgress::isPayable(*tokenData_, mine());
}

void ZozeZizaraEventWidget::SetBoardText() const {
    const auto write = [](std::string_view key, std::initializer_list<FormatArg> args = {}) {
        return textOf("ZozeZizaraEventWindow", std::string(key), args);
    };
    endTimeText->setText("~" + TimeUtil::FromUSecToLocal(handler_->GetEndTime()).text("yyyy-MM-dd HH:mm"));
    const uint32_t left = TimeUtil::getNextGameDayUsec() - TimeUtil::GetCurrentUSec();
    // The divisions take left as seconds: 5400 gives 01:30. Minutes are cut off, not rounded, so
    // the last minute reads 00:00.
    resetTimeText->setText(write("remainresettime", {format("{0:d2}:{1:d2}", left / 3600, left / 60 % 60)}));
    const BoardGameProgress game = handler_->progress();
    const int32_t most = game.GetCurrentMaxDayPlayCount();
    // The play count is measured from the previous maximum. With a count of 10, a previous maximum
    // of 8 and 5 rolls for the day, 2 are used and the text shows 3 of 5.
    const int32_t rolled = game.GetCurrentPlayCount() - game.GetPreviousMaxDayPlayCount();
    playCountText->setText(most == 0 ? write("maxplaycount")
                                     : write("remainplaycountformat", {most - rolled, most}));
    const RewardType points = ZozeZizaraTable::GetRewardType(tokenData_->itemType);
    // A price is either a kind of points or an item; None means that the item type itself has to
    // be shown.
    if (points != RewardType::None) {
        priceWidget->Set(points, tokenData_->count);
    } else {
        priceWidget->Set(tokenData_->itemType, tokenData_->count, false);
    }
}

void ZozeZizaraEventWidget::ResetDiceImage() {
    diceImage->setLocalScale(Vector3::one);
    diceImage->setLocalRotation({});
    setActive(resultEffect, false);
}

// --- A roll ---

void ZozeZizaraEventWidget::SetMoveProcess(bool moves) {
    moves_ = moves;
    // Redraws at once, so that the dice button is locked or freed together with moves_. When the
    // move is over this also draws the full board from the progress.
    InvalidateNow();
}

void ZozeZizaraEventWidget::OnClickDiceButton() {
    checkToken(); // each day begins with its own
    if (!tokenChanged_) return RollDice();
    const RewardType points = ZozeZizaraTable::GetRewardType(tokenData_->itemType);
    const std::string price =
        points != RewardType::None
            ? StoreDescTool::BuildPointText(points, tokenData_->count)
            : ItemDescTool::BuildItemNameWithCount(tokenData_->itemType, tokenData_->count);
    const auto answered = [self = Ref(this), asked = tokenData_](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        self->checkToken();
        // The price may have changed again while the question was open. The player is then asked
        // about the new one, as tokenChanged_ is still set.
        if (self->tokenData_ != asked) return self->OnClickDiceButton();
        self->tokenChanged_ = false;
        self->RollDice();
    };
    MessageWindow::ShowYesNo("zozezizara_confirm_token_changed", answered, {price});
}

void ZozeZizaraEventWidget::RollDice() {
    SetMoveProcess(true);
    EventGameZozeZizaraRollDice request;
    request.eventId = selectedEventId;
    // Noted before the request, because by the time of the reply the progress has moved on and the
    // animation would start at its own end.
    const int32_t from = handler_->progress().GetCurrentPosition();
    const auto rolled = [this, from](const EventGameZozeZizaraRollDice::Result& reply) {
        if (!moves_) return Invalidate(); // the player has not waited for it
        // Price and remaining rolls are refreshed by hand, since the full redraw is held back
        // while moves_ is set.
        checkToken();
        SetBoardText();
        start(MovePhase(from, reply.diceNum, true));
    };
    EventGames::ask(this, request, rolled, [this] { SetMoveProcess(false); });
}

Routine ZozeZizaraEventWidget::MovePhase(int32_t from, int32_t moveCount, bool showDice) {
    // A reward reply with no steps left ends here as well; the redraw then shows the new lap.
    if (moveCount <= 0) {
        SetMoveProcess(false);
        co_return;
    }
    if (showDice) co_await PlayDiceAnimation(moveCount);
    co_await seconds(look().moveDelay);
    const auto spaces = static_cast<int32_t>(board->boardSpaceList.size());
    // A lap ends at space 0, one step after the last space. With 20 spaces and the piece on 17, a
    // 3 ends exactly on 0 and counts as resting there. A 4 stops on 0 too, but with a step left
    // for the next lap, so no flag is planted. The sum is made in 64 bits so that it cannot
    // overflow.
    const bool restsThere = int64_t{from} + moveCount <= spaces;
    int32_t at = from;
    for (int32_t i = 0; i < moveCount; ++i) {
        const int32_t next = (at + 1) % spaces;
        co_await MoveCharacterOneByOne(at, next);
        at = next;
        if (at == 0) break; // the lap ends there
    }
    ZozeZizaraSpace& space = *board->boardSpaceList[static_cast<std::size_t>(at)];
    if (restsThere && handler_->progress().GetIndexRewardInfo(at)) {
        space.SetFlag(true);
        SoundPlayer::PlaySfx("zozezizara_flag_point");
        co_await space.PlayFlagAnimation();
    }
    // moves_ stays set through the reward, so the dice remain locked until it has been taken and
    // the remaining steps are walked.
    if (handler_->progress().GetIsRewardPhase()) {
        RewardPhase();
    } else {
        SetMoveProcess(false);
    }
}

// --- The dice ---

// Keeps the old face for a number that has no picture.
void ZozeZizaraEventWidget::showFace(int32_t diceNum) {
    if (diceNum < 1 || std::cmp_greater(diceNum, diceFaces.size())) return;
    // Faces are numbered from 1, so a 3 turns on diceFaces[2] and turns off the others.
    for (std::size_t i = 0; i < diceFaces.size(); ++i)
        diceFaces[i]->setActive(std::cmp_equal(i + 1, diceNum));
}

Routine ZozeZizaraEventWidget::PlayDiceAnimation(int32_t diceNum) {
    constexpr float period = 0.07f;
    ResetDiceImage();
    rolling_ = SoundPlayer::PlaySfx("zozezizara_rolldice_loop", true);
    // The time grows by one period per face: 1.5 seconds at 0.07 give 22 faces.
    for (float time = 0; time < look().rollDiceTime; time += period) {
        showFace(MersenneTwister::Range(1, static_cast<int32_t>(diceFaces.size()) + 1));
        const float way = time * look().rollDiceSpeed;
        // The dice swings by up to 25 degrees to either side while its size goes between 0.85 and
        // 1.15.
        diceImage->setLocalRotation(Quaternion::Euler({0, 0, 25 * std::sin(way * 18)}));
        diceImage->setLocalScale(Vector3::one * (1 + 0.15f * std::sin(way * 11)));
        co_await seconds(period);
    }
    SfxHandle::StopSafe(rolling_);
    SoundPlayer::PlaySfx("zozezizara_dice_open");
    ResetDiceImage();
    showFace(diceNum);
    setActive(resultEffect, true);
    diceImage->setLocalScale(Vector3::one * 1.3f);
    // Not awaited: the 0.3 seconds of this animation pass within the second of waiting that
    // follows.
    Tween::scale(diceImage, Vector3::one, 0.3f, {.ease = Ease::OutBounce});
    co_await seconds(1);
}

// --- The piece ---

Vector3 ZozeZizaraEventWidget::placeOf(int32_t space) const {
    return board->boardSpaceList.at(static_cast<std::size_t>(space))->object()->localPosition();
}

Routine ZozeZizaraEventWidget::MoveCharacterOneByOne(int32_t from, int32_t to) {
    const Vector3 start = placeOf(from), way = placeOf(to) - start;
    const float up = look().moveUpTime, down = look().moveDownTime;
    const bool isLevel = std::abs(way.y) < 0.01f, isUpright = std::abs(way.x) < 0.01f;
    // A level step hops upwards, an upright one swings sideways, and a slanted one goes straight.
    // At the default rates a level step of 100 rises by 50 halfway, and an upright one of 100
    // swings to -50 in x.
    const Vector3 side{isUpright ? std::abs(way.y) * look().jumpXRate : 0,
                       isLevel ? std::abs(way.x) * look().jumpYRate : 0, 0};
    const float time = isLevel || isUpright ? up + down : up;
    const auto place = [=, piece = meeple](float now) {
        // Rises from 0 to 1 during moveUpTime and falls back to 0 during moveDownTime, so the
        // piece ends exactly on its space.
        const float hop =
            now < up ? eased(Ease::OutSine, now / up) : 1 - eased(Ease::InSine, (now - up) / down);
        piece->setLocalPosition(start + way * (time > 0 ? now / time : 1) + side * hop);
    };
    SoundPlayer::PlaySfx("zozezizara_slime_move");
    co_await *Tween::number(meeple, 0, time, time, place, {.ease = Ease::Linear});
    // Evens out the kinds of steps: a slanted one moves for a shorter time and waits for the rest.
    // At the defaults each takes 1.2 seconds, and only a turn of the piece adds half a second.
    co_await seconds(up + down - time + look().moveDelay);
    if (SetMeepleRotation(to)) co_await seconds(0.5);
}

// Towards the next space that does not lie above or below it.
bool ZozeZizaraEventWidget::IsRightForward(int32_t space) const {
    constexpr float Tolerance = 0.1f;
    const float x = placeOf(space).x;
    // Spaces in the same column are skipped: from x 5, with 5 and then 2 ahead, the piece looks
    // left. The search does not go round to space 0, so the last space gives right.
    for (int32_t i = space + 1; std::cmp_less(i, board->boardSpaceList.size()); ++i) {
        const float next = placeOf(i).x;
        if (std::abs(next - x) >= Tolerance) return next > x;
    }
    return true;
}

bool ZozeZizaraEventWidget::SetMeepleRotation(int32_t space) {
    const Quaternion wanted = Quaternion::Euler({0, IsRightForward(space) ? 0.0f : 180.0f, 0});
    // The result tells MoveCharacterOneByOne whether there was a turn to wait for.
    if (meeple->localRotation() == wanted) return false;
    meeple->setLocalRotation(wanted);
    return true;
}

// --- The end of a lap ---

void ZozeZizaraEventWidget::RewardPhase() {
    // Set before the reward is shown, so that a redraw meanwhile does not draw the board over it.
    isRewardShown_ = true;
    SetFlags(false);
    SoundPlayer::PlaySfx("zozezizara_reward");
    onReward(handler_->progress().lapReward(mine().Id()));
}

void ZozeZizaraEventWidget::OnClickRewardReceiveButton() {
    // When the reward came up on opening the window, moves_ is still false. Without setting it
    // here the reply would only redraw, and the remaining steps would not be walked.
    moves_ = true;
    EventGameZozeZizaraRewardReceived request;
    request.eventId = selectedEventId;
    const auto taken = [this](const EventGameZozeZizaraRewardReceived::Result& reply) {
        isRewardShown_ = false;
        onReward(nullptr);
        if (!moves_) return Invalidate();
        // The lap ended on space 0, so the rest starts there, and without dice because these steps
        // come from the roll before.
        start(MovePhase(0, reply.leftMoveCount, false));
    };
    // After a failure the player may close the window or try again.
    EventGames::ask(this, request, taken, [this] { moves_ = isRewardShown_ = false; });
}

} // namespace game
