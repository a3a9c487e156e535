/*
 * Handles rows keyed by character and sub key, for several sub key types: sync visits both keys
 * before the derived class's fields, and BuildUniqueWhere narrows BuildAllWhere to one row.
 */
#include "records/base/TeamCombinedElementSchemaBase.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

template <class SubId>
void TeamCombinedElement<SubId>::sync(ISynchronizer& s) {
    s.syncteamid("teamId", teamId);
    s.sync("subId", subId);
    doSync(s);
}

template <class SubId>
RowCondition TeamCombinedElement<SubId>::QueryWhere() const {
    return BuildUniqueWhere(teamId, subId);
}

template <class SubId>
RowCondition TeamCombinedElement<SubId>::BuildUniqueWhere(uint64_t teamId, const SubId& subId) {
    return BuildAllWhere(teamId) && Column("subId") == subId;
}

template <class SubId>
RowCondition TeamCombinedElement<SubId>::BuildAllWhere(uint64_t teamId) {
    return Column("teamId") == teamId;
}

template <class SubId>
DbTable TeamCombinedElement<SubId>::dbTable() {
    // The index is not unique; the primary key is what keeps each pair single.
    return {.keys = {"teamId", "subId"}, .indexes = {{.Indexes = {"teamId", "subId"}}}};
}

// The template's bodies are in this source file, so a further sub key type needs a line here or
// its users fail to link.
template class TeamCombinedElement<int32_t>;
template class TeamCombinedElement<Text>;
template class TeamCombinedElement<uint64_t>;

} // namespace game
