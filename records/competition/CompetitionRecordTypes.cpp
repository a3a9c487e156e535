/*
 * Registers this group's record classes, tickets among them, with the serializer binder that the
 * caller passes in.
 */
#include "records/competition/ArenaHistorySchema.h"
#include "records/competition/ArenaTeamSchema.h"
#include "records/competition/InfTowerSchema.h"
#include "records/competition/RankSchema.h"
#include "records/competition/SeasonSchema.h"
#include "records/competition/ShowDownSingleBountyTeamSchema.h"
#include "records/competition/ShowDownSingleTeamSchema.h"
#include "records/competition/WorldBossPersonalSchema.h"
#include "records/competition/WorldBossStateSchema.h"
#include "records/tickets/TicketSchema.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

// The classes are template arguments of bind, which is why their headers are included here. A
// record class that is added to the group needs its include and a place in one of these lists.
void bindCompetitionRecords(SerializerBinder& binder) {
    binder.bind<ArenaTeamSchema, ArenaHistorySchema, RankSchema, SeasonSchema>();
    binder.bind<ShowDownSingleTeamSchema, ShowDownSingleBountyTeamSchema, InfTowerSchema>();
    binder.bind<WorldBossStateSchema, WorldBossPersonalSchema, TicketSchema>();
}

} // namespace game
