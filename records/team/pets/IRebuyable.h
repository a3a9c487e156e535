#pragma once

#include "core/containers/Maybe.h"
#include "data/items/GradeType.h"
#include "data/rewards/RewardItem.h"
#include "records/base/TeamUniqueElementSchemaBase.h"
#include "records/team/IPeriodItem.h"
#include "records/team/pets/PetVehicleFlag.h"

namespace game {

// A pet or vehicle, which its owner may exchange once for another draw.
class IRebuyable : public TeamUniqueElementSchemaBase, public IPeriodItem {
public:
    Text type; // the key of its table row
    int32_t level = 1;
    int32_t exp = 0;
    int32_t flag = 0; // PetVehicleFlag bits

    using TeamUniqueElementSchemaBase::TeamUniqueElementSchemaBase;

    int32_t GetLevel() const { return 10; } // the level that counts, whatever the row's own is

    void SetFlag(PetVehicleFlag f) { flag |= static_cast<int32_t>(f); }
    void UnsetFlag(PetVehicleFlag f) { flag &= ~static_cast<int32_t>(f); }
    bool GetFlag(PetVehicleFlag f) const { return (flag & static_cast<int32_t>(f)) > 0; }

    bool IsRebought() const { return GetFlag(PetVehicleFlag::Rebought); }
    void SetRebought() { SetFlag(PetVehicleFlag::Rebought); }
    // Whether there is a price for its exchange.
    virtual bool IsRebuyable() const = 0;

protected:
    template <class Row>
    static void copyAllButIds(const Row& from, Row& to) {
        const auto [id, owner] = std::pair(to.Id, to.teamId);
        to = from;
        to.Id = id;
        to.teamId = owner;
    }
    static bool hasPrice(RewardItem::Type type, GradeType grade);
};

} // namespace game
