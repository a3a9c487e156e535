#pragma once

#include "core/generic/Enum.h"

namespace game {

// What is fought for on a field, and by which rules.
GAME_ENUM(BattleType, None, Field = 2, NormalDungeon, Arena, BossDungeon, ExpDungeon = 100, InfTowerDungeon,
          DailyDungeon, ResourceDungeon, WorldBoss, ChaosDungeon, TutorialDungeon, ShowDown_Single,
          GuildBattleField, DatingDungeon, Moba, ShowDown_SingleBounty, GuildRaid = 200, GuildPvP,
          CastleBattle, GuildExpDungeon, GlobalField = 300, GlobalMoba, QuestDungeon = 1000,
          QuestDungeon_Escort, QuestDungeon_Defense, QuestDungeon_SingleBoss, Test = 10000)

namespace BattleTypeHelper {

constexpr bool isQuestDungeon(BattleType type) {
    return type >= BattleType::QuestDungeon && type <= BattleType::QuestDungeon_SingleBoss;
}

constexpr bool IsFieldOrQuestDungeon(BattleType type) {
    return type == BattleType::Field || type == BattleType::GlobalField || isQuestDungeon(type);
}

// Whether only a party can enter.
constexpr bool needParty(BattleType type) {
    return type == BattleType::NormalDungeon || type == BattleType::BossDungeon;
}

// Whether others can be invited from there.
constexpr bool isInvitable(BattleType type) {
    return type == BattleType::Field || isQuestDungeon(type);
}

} // namespace BattleTypeHelper

} // namespace game
