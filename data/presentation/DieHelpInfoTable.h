#pragma once

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// Where a character has died.
GAME_ENUM(DieHelpInfoType, None, WorldBoss, FieldBoss, GuildBoss, InfTowerPet, InfTowerVehicle, DailyQuest,
          DailyBoss)

// The images of a card with advice for a character that has died. Its texts are named after the type.
class DieHelpInfoData : public CSVTableData, public IData<DieHelpInfoType> {
public:
    DieHelpInfoType type = DieHelpInfoType::None;
    TexturePath mainimg;
    TexturePath iconimg;

    DieHelpInfoType GetId() const override { return type; }
    void SetId(DieHelpInfoType value) override { type = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class DieHelpInfoTable : public DataTable<DieHelpInfoData, DieHelpInfoType> {};

} // namespace game
