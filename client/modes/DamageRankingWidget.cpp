/*
 * Fills two damage rankings, one by team and one by nation, from the same kind of list. Each drops
 * the null entries and builds a row from each of the rest. Only the ranking by team may change the
 * order, to bring the player's own row into sight; the rank shown is the entry's own, not its
 * position.
 */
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

AUTHORED(DamageRankingWidget, Component, rows<DamageRankingListItem>(grid), rowsInSight)
AUTHORED(DamageRankingListItem, Component, my, rank, avt, dmg)
AUTHORED(DamageRankingByNationWidget, Component, rows<DamageRankingByNationListItem>(grid))
AUTHORED(DamageRankingByNationListItem, Component, my, rank, nation, dmg)

using Elems = std::vector<std::shared_ptr<DamageRank::Elem>>;

static Elems known(const DamageRanks& ranks) {
    Elems all(ranks.begin(), ranks.end());
    // fill dereferences each entry, so the null ones have to go first.
    std::erase(all, nullptr);
    return all;
}
template <class Row>
static void fill(SmartGrid& grid, const Elems& elems) {
    grid.SetData<Row>(elems, [](const auto& elem, Row& row) { row.Set(*elem); });
}
void DamageRankingWidget::Set(const DamageRanks& ranks) {
    Elems elems = known(ranks);
    const auto own = std::ranges::find(elems, Session::teamId(), &DamageRank::Elem::teamId);
    // With 5 rows in sight and his own at index 7, his moves to index 4 and those at 4 to 6 move
    // down by one. At index 0 to 4 it stays.
    if (rowsInSight > 0 && own != elems.end() && own - elems.begin() >= rowsInSight)
        std::rotate(elems.begin() + rowsInSight - 1, own, own + 1);
    fill<DamageRankingListItem>(*grid, elems);
}
void DamageRankingByNationWidget::Set(const DamageRanks& ranks) {
    fill<DamageRankingByNationListItem>(*grid, known(ranks));
}

void DamageRankingListItem::Set(const DamageRank::Elem& elem) {
    my->setActive(elem.teamId == Session::teamId());
    rank->Set(elem.rank);
    GUIHelper::setFloat(dmg, elem.dmg, 1, true);
    avt->Set(elem.teamId, {}, true);
}

void DamageRankingByNationListItem::Set(const DamageRank::Elem& elem) {
    const WorldProxy* const world = WorldProxy::instance();
    // Here teamId stands for a nation, as the cast below shows. Without a world no row is marked.
    my->setActive(world && static_cast<int64_t>(elem.teamId) == world->myTeamFlag);
    rank->Set(elem.rank);
    nation->Set(static_cast<Nationality>(elem.teamId));
    GUIHelper::setInt(dmg, toInteger<int64_t>(elem.dmg), true);
}

} // namespace game
