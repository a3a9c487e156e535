/*
 * Plays the card game with the server. PreparePlay asks how many cards to deal, PickCard sends the
 * position that was tapped, reveal lays the cards as the reply orders them, showAll turns them
 * over, and ShowResult offers the buttons for what comes next. selectedTargetCard_ links the
 * draws: null means a first draw, and afterwards it is the card that has to be found again to
 * multiply the reward. AcceptItem claims that card's reward.
 */
#include "client/events/cards/RandomPickPlayWidget.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/events/games/EventGames.h"
#include "client/inventory/rewards/SimpleRewardWindow.h"
#include "client/ui/windows/Window.h"
#include "engine/animation/Tween.h"
#include "messages/eventgames/RandomPick.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(RandomPickPlayWidget, WidgetBase, randomCardTemplate, losingCard, goToStartBtn, acceptBtn,
         tryDoubleBtn, remainCount_TMP, tryDoubleBtn_TMP, acceptBtn_TMP, selectCardDesc_TMP, MaxTryCount_TMP,
         flipDuration, flipDelayTime)

using EngineHelper::setActive;
using namespace NetMsg;

void RandomPickPlayWidget::onCreate() {
    onClick(goToStartBtn, [this] { OpenStart(); });
    onClick(acceptBtn, [this] { AcceptItem(); });
    onClick(tryDoubleBtn, [this] { RestartWithDouble(); });
    setActive(randomCardTemplate, false);
    setActive(losingCard, false);
}

// Makes the cards anew, since each event has other items on them.
void RandomPickPlayWidget::SetData(std::shared_ptr<EventGameHandlerRandomPick> game) {
    // Empties the board first, since its cards are the very ones destroyed below.
    Clear();
    for (auto* const cards : {&preMadeCards_, &preMadeLosingCards_}) {
        for (const auto& card : std::exchange(*cards, {})) card->object()->destroy();
    }
    game_ = std::move(game);
    if (game_) game_->TryGetItemIds(itemIds_);
}

void RandomPickPlayWidget::Show(bool show) {
    // Runs on hiding as well as on showing, so neither a picked card nor a reward outlasts the
    // view.
    Clear();
    WidgetBase::Show(show);
    if (show && game_) PreparePlay();
}

void RandomPickPlayWidget::Clear() {
    rewardInfo_ = nullptr;
    selectedTargetCard_ = nullptr;
    doubleChanceCount_ = 0;
    clearBoard();
}

void RandomPickPlayWidget::DoInvalidate() {
    if (!game_) return;
    const auto write = [](const char* key, std::initializer_list<FormatArg> args) {
        return textOf("randompick", key, args);
    };
    const int32_t most = game_->GetMaxDoubleChances(), times = game_->Multiplier();
    std::string chances;
    if (most > 0) {
        // The accept button is hidden while a draw is under way, so the text for the last chance
        // appears only with the result. With 3 chances, a multiplier of 2 and one double used, the
        // other text gets 2, 1 and 3.
        const bool isLast = acceptBtn->object()->activeSelf() && doubleChanceCount_ >= most;
        chances = isLast ? write("reachedmaxdoublechance", {times})
                         : write("remaindoublechance", {times, doubleChanceCount_, most});
    }
    remainCount_TMP->setText(chances);
    tryDoubleBtn_TMP->setText(write("trydouble", {times}));
    MaxTryCount_TMP->setText(write("maxtrycount", {game_->GetMaxPlayCount()}));
}

void RandomPickPlayWidget::offer(const std::vector<Button*>& ways) {
    // An empty list hides all three buttons. The accept text depends on whether doubling is
    // offered beside it, so it is settled here too.
    const auto isOffered = [&](Button* way) { return std::ranges::count(ways, way) > 0; };
    for (Button* const each : {acceptBtn.get(), tryDoubleBtn.get(), goToStartBtn.get()})
        setActive(each, isOffered(each));
    acceptBtn_TMP->setText(textOf("randompick", isOffered(tryDoubleBtn) ? "accept" : "acceptandhome"));
}

// --- The cards come ---

void RandomPickPlayWidget::clearBoard() {
    for (const auto& card : std::exchange(randomCards_, {})) {
        card->InitCard();
        setActive(card, false);
    }
}

// Serves the first deal and each double alike. It leaves selectedTargetCard_ alone, and that is
// what marks the coming draw as a double.
void RandomPickPlayWidget::PreparePlay() {
    clearBoard();
    offer({});
    setActive(selectCardDesc_TMP, false);
    RandomPickPrepare request;
    request.eventId = game_->GetEventId();
    const auto prepared = [this](const RandomPickPrepare::Result& reply) {
        // The server's count replaces the local one, and amount() works from it when the cards are
        // turned over.
        doubleChanceCount_ = reply.doubleChanceCount;
        deal(reply.requiredCardCount);
    };
    EventGames::ask(this, request, prepared, [this] { offer({goToStartBtn}); });
}

RandomCard* RandomPickPlayWidget::makeCard(RandomCard& from, int32_t idx) {
    auto* const card = Templates::copy(*from.object(), from.object()->parent())->get<RandomCard>();
    card->idx = idx;
    card->OnPicked = [self = Ref(this)](const RandomCard& picked) {
        if (self) self->PickCard(picked);
    };
    return card;
}

// Makes so many cards ahead, at most one for each item.
void RandomPickPlayWidget::makeCards(std::size_t count) {
    // Goes on from where an earlier call stopped. Both lists grow together, so index i in either
    // one belongs to itemIds_[i].
    for (std::size_t i = preMadeCards_.size(); i < std::min(count, itemIds_.size()); ++i) {
        RandomCard* const card = makeCard(*randomCardTemplate, static_cast<int32_t>(i));
        card->SetData(itemIds_[i], 1);
        preMadeCards_.emplace_back(card);
        preMadeLosingCards_.emplace_back(makeCard(*losingCard, static_cast<int32_t>(i)));
    }
}

void RandomPickPlayWidget::place(std::vector<Ref<RandomCard>> cards) {
    // The same premade cards may lie on the old board and the new one. Clearing afterwards would
    // hide those just laid out.
    clearBoard();
    randomCards_ = std::move(cards);
    for (const auto& card : randomCards_) {
        card->InitCard();
        // Moving each card to the end in turn leaves them in the list's order among their
        // siblings.
        card->object()->toLast();
        setActive(card, true);
    }
}

void RandomPickPlayWidget::deal(int32_t count) {
    const auto wanted = static_cast<std::size_t>(std::max(count, 0));
    makeCards(itemIds_.size());
    // A negative count deals nothing, and one above the number of cards is cut: 9 wanted of 6
    // deals 6.
    const auto dealt = static_cast<std::ptrdiff_t>(std::min(wanted, preMadeCards_.size()));
    place({preMadeCards_.begin(), preMadeCards_.begin() + dealt});
    float delay = 0;
    for (const auto& card : randomCards_) {
        card->image->setLocalScale({0, 0, 1});
        Tween::scale(card->image, Vector3::one, 0.25f, {.delay = delay});
        delay += 0.08f;
        // Has to follow place(), which turns touch off. It takes effect at once, although the
        // third card starts growing only after 0.16 seconds.
        card->EnableTouch(true);
    }
    setActive(selectCardDesc_TMP, true);
    Invalidate();
}

// --- The player draws ---

void RandomPickPlayWidget::PickCard(const RandomCard& card) {
    const auto found = std::ranges::find(randomCards_, &card);
    if (found == randomCards_.end()) return;
    setActive(selectCardDesc_TMP, false);
    // Locks the whole board before asking, so a second tap cannot send another draw.
    for (const auto& each : randomCards_) each->EnableTouch(false);
    RandomPickPlay request;
    request.eventId = game_->GetEventId();
    // This is the position on the board, not the card's idx.
    request.selectedIdx = static_cast<int32_t>(found - randomCards_.begin());
    const auto drawn = [this, at = static_cast<std::size_t>(request.selectedIdx)](
                           const RandomPickPlay::Result& reply) { reveal(at, *reply.shuffledIndice); };
    EventGames::ask(this, request, drawn, [this] { offer({goToStartBtn}); });
}

// The reply decides what lies where. With {2, 0, 1} and position 0 picked, the player has drawn
// item 2, whichever card he touched.
void RandomPickPlayWidget::reveal(std::size_t picked, const std::vector<int32_t>& shuffledIndice) {
    std::vector<Ref<RandomCard>> cards;
    for (const int32_t item : shuffledIndice) {
        if (item < 0 || std::cmp_greater_equal(item, preMadeCards_.size())) continue;
        const auto at = static_cast<std::size_t>(item);
        // On a double only the target keeps its item. With target 2 and {2, 0, 1}, the board
        // becomes card 2 and the losing cards 0 and 1.
        const bool isThere = !selectedTargetCard_ || selectedTargetCard_ == preMadeCards_[at];
        cards.push_back(isThere ? preMadeCards_[at] : preMadeLosingCards_[at]);
    }
    place(std::move(cards));
    // An empty board has no card to turn over, so the start is the one way left.
    if (picked < randomCards_.size()) {
        start(showAll(randomCards_[picked]));
    } else {
        offer({goToStartBtn});
    }
}

// Turns over the card that the player has picked, then the others to show what he could have had.
Routine RandomPickPlayWidget::showAll(Ref<RandomCard> picked) {
    // Holds for the whole routine, since the target is not set until ShowResult at its end.
    const bool isFirst = !selectedTargetCard_;
    for (const auto& card : randomCards_) {
        // Losing cards were never given a reward id, so they are passed over. The amounts are
        // written while the cards still lie face down.
        if (isFirst || card == selectedTargetCard_) card->SetItemAmount(amount());
    }
    SoundPlayer::PlaySfx("randompick_cardflip");
    picked->resize(1.2f);
    picked->Flip(flipDuration, 0);
    co_await seconds(flipDuration);
    if (isFirst) {
        picked->TurnOnGetEffect(true);
    } else if (picked == selectedTargetCard_) {
        picked->TurnOnSuccessEffect();
    } else {
        picked->TurnOnFailEffect();
    }
    co_await seconds(flipDelayTime);
    SoundPlayer::PlaySfx("randompick_multiplecardflip");
    for (const auto& card : randomCards_) {
        if (card == picked) continue;
        card->resize(0.8f);
        card->Flip(flipDuration, 0);
        // After a miss the target is turned over without the fail effect, which shows where it
        // lay. On a first draw none of the others gets an effect.
        if (!isFirst && card != selectedTargetCard_) card->TurnOnFailEffect();
    }
    co_await seconds(flipDuration);
    ShowResult(*picked);
}

void RandomPickPlayWidget::ShowResult(RandomCard& picked) {
    // Another card than the target loses everything, and dropping the target leaves AcceptItem
    // nothing to claim. On a first draw there is no target yet, so the picked card becomes it.
    if (selectedTargetCard_ && selectedTargetCard_ != &picked) {
        selectedTargetCard_ = nullptr;
        doubleChanceCount_ = 0;
        offer({goToStartBtn});
    } else {
        selectedTargetCard_ = &picked;
        // With one chance, a count of 0 offers both buttons and a count of 1 only accepting.
        const bool mayRisk = doubleChanceCount_ < game_->GetMaxDoubleChances();
        mayRisk ? offer({acceptBtn, tryDoubleBtn}) : offer({acceptBtn});
    }
    Invalidate();
}

int32_t RandomPickPlayWidget::amount() const {
    // The multiplier is applied once for each double: 2 with three doubles gives 8. One below 1
    // counts as 1, so the amount never drops to 0.
    int32_t amount = 1;
    for (int32_t i = 0; i < doubleChanceCount_; ++i) amount *= std::max(game_->Multiplier(), 1);
    return amount;
}

// --- What he does with it ---

void RandomPickPlayWidget::RestartWithDouble() {
    // Nothing changes until the answer is Yes. The target stays set throughout, so the next deal
    // is played as a double.
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        if (self && answer == MessageWindowResultType::Yes) self->PreparePlay();
    };
    std::vector<int32_t> items;
    game_->TryGetItemIds(items);
    MessageWindow::ShowYesNo("randompick_popup_recheck", answered,
                             {game_->Multiplier(), game_->cardsAtRisk(items.size())});
}

void RandomPickPlayWidget::AcceptItem() {
    // A reward already granted is shown again without a second request.
    if (rewardInfo_) return showReward();
    if (!selectedTargetCard_) return;
    RandomPickReward request;
    request.eventId = game_->GetEventId();
    // Unlike in PickCard, this is the item's index among those of the event, which stays the same
    // wherever the card lies.
    request.selectedIdx = selectedTargetCard_->idx;
    const auto taken = [this](const RandomPickReward::Result& reply) {
        if (!reply.result) return;
        rewardInfo_ = std::make_shared<RewardInfo>();
        rewardInfo_->materials.edit().push_back(
            std::make_shared<MaterialSchema>(mine().Id(), reply.rewardId, reply.rewardAmount));
        showReward();
    };
    EventGames::ask(this, request, taken, [this] { // he may have it. The server tells at the start
        if (selectedTargetCard_) OpenStart();
    });
}

// Only shows the reward. The item itself comes with a message of the server.
void RandomPickPlayWidget::showReward() {
    const auto seen = [self = Ref(this)] {
        if (self) self->OpenStart();
    };
    auto* const window = WindowManager::get<SimpleRewardWindow>(true);
    if (window) window->Show(rewardInfo_, "randompick", "rewardtitle", seen, true, {game_->Multiplier()});
}

void RandomPickPlayWidget::OpenStart() {
    Clear();
    openStartWidget();
}

} // namespace game
