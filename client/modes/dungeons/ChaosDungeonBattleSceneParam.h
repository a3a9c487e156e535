#pragma once

#include "client/modes/dungeons/DungeonSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"

namespace game {

enum class ItemType : int32_t;

// The dungeon behind a gate that stands in a field for some time. Whoever has opened it pays with a ticket.
class ChaosDungeonBattleSceneParam : public DungeonSceneParam<ChaosDungeonUI> {
public:
    ItemType ticketType{}; // 0 for none
    int32_t limitLevel = 10;
    int32_t spawnCount = 5;

    static void GoToBattle(uint64_t chaosId); // the gate

    BattleType battleType() const override { return BattleType::ChaosDungeon; }
    int32_t getCurWaveNum(int32_t area) const override { return area + 1; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void onMonsterDie(Monster& monster, uint64_t killerId) override;
    void onEntityAdded(Entity& entity) override;
    void onEntityRemoved(Entity& entity) override;
    void save(FieldData& data) const override;
    COMPONENT

private:
    void useTicket() const;

    inline static uint64_t paidBattle_ = 0; // the last one for which the bag has lost a ticket
};

} // namespace game
