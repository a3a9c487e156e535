/*
 * Gives each guild battle ground its own view of friend and foe through getRelation: the raid and
 * the exp dungeon compare guilds, flag battles compare teams, and the guild battle field uses a
 * rule with guards and chaotic characters. What else sets the kinds apart are answers about
 * riding, leaving and the world map. The places of a flag battle are looked up on each call
 * instead of being kept.
 */
#pragma once

#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"

namespace game {

// The battle grounds of guilds. Their castle is in CastleBattleData.h.

// Where guilds gather, and guards punish those who attack others.
class GuildBattleFieldData : public FieldData {
public:
    Relation getRelation(const Monster& m1, const Monster& m2) const override;
    ContentType GetContentType() const override { return ContentType::Battle_GuildBattleField; }
};

namespace GuildBattleFieldDataUtil {

// Stands outside the class so that the rule can be applied without a GuildBattleFieldData object.
Relation getRelation(const Monster& m1, const Monster& m2);

} // namespace GuildBattleFieldDataUtil

class GuildRaidData : public FieldData {
public:
    RaceType bossType() const; // none without a boss

    bool isVehicleRidable() const override { return false; }
    Relation getRelation(const Monster& m1, const Monster& m2) const override {
        return getRelationByGuild(m1, m2);
    }
    ContentType GetContentType() const override { return ContentType::Battle_GuildRaid; }
};

class GuildExpDungeonData : public FieldData {
public:
    bool shouldShowAutoBattleWindow() const override { return true; }
    Relation getRelation(const Monster& m1, const Monster& m2) const override {
        return getRelationByGuild(m1, m2);
    }
    ContentType GetContentType() const override { return ContentType::Battle_GuildExpDungeon; }
};

// Where two guilds carry off each other's flags.
class GuildPvPData : public FieldData {
public:
    std::vector<const NpcPointData*> startAreas() const;
    std::vector<const NpcPointData*> flagSpawnPoints() const;
    std::vector<const NpcPointData*> flagGoalAreas() const;

    bool isVehicleRidable() const override { return false; }
    bool canExit() const override { return false; }
    bool canOpenWorldMap() const override { return false; }
    Relation getRelation(const Monster& m1, const Monster& m2) const override {
        return getRelationByTeam(m1, m2);
    }
    ContentType GetContentType() const override { return ContentType::Battle_GuildPvP; }
};

} // namespace game
