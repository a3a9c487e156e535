/*
 * Sets up a battle in which an Archer can shoot with a skill that the test still may change. The
 * constructor fills the tables for race and projectile and prepares the skill in known. The first
 * call of archer moves it into the skill table, so changes through known must come before that.
 */
#pragma once

#include "data/characters/ChrTable.h"
#include "data/skills/SkillTable.h"
#include "records/units/MonsterInfo.h"
#include "tests/battle/projectiles/ProjectileBattle.h"

namespace game {

// The tables know the race Archer, whose skill 7 the test describes before it makes units of it.
class KnownSkillBattle : public ProjectileBattle {
protected:
    KnownSkillBattle() {
        auto chr = std::make_unique<ChrData>();
        chr->id = RaceType("Archer");
        registry.addTable<ChrTable>().Add(std::move(chr));
        registry.addTable<ProjectileTable>().Add(std::make_unique<ProjectileData>(data));
        known->raceType = RaceType("Archer");
        known->skillType = 7;
        known->oper0 = operation({});
        known->projectile = std::make_shared<SkillProjectileFireData>();
        known->projectile->projectileName = "Arrow";
        known->projectile->timings = std::vector{0.0f};
    }

    Monster& archer() {
        // After the move known is null, so further calls skip this and make more units that share
        // the one skill.
        if (known) {
            auto& skills = registry.addTable<SkillTable>();
            skills.Add(std::move(known));
            skills.OnPostLoadData(true);
        }
        Monster& unit = battle.add(Uid::AI, "Archer");
        unit.resetInfo(describe(unit.getUid()));
        return unit;
    }
    // The description keeps the uid that the unit already has. Race and skill type must match
    // those of known, or the unit would ask the table for another skill.
    static std::shared_ptr<MonsterInfo> describe(uint64_t uid) {
        auto info = std::make_shared<MonsterInfo>();
        info->Id = uid;
        info->raceType = RaceType("Archer");
        info->level = 1;
        MonsterSkillInfo skillInfo;
        skillInfo.skillType = 7;
        skillInfo.skillLevel = 1;
        info->skillInfos = std::vector<Maybe<MonsterSkillInfo>>{skillInfo};
        return info;
    }

    std::unique_ptr<SkillData> known = std::make_unique<SkillData>();
};

} // namespace game
