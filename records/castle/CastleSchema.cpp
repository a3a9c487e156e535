/*
 * Maps the row of a castle to its columns and finds it by castleId, which is both its key and its
 * unique index. The bids are spread over numbered columns, where the same number ties a guild to
 * its price.
 */
#include "records/castle/CastleSchema.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

RowCondition CastleSchema::QueryWhere() const {
    return BuildUniqueWhere(castleId);
}

RowCondition CastleSchema::BuildUniqueWhere(const std::string& castleId) {
    return Column("castleId") == castleId;
}

DbTable CastleSchema::dbTable() {
    return {.keys = {"castleId"}, .indexes = {{.Unique = true, .Indexes = {"castleId"}}}};
}

void CastleSchema::sync(ISynchronizer& s) {
    // One name for each element of bidGuild, and below for bidPrice. The loops take their length
    // from the data arrays, so a longer array needs more names here, or they would read past the
    // end.
    static constexpr std::array guildKeys = {"bidGuild0", "bidGuild1", "bidGuild2", "bidGuild3", "bidGuild4",
                                             "bidGuild5", "bidGuild6", "bidGuild7", "bidGuild8", "bidGuild9"};
    static constexpr std::array priceKeys = {"bidPrice0", "bidPrice1", "bidPrice2", "bidPrice3", "bidPrice4",
                                             "bidPrice5", "bidPrice6", "bidPrice7", "bidPrice8", "bidPrice9"};
    s.sync("castleId", castleId);
    s.sync("ownerGuildId", ownerGuildId);
    for (std::size_t i = 0; i < bidGuild.size(); ++i) s.sync(guildKeys[i], bidGuild[i]);
    for (std::size_t i = 0; i < bidPrice.size(); ++i) s.sync(priceKeys[i], bidPrice[i]);
}

} // namespace game
