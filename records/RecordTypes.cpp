/*
 * Names to a SerializerBinder the record classes that the program exchanges or stores, folder by
 * folder. Control runs straight down one function: each call passes its classes as template
 * arguments, so the binder learns of them at compile time and no record object is made here. The
 * function works on the caller's binder by reference and keeps nothing itself. A new record class
 * needs two entries, its include and its name in a bind call. Without the include the name is
 * undeclared and the build stops; without the name the build passes, yet the class is not bound
 * here.
 */
#include "records/cash/CashSchema.h"
#include "records/cash/JpTradeInfoSchema.h"
#include "records/cash/PurchaseInfoSchema.h"
#include "records/cash/PurchaseSchema.h"
#include "records/castle/CastleSchema.h"
#include "records/collections/CollectingSchema.h"
#include "records/collections/CollectionSchema.h"
#include "records/competition/ArenaHistorySchema.h"
#include "records/competition/ArenaTeamSchema.h"
#include "records/competition/InfTowerSchema.h"
#include "records/competition/RankSchema.h"
#include "records/competition/SeasonSchema.h"
#include "records/competition/ShowDownSingleBountyTeamSchema.h"
#include "records/competition/ShowDownSingleTeamSchema.h"
#include "records/competition/WorldBossPersonalSchema.h"
#include "records/competition/WorldBossStateSchema.h"
#include "records/craft/CraftAvailableSchema.h"
#include "records/events/EventDataSchema.h"
#include "records/events/EventDataUserSchema.h"
#include "records/exchange/ExchangeSchema.h"
#include "records/fieldguide/FieldGuideInfoSchema.h"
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
#include "records/locks/ContentsLockInfoScheme.h"
#include "records/locks/StoreLockInfoScheme.h"
#include "records/locks/UserLockSchema.h"
#include "records/mail/MailSchema.h"
#include "records/notices/NoticeInfoScheme.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"
#include "records/quests/QuestSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/servers/ServerConfigSchema.h"
#include "records/social/BlockUserSchema.h"
#include "records/social/DatingSchema.h"
#include "records/social/FamilySchema.h"
#include "records/social/FriendSchema.h"
#include "records/social/PartySchema.h"
#include "records/social/PhotoSchema.h"
#include "records/social/WhisperScheme.h"
#include "records/team/CharValuesSchema.h"
#include "records/team/OptionSchema.h"
#include "records/team/TeamTable.h"
#include "records/team/UserPointsSchema.h"
#include "records/team/UserSchema.h"
#include "records/team/items/ItemDestroyedSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/ItemSkillBuffSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/items/WarehouseItemSchema.h"
#include "records/team/items/WarehouseMaterialSchema.h"
#include "records/team/pets/PetDestroyedSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleDestroyedSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/team/skills/MasterySchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/team/skills/SkillSchema.h"
#include "records/tickets/TicketSchema.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

// A line for each folder.
void bindRecords(SerializerBinder& binder) {
    // bindCashRecords names these four classes too, together with ExchangeSchema. A cash class
    // that is added or renamed therefore concerns both functions.
    binder.bind<CashSchema, JpTradeInfoSchema, PurchaseInfoSchema, PurchaseSchema>();
    // A folder with a single class still gets a call of its own. Only the types reach the binder,
    // not the folder's name, so the grouping serves the reader.
    binder.bind<CastleSchema>();
    binder.bind<CollectingSchema, CollectionSchema>();
    binder.bind<ArenaHistorySchema, ArenaTeamSchema, InfTowerSchema, RankSchema, SeasonSchema,
                ShowDownSingleBountyTeamSchema, ShowDownSingleTeamSchema, WorldBossPersonalSchema,
                WorldBossStateSchema>();
    binder.bind<CraftAvailableSchema>();
    binder.bind<EventDataSchema, EventDataUserSchema>();
    binder.bind<ExchangeSchema>();
    binder.bind<FieldGuideInfoSchema>();
    // Three of these ten classes do not end in Schema: GuildChatScheme, GuildDonateHistory and
    // GuildRaidParticipant. A search by that ending misses them, as it misses the Scheme classes
    // of the locks, notices and social folders below.
    binder.bind<GuildChatScheme, GuildDonateHistory, GuildExpDungeonSchema, GuildItemSchema,
                GuildJoinStateSchema, GuildNewsSchema, GuildRaidParticipant, GuildRaidSchema, GuildSchema,
                GuildUnionSchema>();
    binder.bind<ContentsLockInfoScheme, StoreLockInfoScheme, UserLockSchema>();
    binder.bind<MailSchema>();
    binder.bind<NoticeInfoScheme>();
    binder.bind<AchievementSchema, DailyMissionSchema, QuestSchema, QuestScrollSchema>();
    binder.bind<ServerConfigSchema>();
    binder.bind<BlockUserSchema, DatingSchema, FamilySchema, FriendSchema, PartySchema, PhotoSchema,
                WhisperScheme>();
    // TeamTable is a record class like its neighbours despite its name. The folders inside team,
    // which are items, pets and skills, follow in calls of their own.
    binder.bind<CharValuesSchema, OptionSchema, TeamTable, UserPointsSchema, UserSchema>();
    // Warehouse and destroyed items are separate types from ItemSchema, so each is named for
    // itself. The same goes for destroyed pets and vehicles in the next call.
    binder.bind<ItemDestroyedSchema, ItemSchema, ItemSkillBuffSchema, MaterialSchema, WarehouseItemSchema,
                WarehouseMaterialSchema>();
    binder.bind<PetDestroyedSchema, PetSchema, VehicleDestroyedSchema, VehicleSchema>();
    binder.bind<MasterySchema, ShortcutSchema, SkillSchema>();
    binder.bind<TicketSchema>();
}

} // namespace game
