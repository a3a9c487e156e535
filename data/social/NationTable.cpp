/*
 * Matches nations by locale and server, and syncs their rows.
 */
#include "data/social/NationTable.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

bool NationData::IsMatch(const Text& localeType, int32_t serverIdx) const {
    // The parameter hides the member of the same name, hence this->.
    return localeType == this->localeType &&
           (serverIdxList.empty() || std::ranges::find(serverIdxList, serverIdx) != serverIdxList.end());
}

void NationData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("img", icon);
    s.sync("imgR", iconRound);
    s.sync("localeType", localeType);
    s.sync("serverIdxList", serverIdxList);
}

Nationality NationTable::FindNationality(const Text& localeType, int32_t serverIdx) const {
    for (const NationData* nation : GetAll()) {
        // Table order decides between several matches: a row without servers that stands before
        // one for server 3 wins on server 3 too.
        if (nation->IsMatch(localeType, serverIdx)) return nation->id;
    }
    return Nationality::None;
}

} // namespace game
