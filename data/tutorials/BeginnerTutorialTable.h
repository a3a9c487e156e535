#pragma once

#include <cstdint>
#include <string>

#include "core/generic/EnumUtil.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/tutorials/TutorialInfoType.h"

namespace game {

class TeamInfo;
enum class ItemSlotType : int32_t;

// When a new character is offered a tutorial.
class BeginnerTutorialData : public CSVTableData, public IData<TutorialInfoType> {
public:
    GAME_NESTED_ENUM(Condition, SkillPoint, MasteryPoint, UnEnhancedEquip, NoVehicle, NoPet)

    TutorialInfoType Id = TutorialInfoType::None;
    bool disabled = false;
    Text rewardId;
    int32_t minLevel = 0;
    int32_t maxLevel = 0;
    List<Condition> conditions; // all have to hold

    std::string ToString() const { return EnumUtil<TutorialInfoType>::ToString(Id); }

    // Whether it is offered to a character now. Never once the character has passed it.
    bool Check(const TeamInfo& teamInfo) const;
    static bool DoCheckCondition(const TeamInfo& teamInfo, Condition condition);
    // The first armour slot with an item that is not strengthened, or None.
    static ItemSlotType FindUnEnhancedEquipItem(const TeamInfo& teamInfo);

    TutorialInfoType GetId() const override { return Id; }
    void SetId(TutorialInfoType value) override { Id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class BeginnerTutorialTable : public DataTable<BeginnerTutorialData, TutorialInfoType> {
public:
    // The first in the table that the character is offered, or null.
    const BeginnerTutorialData* GetAvailable(const TeamInfo& teamInfo) const;
};

} // namespace game
