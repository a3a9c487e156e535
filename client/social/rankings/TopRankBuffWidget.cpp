/*
 * Lists what each place of a ranking gives, from the first down to topRankCount. Show builds the
 * tabs when it first opens the widget; Set and a chosen tab both go through SetSelected, which
 * keeps a pointer to the table's entry, and DoInvalidate fills the rows from that. The tabs refer
 * to the same entries, so Set finds the right tab by comparing addresses.
 */
#include "client/social/rankings/TopRankBuffWidget.h"

#include "client/modes/RankingWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/parameters/GameParameters.h"

namespace game {

AUTHORED(TopRankBuffListItem, WidgetBase, rank, rows<AbilityElementWidget>(buffs))
AUTHORED(TopRankBuffWidget, WidgetBase, title, tabs, rows<TopRankBuffListItem>(buffGrid))

class TopRankBuffWidget::RankTypeTab : public ITabData {
public:
    explicit RankTypeTab(const TopRankBuffData& ranking) : BuffData(ranking) {}
    std::string getText() const override { return textOf("ranktype", BuffData.id); }

    // A reference into the table, which therefore has to outlive the tabs.
    const TopRankBuffData& BuffData;
};

void TopRankBuffWidget::Show(bool show) {
    if (show && !tabs->IsInited()) {
        std::vector<std::shared_ptr<RankTypeTab>> all;
        for (const TopRankBuffData* const each : Data::TopRankBuffTable()->GetAll())
            all.push_back(std::make_shared<RankTypeTab>(*each));
        tabs->init([this](const std::shared_ptr<RankTypeTab>& tab) { SetSelected(&tab->BuffData); }, 0, all);
    }
    WidgetBase::Show(show);
}

void TopRankBuffWidget::Set(NetMsg::RankType ranking) {
    // For a ranking without an entry this is null: no tab matches it, and DoInvalidate leaves what
    // is drawn as it is.
    SetSelected(Data::TopRankBuffTable()->Get(toText(ranking)));
    for (const auto& each : tabs->GetDatas()) { // none before it is first shown
        if (&static_cast<const RankTypeTab&>(*each).BuffData == selected_) return tabs->SetSelected(each);
    }
}

void TopRankBuffWidget::SetSelected(const TopRankBuffData* ranking) {
    selected_ = ranking;
    Invalidate();
}

void TopRankBuffWidget::DoInvalidate() {
    if (!selected_) return;
    GUIHelper::setFormat(title, textOf("ranktypes", selected_->id));
    std::vector<int32_t> ranks;
    // Places count from 1, so a topRankCount of 3 gives the rows 1, 2 and 3.
    for (int32_t rank = 1; rank <= Data::LoadedTable<GameParameters>().Rank.topRankCount; ++rank)
        ranks.push_back(rank);
    buffGrid->SetData<TopRankBuffListItem>(ranks, [this](int32_t rank, TopRankBuffListItem& row) {
        row.Set(static_cast<uint32_t>(rank), selected_->GetByRank(rank));
    });
}

void TopRankBuffListItem::Set(uint32_t newRank, const List<SkillBuffUnit>& units) {
    rank->Set(newRank);
    buffs->SetData<AbilityElementWidget>(*units, [](const SkillBuffUnit& unit, AbilityElementWidget& line) {
        // The race is that of the player's own hero, not of whoever holds the rank.
        line.Set(mine().raceType(), unit.abilityType, unit.amount);
    });
}

} // namespace game
