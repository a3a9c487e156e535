/*
 * Makes the guild's record types known to the serializer binder, CastleSchema among them. The
 * types are template arguments, fixed at compile time, and their headers are included above.
 */
#include "records/castle/CastleSchema.h"
#include "records/guild/GuildChatScheme.h"
#include "records/guild/GuildDonateHistory.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildItemSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/guild/GuildRaidParticipant.h"
#include "records/guild/GuildRaidSchema.h"
#include "records/guild/GuildSchema.h"
#include "records/guild/GuildUnionSchema.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

// Takes the binder by reference and fills it; nothing is kept here between calls.
void bindGuildRecords(SerializerBinder& binder) {
    binder.bind<GuildSchema, GuildItemSchema, GuildNewsSchema, GuildDonateHistory, GuildChatScheme>();
    binder.bind<GuildJoinStateSchema, GuildUnionSchema>();
    binder.bind<GuildRaidSchema, GuildRaidParticipant, GuildExpDungeonSchema, CastleSchema>();
}

} // namespace game
