#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/events/cards/EventGameHandlerRandomPick.h"
#include "client/events/cards/RandomCard.h"
#include "client/ui/windows/Parts.h"

namespace game {

class RewardInfo;

// The fortune teller's table. The player draws a card and may risk it: then he looks for it among others, and
// has more of it, or nothing.
class RandomPickPlayWidget : public WidgetBase {
public:
    // --- From the template ---
    Ref<RandomCard> randomCardTemplate, losingCard; // side by side, where the cards lie
    Ref<Button> goToStartBtn, acceptBtn, tryDoubleBtn;
    Ref<Label> remainCount_TMP, tryDoubleBtn_TMP, acceptBtn_TMP, selectCardDesc_TMP, MaxTryCount_TMP;
    float flipDuration = 0.3f, flipDelayTime = 1; // seconds

    std::function<void()> openStartWidget;

    void SetData(std::shared_ptr<EventGameHandlerRandomPick> game);
    bool hasWon() const { return selectedTargetCard_; } // a card that he has not taken yet

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void Clear();
    void clearBoard();
    void PreparePlay();
    void makeCards(std::size_t count);
    RandomCard* makeCard(RandomCard& from, int32_t idx);
    void deal(int32_t count);
    void place(std::vector<Ref<RandomCard>> cards);

    void PickCard(const RandomCard& card);
    void reveal(std::size_t picked, const std::vector<int32_t>& shuffledIndice);
    Routine showAll(Ref<RandomCard> picked);
    void ShowResult(RandomCard& picked);
    void offer(const std::vector<Button*>& ways); // these buttons alone

    int32_t amount() const;
    void AcceptItem();
    void showReward();
    void RestartWithDouble();
    void OpenStart();

    std::shared_ptr<EventGameHandlerRandomPick> game_;
    std::vector<int32_t> itemIds_;
    std::vector<Ref<RandomCard>> preMadeCards_, preMadeLosingCards_; // by items
    std::vector<Ref<RandomCard>> randomCards_;                       // on the table, from the left
    Ref<RandomCard> selectedTargetCard_;                             // that he has won
    int32_t doubleChanceCount_ = 0;                                  // how often he has risked it
    std::shared_ptr<RewardInfo> rewardInfo_;                         // that he has taken
};

} // namespace game
