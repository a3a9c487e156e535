/*
 * Asks the server for one ranking at a time and shows its list, with the player's own line apart
 * from it while the list does not show him. Show and the tabs call GetTopRanks, which notes the
 * ranking and marks it as refreshing; onReply files the list under that ranking, fills the own
 * line and redraws. DoInvalidate draws from these fields, so they have to be set before it runs.
 * Scrolling changes what is in sight without a redraw, so onFrame repeats the part for the own
 * line.
 */
#include "client/social/rankings/RankWindow.h"

#include <algorithm>

#include "client/social/rankings/TopRankBuffWidget.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"

namespace game {

using namespace NetMsg;

AUTHORED(RankWindow, WidgetWindow, tabs, valLabel, rows<RankListItem>(grid), myInfo, myInfoRankChanged,
         refreshingObj, rtScrollOfGrid, rtSaveMin, rtSaveMax, Btn_ShowTopRankBuffs, topRankBuffWidget)

class RankWindow::TabData : public ITabData {
public:
    explicit TabData(RankType type) : type(type) {}
    std::string getText() const override { return textOf("ranktypes", type); }

    const RankType type;
};

void RankWindow::onCreate() {
    onClick(Btn_ShowTopRankBuffs, [this] { OnShowTopRankBuffs(); });
}

void RankWindow::Show(bool show) {
    if (show) {
        topRankBuffWidget->Show(false);
        std::vector<std::shared_ptr<TabData>> all{std::make_shared<TabData>(RankType::Level),
                                                  std::make_shared<TabData>(RankType::JobLevel)};
        const std::pair<RankType, ContentType> battles[] = {
            {RankType::Arena, ContentType::Battle_Arena},
            {RankType::InfTower, ContentType::Battle_InfTower},
            {RankType::ShowDownSingle, ContentType::Battle_ShowDownSingle}};
        for (const auto& [ranking, battle] : battles) {
            // Level and JobLevel have a tab in any case, while a ranking of battles gets one if
            // its content is unlocked when the window opens.
            if (ContentLocks::get().GetLock(battle, false) == ContentLocks::LockType::None)
                all.push_back(std::make_shared<TabData>(ranking));
        }
        tabs->init(
            [this](const std::shared_ptr<TabData>& tab) {
                GetTopRanks(tab->type);
                DoInvalidate();
            },
            0, all);
        // Level is also the first entry in the list of tabs.
        GetTopRanks(RankType::Level);
    }
    WidgetWindow::Show(show);
}

// --- What the server says ---

void RankWindow::GetTopRanks(RankType rankType) {
    // Set before the request goes out, since onReply files the answer under the selected ranking.
    selectedRankType_ = rankType;
    refreshing_ = true;
    // Hides the own line until the answer is in, because myInfo still holds the points of the
    // ranking before.
    answered_ = false;
    Rank_GetInfo request;
    request.rankType = rankType;
    const auto failed = [this](const ReqError&) {
        // answered_ stays false here, so the last list of this ranking comes back, if there was
        // one, but without the own line.
        refreshing_ = false;
        Invalidate();
    };
    // Only the answer for the ranking that was selected last is shown.
    fetch(
        this, request, [this](const Reply& reply) { onReply(reply); }, failed);
}

static RankWindow::Ranks ranksOf(const Rank_GetInfo::Result& reply) {
    RankWindow::Ranks ranks(reply.topRanks.begin(), reply.topRanks.end());
    // The searches and rows below read through each pointer, so null entries have to go first.
    std::erase(ranks, nullptr);
    return ranks;
}

void RankWindow::onReply(const Reply& reply) {
    lists_[selectedRankType_] = ranksOf(reply);
    refreshing_ = false;
    answered_ = true;
    // The reply carries the player's place and points apart from the list. They are put into a
    // record of their own, so that his line can be drawn like a row.
    auto own = std::make_shared<RankSchema>(Session::teamId());
    own->ranking = reply.myRanking;
    own->rankPoint = reply.myRankPoint;
    myInfo->Set(selectedRankType_, std::move(own), true);
    // Has to be known before DoInvalidate, which decides by it whether the own line is shown.
    myRankChanged_ = IsMyRankChanged(reply);
    DoInvalidate();
    grid->setPos(0);
}

// Whether the player's rank differs from the list. The server makes the list only now and then, but his own
// rank is always up to date.
bool RankWindow::IsMyRankChanged(const Reply& reply) {
    const Ranks ranks = ranksOf(reply);
    const auto own = std::ranges::find(ranks, Session::teamId(), &RankSchema::teamId);
    if (own != ranks.end()) return (*own)->ranking != reply.myRanking;
    // An empty list has no last place to compare with, and the end that max_element returns for it
    // must not be read.
    if (ranks.empty()) return true;
    const auto last = std::ranges::max_element(ranks, {}, &RankSchema::ranking);
    // The player is not in the list here. If it ends at place 100, an own rank of 87 belongs in it
    // and counts as changed, 150 lies beyond it and does not, and 0 is left out.
    return reply.myRanking != 0 && (*last)->ranking >= reply.myRanking;
}

// --- What is seen ---

void RankWindow::DoInvalidate() {
    valLabel->setText(textOf("ranklabels", selectedRankType_));
    refreshingObj->setActive(refreshing_);
    EngineHelper::setActive(grid, !refreshing_);
    const auto* const buffs = Data::TopRankBuffTable()->Get(toText(selectedRankType_));
    EngineHelper::setActive(Btn_ShowTopRankBuffs, buffs && !buffs->rankBuffs.empty());
    if (refreshing_) {
        grid->nothing->setActive(false);
    } else {
        // A ranking that has had no answer yet gets an empty list here, and so no rows.
        grid->SetData<RankListItem>(lists_[selectedRankType_],
                                    [this](const std::shared_ptr<RankSchema>& rank, RankListItem& row) {
                                        // Forced, so that a row is drawn anew even if it already
                                        // holds this very record.
                                        row.Set(selectedRankType_, rank, true);
                                    });
    }
    showOwnLine();
}

// Runs in each frame, because the player's own line is shown below the list while it is scrolled out of
// sight.
void RankWindow::onFrame() {
    WidgetWindow::onFrame();
    showOwnLine();
}

void RankWindow::showOwnLine() {
    const auto& own = myInfo->data();
    // Without points the player counts as unranked, whatever place the reply gave him.
    const bool isRanked = answered_ && own && own->rankPoint > 0;
    const bool isInSight = isRanked && grid->IsDataShowing([](SceneObject& row) {
        const auto* const item = row.get<RankListItem>();
        return item && item->data() && item->data()->teamId == Session::teamId();
    });
    // A changed rank keeps the own line on even while his row is in sight, because that row shows
    // the older place.
    const bool isShown = isRanked && (!isInSight || myRankChanged_);
    EngineHelper::setActive(myInfo, isShown);
    myInfoRankChanged->setActive(isShown && myRankChanged_);
    // The two rects serve as measures: the list shrinks to the first to make room for the own
    // line. As this runs in each frame, the size is set only when it differs.
    const float height = (isShown ? rtSaveMin : rtSaveMax)->size().y;
    const Vector2 size = rtScrollOfGrid->size();
    if (size.y != height) rtScrollOfGrid->setSize({size.x, height});
}

void RankWindow::OnShowTopRankBuffs() {
    topRankBuffWidget->Set(selectedRankType_);
    Modal::instance()->Show(*topRankBuffWidget->object(), object(), {}, true);
}

} // namespace game
