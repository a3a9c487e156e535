/*
 * Declares the boss dungeon's scene, which adds three settings to the common dungeon scene and
 * hands them to the field data in save().
 */
#pragma once

#include "client/modes/dungeons/DungeonSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"
#include "core/time/DayOfWeek.h"
#include "data/quests/AchievementTaskType.h"

namespace game {

// Players together against a boss. Who falls watches the others.
class BossDungeonBattleSceneParam : public DungeonSceneParam<BossDungeonUI> {
public:
    DayOfWeek dayOfWeek = DayOfWeek::Sunday;
    std::vector<int32_t> limitLevels;
    AchievementTaskType achievementType = AchievementTaskType::None;

    BattleType battleType() const override { return BattleType::BossDungeon; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void doStart() override;
    void onMonsterDie(Monster& monster, uint64_t killerId) override;
    void onMonsterRevive(Monster& monster) override;
    void save(FieldData& data) const override;
    COMPONENT

protected:
    void endUI() override { // who is watched still shows
        // This replaces the base version and does nothing while there is no ui.
        if (ui) ui->setAreaEnd();
    }

private:
    // Set by onMonsterDie and stopped by onMonsterRevive; it tests true while another player is
    // watched.
    Running watching_;
};

} // namespace game
