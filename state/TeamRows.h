#pragma once

#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "records/cash/CashSchema.h"
#include "records/cash/JpTradeInfoSchema.h"
#include "records/competition/ArenaTeamSchema.h"
#include "records/competition/InfTowerSchema.h"
#include "records/competition/ShowDownSingleTeamSchema.h"
#include "records/team/OptionSchema.h"
#include "records/team/TeamGenerator.h"
#include "records/team/TeamTable.h"
#include "records/team/UserPointsSchema.h"
#include "state/TeamInfo.h"

namespace game {

class BlockUserSchema;
class CollectingSchema;
class CollectionSchema;
class CraftAvailableSchema;
class FieldGuideInfoSchema;
class MasterySchema;
class SkillSchema;

// The rows of the database from which a server makes the state of a character.
struct TeamRows {
    template <class T>
    using Rows = TeamInfo::Rows<T>;

    CashSchema cash;
    Maybe<JpTradeInfoSchema> jpTradeInfo;
    UserPointsSchema userPoints;
    TeamTable team;
    OptionSchema options;
    Rows<SkillSchema> skills;
    Rows<MasterySchema> masteries;
    Rows<ItemSchema> items; // also those that wait in the temporary bag
    Rows<MaterialSchema> materials;
    Rows<ShortcutSchema> shortcuts;
    Rows<AchievementSchema> achievements;
    Rows<DailyMissionSchema> dailyMissions;
    Maybe<InfTowerSchema> infTower;
    Maybe<ArenaTeamSchema> arena;
    Maybe<ShowDownSingleTeamSchema> showDownSingle;
    Rows<VehicleSchema> vehicles;
    Rows<PetSchema> pets;
    Rows<CollectionSchema> chrCollections;
    Rows<CollectionSchema> userCollections; // of the account
    Rows<CollectingSchema> userCollectings;
    QuestTotalInfo quest;
    ScrollQuestInfo scrollQuest;
    Rows<ItemSkillBuffSchema> itemSkillBuffs;
    Rows<WorldBossPersonalSchema> worldBoss;
    Rows<PurchaseSchema> purchases;
    Rows<CraftAvailableSchema> craftAvailables;
    Rows<BlockUserSchema> blockUsers;
    Rows<TicketSchema> tickets;
    Rows<EventDataSchema> teamEvents;
    Rows<FieldGuideInfoSchema> fieldGuideInfos;
    TeamInfo::CheckValidValue checkValidValue;
};

// Those of a character that was just created. They lack its skills: the TeamInfo gets its skillInfo.
inline TeamRows rowsOf(const TeamGenerator::InitialTeam& beginner) {
    TeamRows rows;
    rows.team = beginner.team;
    rows.items = beginner.items;
    rows.materials = beginner.materials;
    rows.shortcuts = beginner.shortcuts;
    return rows;
}

} // namespace game
