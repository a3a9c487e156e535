#pragma once

#include <string>
#include <vector>

#include "client/events/hands/EventGameHandlerRSP.h"
#include "client/events/hands/RSPResultWindow.h"
#include "client/widgets/labels/PriceWidget.h"
#include "messages/eventgames/RockPaperScissors.h"

namespace game {

// Rock, paper, scissors: the player shows a hand, and a reel of hands stops at that of the other one. Its
// param is the id of who plays against him.
class RSPWindow : public WidgetWindow {
public:
    using RSPSelectType = NetMsg::RSPSelectType;
    struct RSPSelectSlot {
        Ref<Rect> rectTrm;
        RSPSelectType type = RSPSelectType::None;
        void authored(Authored& fields);
    };
    // A part of the reel's run: units and seconds.
    struct SlotMoveInfo {
        float moveSpeed = 0, moveTime = 0;
        void authored(Authored& fields);
    };

    // --- From the template ---
    std::vector<RSPSelectSlot> playerSlots;           // a TabMenu each
    std::vector<RSPSelectSlot> npcSlots;              // of the reel, from above; the middle one is in sight
    std::vector<Ref<SceneObject>> playerSelectImages; // what he shows: scissors, rock, paper
    std::vector<SlotMoveInfo> slotMoveInfos;
    float spacing = 32; // between the hands of the reel
    Ref<Image> rspChar; // who plays against him
    Ref<Label> rspCharName, daypointText;
    Ref<PriceWidget> priceWidget;
    Ref<Button> btnStartGame;
    Ref<RSPResultWindow> resultWindow;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    using Outcome = NetMsg::Minigame_RSP::MiniGameResultType;

    void SetValues();
    void followEvent();
    void OnPlayerSelect(const TabMenu& tab);
    void OnPlay();
    // How a try has ended whose answer was lost.
    Routine findOut(std::shared_ptr<EventGameHandlerRSP> game, int32_t triesBefore);
    Routine SlotAnim(RSPSelectType npcPick);
    bool SlotMove(float speed, const Rect* picked); // whether that one has passed the line
    void rest(const Rect& picked);
    void OnEndSlotMove();
    void setBusy(bool busy);

    std::shared_ptr<EventGameHandlerRSP> game_;
    TabMenuGroup picks_;
    RSPSelectType playerPick_ = RSPSelectType::None;
    Outcome gameResult_ = Outcome::Draw;
    Ref<Rect> firstRect_; // the uppermost of the reel
    float lastPosY_ = 0;  // where the lowest one began
    bool isPlaying_ = false, isBusy_ = false;
};

} // namespace game
