#pragma once

#include "client/field/layout/SpawnPoint.h"
#include "client/modes/dungeons/DungeonSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"
#include "core/time/DayOfWeek.h"

namespace game {

// The dungeon of the day: each day of the week has its own.
class DailyDungeonBattleSceneParam : public DungeonSceneParam<DailyDungeonUI> {
public:
    DayOfWeek day = DayOfWeek::Sunday;
    Ref<FieldSettingSpawn> boss; // or none

    static void GoToBattle(const std::string& id, int32_t difficulty); // nothing for an unknown field

    BattleType battleType() const override { return BattleType::DailyDungeon; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void doStart() override {}
    void save(FieldData& data) const override;
    COMPONENT
};

// A dungeon for two who like each other.
class DatingDungeonBattleSceneParam : public DungeonSceneParam<DatingDungeonUI> {
public:
    Ref<FieldSettingSpawn> boss; // or none

    BattleType battleType() const override { return BattleType::DatingDungeon; }
    Routine initTest(std::string) override { co_return; }
    void doInit() override;
    void doStart() override {}
    COMPONENT
};

} // namespace game
