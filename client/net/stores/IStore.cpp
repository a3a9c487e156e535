/*
 * Leads to the guild window, at the given entry or, without one, at "store".
 */
#include "client/net/stores/IStore.h"

#include <string>

#include "client/ui/windows/Ways.h"

namespace game {

bool IStore::openGuild(const StoreData* entry) {
    const Way way{"GuildWindow", ContentLockType::Guild};
    return entry ? leadTo(way, entry) : leadTo(way, std::string("store"));
}

} // namespace game
