#pragma once

#include <memory>

#include "client/skills/pets/CompanionDescWidget.h"

namespace game {

class MonsterInfo;
class PetData;
class PetSchemaBase;
class VehicleData;
class VehicleSchemaBase;

class PetDescWidget : public CompanionDescWidget {
public:
    Ref<Label> tmp_skilldesc; // what its skills do, once more

    void Set(std::shared_ptr<const PetSchemaBase> pet); // of anybody
    void Set(const PetData& kind);                      // one that nobody has

    void DoInvalidate() override;
    COMPONENT

private:
    std::shared_ptr<const PetSchemaBase> pet_;
    std::shared_ptr<MonsterInfo> monster_;
};

class VehicleDescWidget : public CompanionDescWidget {
public:
    Ref<Label> tmp_speed, tmp_speed_desc; // how fast it is, in both

    void Set(std::shared_ptr<const VehicleSchemaBase> vehicle);
    void Set(const VehicleData& kind);

    void DoInvalidate() override;
    COMPONENT

private:
    std::shared_ptr<const VehicleSchemaBase> vehicle_;
};

} // namespace game
