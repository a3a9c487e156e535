#include "client/modes/DamageRankingWidget.h"

#include "client/battle/view/WorldProxy.h"
#include "client/modes/RankingWidget.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/marks/NationWidget.h"
#include "core/math/ToInteger.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DamageRankingWidget, Component, rows<DamageRankingListItem>(grid))
AUTHORED(DamageRankingListItem, Component, my, rank, avt, dmg)
AUTHORED(DamageRankingByNationWidget, Component, rows<DamageRankingByNationListItem>(grid))
AUTHORED(DamageRankingByNationListItem, Component, my, rank, nation, dmg)

template <class Row>
static void fill(SmartGrid& grid, const DamageRanks& ranks) {
    std::vector<std::shared_ptr<DamageRank::Elem>> there;
    for (const auto& each : ranks) {
        if (each) there.push_back(each);
    }
    grid.SetData<Row>(there, [](const auto& elem, Row& row) { row.Set(*elem); });
}
void DamageRankingWidget::Set(const DamageRanks& ranks) {
    fill<DamageRankingListItem>(*grid, ranks);
}
void DamageRankingByNationWidget::Set(const DamageRanks& ranks) {
    fill<DamageRankingByNationListItem>(*grid, ranks);
}

void DamageRankingListItem::Set(const DamageRank::Elem& elem) {
    my->setActive(elem.teamId == Session::teamId());
    rank->Set(elem.rank);
    GUIHelper::setFloat(dmg, elem.dmg, 1, true);
    avt->Set(elem.teamId, {}, true);
}

void DamageRankingByNationListItem::Set(const DamageRank::Elem& elem) {
    const WorldProxy* const world = WorldProxy::instance();
    my->setActive(world && static_cast<int64_t>(elem.teamId) == world->myTeamFlag);
    rank->Set(elem.rank);
    nation->Set(static_cast<Nationality>(elem.teamId));
    GUIHelper::setInt(dmg, toInteger<int64_t>(elem.dmg), true);
}

} // namespace game
