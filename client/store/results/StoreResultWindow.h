#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "client/store/results/StoreRecombineWidget.h"
#include "client/store/results/StoreResultMoveAnimation.h"
#include "client/store/results/StoreResultTimelineEvent.h"
#include "client/widgets/guards/FullScreenBlockButton.h"
#include "data/parameters/SystemMsgConfigs.h"
#include "engine/animation/Timeline.h"

namespace game {

class RewardInfo;
class StoreData;

// Sells the same once more, below what the last purchase has given.
class IStoreRebuy : public Component {
public:
    virtual void Set(const StoreData& storeData) = 0;
    COMPONENT
};

// How StoreResultWindow shows something.
struct StoreResultHow {
    GradeType highGradeEffect = GradeType::S; // from which on cards wait for the player
    const SystemMsgConfig* config = nullptr;  // what all players hear of; null for the usual
    std::function<void()> onClosed = {};      // may be absent
    std::function<bool(const StoreResultElem&)> checkBottom = {}; // what is not worth a card; may be absent
};

// Shows what a purchase or a draw has given, as cards that turn over one after the other. Good ones wait for
// a tap. The character has it all by then, unless it came by mail.
class StoreResultWindow : public ModalWindow {
public:
    using Elem = StoreResultElem;
    using How = StoreResultHow;

    Ref<SmartGrid> grid;                             // the cards
    Ref<SmartGrid> bottomGrid;                       // what is not worth one
    Ref<Timeline> director;                          // plays before the cards are there
    Ref<StoreResultTimelineEvent> timeEvent;         // its end
    Ref<SceneObject> mailSentToMe, mailSendToOthers; // whose mailbox it is in
    Ref<SceneObject> bottomPanelObj;                 // there when all cards are turned over
    Ref<IStoreRebuy> rebuyPanel;                     // may be absent
    Ref<StoreRecombineWidget> recombinePanel;        // may be absent
    Ref<FullScreenBlockButton> fullScreenBlockButton;
    Ref<StoreResultMoveAnimation> animationStoreResultItem;
    Ref<Button> Btn_Close;

    // Shows what was bought. mailSentTarget is the character whose mailbox has it, 0 for none.
    static StoreResultWindow* showResultEff(std::shared_ptr<RewardInfo> reward, uint64_t mailSentTarget,
                                            How how = {});
    void SetRebuy(const StoreData& storeData);
    void SetRecombine(ProviderSlot<StoreRecombineWidget::IRecombineWidget> widget);

    // --- The steps in between ---
    void SetStoreResultList();            // all cards lie on their faces
    void OpenCard(StoreResultItem& card); // a good one: it flies out
    void OnCompleteFlipAnimation();
    void NextHighGradeCardOpen();

    void onClick(); // a tap anywhere: goes on, and closes it at the end
    const std::vector<Ref<StoreResultItem>>& cards() const { return storeResultList_; }

    void onCreate() override;
    void onFrame() override;
    void onDisable() override;
    COMPONENT

private:
    void Set(const RewardInfo* reward, uint64_t mailSentTarget);
    void showCards();
    float cardSize() const;
    void center();
    void endIntro();
    Routine openCards();

    How how_;
    std::vector<Elem> mainDataList_, bottomDataList_;
    std::vector<Ref<StoreResultItem>> storeResultList_;
    bool isDone_ = false; // all cards are turned over
    Vector2 room_;        // for the cards
};

} // namespace game
