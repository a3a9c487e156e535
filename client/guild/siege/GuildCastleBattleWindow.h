#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/guild/window/GuildPage.h"
#include "client/ui/messages/GuideInfoWindow.h"

namespace game {

class CastleBattleData;
class GuildCastleParticipantItem;

// Castles, who has them and who bids for them. From here leaders bid, and members go to the battle.
class GuildCastleBattleWindow : public GuildPage,
                                public IGuildSiegePage,
                                public GuideInfoBtn::IDungeonDescriptor {
public:
    Ref<SmartGrid> castleGrid; // of GuildCastleWidget
    Ref<Label> phase, remainTime;
    Ref<SceneObject> bidding, not_bidding, victory; // what the phase is about
    Ref<Label> ownerGuildNameAndmVictoryMsg;
    Ref<Label> battleCount, biddingCount, biddingRank, totalCrystal;
    Ref<Label> enterWaitInfo, enterCountDown;
    Ref<Button> Btn_Bid, Btn_Enter, Btn_CancelEnter, Btn_OwnerStore, Btn_PreviewReward;
    Ref<GuildCastleParticipantItem> ownerPositionParticipantItem; // the owner, or else the best bidder
    Ref<SmartGrid> bidGrid;                                       // the others
    Ref<TabMenu> tabMyGuildOnly;

    std::string Build(const std::string& key) override;
    void OnCastleBattle_StartNotify() override { Invalidate(); }
    void OnCastleBattle_Enter() override { Invalidate(); }

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    COMPONENT

private:
    using Bids = std::vector<std::shared_ptr<CastleBattleBidDetail>>;
    struct Present;

    void watch();
    void OnCastleState(const DataStore::Castle& castle);
    void onCastleSelected(const CastleBattleData& data);
    void showCastles();
    void showNothing();
    void showPhase(const Present& now);
    void showNumbers(const Present& now);
    void showBids(const Present& now);
    void showQueue(const Present& now);
    void offerWays(const Present& now);
    bool isLocked() const; // and a toast says so

    void OnBid();
    void OnEnter();
    void OnCancel();
    void OnOwnerStore();

    const CastleBattleData* selected_ = nullptr; // null before the first, and where all are closed
    int32_t prevEnterCountDownSec_ = -1;
    std::weak_ptr<const TeamInfo> watching_; // as whom the player hears of changes
};

} // namespace game
