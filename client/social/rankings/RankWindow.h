#pragma once

#include <map>
#include <memory>
#include <vector>

#include "client/social/rankings/RankListItem.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"

namespace game {

class TopRankBuffWidget;

// Who is the best at what, and where the player stands.
class RankWindow : public WidgetWindow {
public:
    Ref<TabMenuGroupWidget> tabs;                   // a ranking each
    Ref<Label> valLabel;                            // by what its characters are ranked
    Ref<SmartGrid> grid;                            // of RankListItem
    Ref<RankListItem> myInfo;                       // the player's own line, when the list does not show it
    Ref<SceneObject> myInfoRankChanged;             // the list is older than his rank
    Ref<SceneObject> refreshingObj;                 // while the server is asked
    Ref<Rect> rtScrollOfGrid, rtSaveMin, rtSaveMax; // the list is as high as one of the others
    Ref<Button> Btn_ShowTopRankBuffs;
    Ref<TopRankBuffWidget> topRankBuffWidget;

    using Ranks = std::vector<std::shared_ptr<RankSchema>>;

    void GetTopRanks(NetMsg::RankType rankType); // chooses that ranking, and asks for it
    static bool IsMyRankChanged(const NetMsg::Rank_GetInfo::Result& reply);
    void OnShowTopRankBuffs();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    using RankType = NetMsg::RankType;
    using Reply = NetMsg::Rank_GetInfo::Result;
    class TabData;

    void onReply(const Reply& reply);
    void showOwnLine();

    std::map<RankType, Ranks> lists_; // the last ones that came
    RankType selectedRankType_ = RankType::Level;
    bool refreshing_ = false, answered_ = false; // neither after a refusal
    bool myRankChanged_ = false;
};

} // namespace game
