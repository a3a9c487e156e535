#pragma once

#include <cstdint>

#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/abilities/TopRankBuffTable.h"
#include "messages/character/Rankings.h"

namespace game {

class RankingWidget;

// A rank, and what it gives.
class TopRankBuffListItem : public WidgetBase {
public:
    Ref<RankingWidget> rank;
    Ref<SmartGrid> buffs; // of AbilityElementWidget

    void Set(uint32_t newRank, const List<SkillBuffUnit>& units);
    COMPONENT
};

// What the leaders of the rankings get for it.
class TopRankBuffWidget : public WidgetBase {
public:
    Ref<Label> title;
    Ref<TabMenuGroupWidget> tabs; // a ranking each
    Ref<SmartGrid> buffGrid;

    void Set(NetMsg::RankType ranking);
    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    class RankTypeTab;
    void SetSelected(const TopRankBuffData* ranking);

    const TopRankBuffData* selected_ = nullptr;
};

} // namespace game
