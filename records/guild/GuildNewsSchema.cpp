/*
 * Creates a guild's news lines and syncs them with their general-purpose arguments. What idArg,
 * strArg and the two numbers mean depends on the type, so writer and reader must agree on it for
 * each type.
 */
#include "records/guild/GuildNewsSchema.h"

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

std::shared_ptr<GuildNewsSchema> GuildNewsSchema::create(uint64_t guildId, GuildNewsType type, uint64_t idArg,
                                                         int32_t narg0, int32_t narg1, std::string strArg) {
    auto news = std::make_shared<GuildNewsSchema>();
    // Each line gets a fresh unique id, so two calls with equal arguments still make two separate
    // entries.
    news->Id = Uid::genUnique();
    news->guildId = guildId;
    news->type = type;
    news->idArg = idArg;
    // The string was taken by value, so it can be moved into the record without another copy.
    news->strArg = std::move(strArg);
    news->narg0 = narg0;
    news->narg1 = narg1;
    news->time = TimeUtil::GetCurrentUSec();
    return news;
}

void GuildNewsSchema::doSync(ISynchronizer& s) {
    s.sync("Id", Id); // the keys travel twice
    s.sync("guildId", guildId);
    s.syncenum("type", type);
    s.sync("idArg", idArg);
    s.sync("strArg", strArg);
    s.sync("narg0", narg0);
    s.sync("narg1", narg1);
    s.sync("time", time);
}

} // namespace game
