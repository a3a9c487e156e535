#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "client/app/sound/SfxHandle.h"
#include "client/events/boardgame/EventGameHandlerZozeZizara.h"
#include "client/events/boardgame/ZozeZizaraBoard.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/labels/PriceWidget.h"
#include "data/events/ZozeZizaraTable.h"

namespace game {

class RewardInfo;

// A board game: the board with the player's piece, and the dice. What the piece does is decided before it
// moves. So nothing is lost when the player does not see it through: next time it stands where it belongs.
class ZozeZizaraEventWidget : public WidgetBase {
public:
    // --- From the template ---
    Ref<ZozeZizaraBoard> board;
    Ref<SceneObject> meeple; // the piece, beside the board and with the same middle. It looks to the right
    Ref<Button> btnDiceButton;
    Ref<SceneObject> diceImage;              // the dice
    std::vector<Ref<SceneObject>> diceFaces; // from 1 on
    Ref<SceneObject> resultEffect;           // around the face that is up
    Ref<Label> endTimeText, playCountText, resetTimeText;
    Ref<PriceWidget> priceWidget; // of a roll
    Ref<Image> bgImg;             // may be absent

    // --- From the window ---
    uint64_t selectedEventId = 0;
    std::function<void(std::shared_ptr<RewardInfo>)> onReward; // a lap has ended; null: its reward was taken
    std::function<void(const std::string& error)> onFault;     // the game cannot be played; empty: it is over

    bool IsMoveProcess() const { return moves_; } // the dice, the piece or the lap's reward
    void OnClickRewardReceiveButton();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    std::string findFault() const;
    void SetZozeZizaraEvent();
    void SetFlags(bool on) const;
    void SetBgImg();
    void SetBoardText() const;
    void ResetDiceImage();
    void checkToken();
    bool IsSufficientToken() const;
    void SetMoveProcess(bool moves);

    void OnClickDiceButton();
    void RollDice();
    Routine MovePhase(int32_t from, int32_t moveCount, bool showDice);
    Routine PlayDiceAnimation(int32_t diceNum);
    void showFace(int32_t diceNum);
    Routine MoveCharacterOneByOne(int32_t from, int32_t to);
    void RewardPhase();

    Vector3 placeOf(int32_t space) const;
    bool IsRightForward(int32_t space) const;
    bool SetMeepleRotation(int32_t space); // whether it had to turn

    std::shared_ptr<EventGameHandlerZozeZizara> handler_;
    std::optional<ZozeZizaraTokenData> tokenData_; // that the player knows of; none at first
    Ref<SfxHandle> rolling_;
    std::vector<std::string> _wrongUrlList; // pictures that could not be had
    bool tokenChanged_ = false;             // he has to agree to another price
    bool moves_ = false;
    bool isRewardShown_ = false; // until it is taken
};

} // namespace game
