#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "core/containers/Maybe.h"
#include "core/ids/Uid.h"
#include "core/values/RaceType.h"
#include "data/abilities/BaseAbilityClassType.h"

namespace game {

class ISpawnInfoData;
class MonsterInfo;
class NpcPointData;
class PetSchemaBase;
class VehicleSchema;
enum class ItemType : int32_t;

// Describes units that are to appear, in a battle or in a view. Nothing is put into a world yet.
//
// All give null, and a log line, for a race that ChrTable lacks. Levels below 1 count as 1. With skills means
// all of its race, at level 1. Unless it says otherwise, a unit gets a new id.
namespace MonsterGenerator {

using Info = std::shared_ptr<MonsterInfo>;

// A unit of a race and level. All others are made from one.
Info doGenerateMonster(uint64_t uid, const RaceType& raceType, int32_t level, bool withSkill,
                       BaseAbilityClassType clsType);
Info doGenerateMonster(Uid::EntityIdFlag flag, const RaceType& raceType, int32_t level, bool withSkill,
                       BaseAbilityClassType clsType);

// A monster of a spawn. A monsterUid of 0 stands for a new one, a levelOverride below 1 for the spawn's
// level.
Info generateSpawn(uint64_t teamId, uint64_t monsterUid, const ISpawnInfoData& spawn, int32_t levelOverride);
// Null for points where nobody stands. Only towers have a level and skills.
Info generateNpc(const NpcPointData& npcPoint);

Info generateAI(uint64_t teamId, const RaceType& monsterRaceType, int32_t level, bool withSkill);
Info generateSummon(uint64_t teamId, const RaceType& monsterRaceType, int32_t level, bool withSkill);
Info generatePC(uint64_t teamId, const RaceType& monsterRaceType, int32_t level, bool withSkill);
// Wears the equipment, each piece with the strengthen level of the same place, or with none.
Info generateAIForChrSelect(uint64_t teamId, const RaceType& monsterRaceType, int32_t level,
                            std::span<const ItemType> equips, std::span<const uint8_t> strengthens);

// A pet and a mount have the id of their row. Null, and a log line, without a row.
Info generatePet(uint64_t teamId, const Text& teamName, const PetSchemaBase* petInfo);
Info generateVehicle(uint64_t teamId, const Text& teamName, const VehicleSchema* vehicleInfo);

Info generateGate(int32_t level);

} // namespace MonsterGenerator
} // namespace game
