#pragma once

#include <memory>

#include "client/guild/window/GuildPage.h"
#include "client/ui/messages/GuideInfoWindow.h"
#include "messages/guildbattles/GuildPvP.h"

namespace game {

class GuildSimpleInfoWidget;
class RankingWidget;
class RewardData;

// The season in which guilds carry off each other's flags: how it stands, and what it brings.
class GuildPvPWidget : public GuildPage, public GuideInfoBtn::IDungeonDescriptor {
public:
    using Ranking = NetMsg::GetGuildPvPRanking::Result;

    Ref<SceneObject> season_battle, season_closing, season_offseason; // one of them
    Ref<Label> periodEndTicks;
    Ref<SmartGrid> rankingList;
    Ref<RankingWidget> myRank;
    Ref<Label> myPoint, myWinLoseStatus;
    Ref<GridLayout> myRewardGrid;
    Ref<SceneObject> noReward; // in its place
    Ref<Button> Btn_Receive, Btn_Start;

    // What the server says of the season becomes known to all.
    static void keep(const Ranking& result);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    std::string Build(const std::string& key) override;
    COMPONENT

private:
    void Refresh();
    void OnStateChanged(GuildPvPSeasonPhase phase);
    void showSeason() const;
    void showReward();
    void OnStart();
    void OnReceive();

    std::shared_ptr<Ranking> result_; // null until it is there
    const RewardData* rewardData_ = nullptr;
    std::weak_ptr<const TeamInfo> askedAs_; // after a lost line the player is a new character
};

// A guild in the ranking.
class GuildPvPRankingItem : public Component {
public:
    Ref<Image> bg;
    Ref<RankingWidget> rank;
    Ref<GuildSimpleInfoWidget> guildInfo;
    Ref<Label> point;
    Color color_myguild{1, 1, 0.8f, 1}, color_other{1, 1, 1, 1};

    void setInfo(const NetMsg::GuildPvPRankingInfo& info);
    COMPONENT
};

} // namespace game
