/*
 * Syncs a vehicle's fields, reads its price and fatigue limit from its table row, and describes
 * its database table.
 */
#include "records/team/pets/VehicleSchemaBase.h"

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/pets/VehicleTable.h"
#include "records/base/DbTable.h"
#include "sync/ISynchronizer.h"

namespace game {

void VehicleSchemaBase::doSync(ISynchronizer& s) {
    s.sync("type", type);
    s.sync("fatigue", fatigue);
    s.sync("grade", grade);
    s.sync("lastUpdateTick", lastUpdateTick);
    s.sync("periodEndTime", periodEndTime);
    s.sync("level", level);
    s.sync("exp", exp);
    s.sync("flag", flag);
    // The cached row belongs to the type held before reading, so it is dropped here and found anew
    // on the next data().
    if (s.reading()) data_ = {};
}

const VehicleData* VehicleSchemaBase::data() const {
    return data_.Get(type.get(), Data::GetTable<VehicleTable>());
}

bool VehicleSchemaBase::IsRebuyable() const {
    const VehicleData* const row = data();
    // The price goes by the grade of the table row, not by the vehicle's own grade field, which
    // may differ.
    return row && hasPrice(RewardItem::Type::Vehicle, row->grade);
}

float VehicleSchemaBase::maxFatigue() const {
    const VehicleData* const row = data();
    // Without a row the limit is 1, not 0.
    return row ? row->maxFatigue : 1;
}

std::string VehicleSchemaBase::ToString() const {
    return format("{0} {1} {2} {3}", Id, type, fatigue, grade);
}

// Extends the table description of the base class by a key on type, working on a local copy.
DbTable VehicleSchemaBase::dbTable() {
    DbTable table = IRebuyable::dbTable();
    table.keys.push_back("type");
    return table;
}

} // namespace game
