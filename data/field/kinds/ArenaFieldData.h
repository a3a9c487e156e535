#pragma once

#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"

namespace game {

// Where two characters fight each other.
class ArenaFieldData : public FieldData {
public:
    bool isVehicleRidable() const override { return false; }
    bool canExit() const override { return false; }
    ContentType GetContentType() const override { return ContentType::Battle_Arena; }
};

} // namespace game
