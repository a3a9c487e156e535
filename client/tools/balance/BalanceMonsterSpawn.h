#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/tools/balance/BalanceGrid.h"
#include "data/items/options/OptionSlotNum.h"
#include "engine/objects/SceneObject.h"

namespace game {

class MonsterInfo;
class OfflineBattle;
enum class ItemType : int32_t;

// Puts the two teams of the balance scene into its battle, as their scripts describe them, and lets them
// fight.
class BalanceMonsterSpawn : public Component {
public:
    struct Item {
        ItemType type{};
        uint8_t strengthen = 0;
        OptionSlotNum optionSlotNum = OptionSlotNum::Num1;
    };
    struct Skill {
        int32_t type = 0;
        int32_t level = 0;
    };
    // Units that are alike.
    struct SpawnUnit {
        std::string racestr; // as it is written; without one nobody comes
        int32_t level = 1;
        int32_t count = 1;
        std::vector<Item> itemlist;
        std::vector<Skill> skilllist; // none for all skills of the race
    };
    struct UnitTeam {
        Ref<SceneObject> objTeamSpawnPos; // where the first one stands
        std::vector<SpawnUnit> unitList;
        void authored(Authored& fields);
    };

    std::vector<UnitTeam> unitTeamList; // the black team, the white team

    void Init(OfflineBattle& battle) { battle_ = &battle; }
    void Forget(); // the battle goes

    // Reads the scripts again, and takes earlier units away first. A script that cannot be read throws, and
    // changes nothing.
    void CreateUnits();
    void ClearUnits();
    void FightUnits(); // also those who come later, until units are created anew

    static int32_t GetIndexToTeamFlag(std::size_t index); // the first two are enemies
    // Has all but the hero fight by themselves from now on.
    static void letFight(OfflineBattle& battle);
    COMPONENT

private:
    static std::vector<SpawnUnit> LoadData(std::size_t team);
    std::shared_ptr<MonsterInfo> describe(const SpawnUnit& unit) const;
    Routine CoFightUnitsCheck();

    OfflineBattle* battle_ = nullptr;
    Running coFightUnitsCheck_;
};

} // namespace game
