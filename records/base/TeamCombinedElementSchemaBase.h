#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// A row that each character has once for each sub key, such as an item type, a skill or a quick slot.
template <class SubId>
class TeamCombinedElement : public ISyncObjectNullable, public ISchema {
public:
    uint64_t teamId = 0;
    SubId subId{};

    TeamCombinedElement() = default;
    TeamCombinedElement(uint64_t teamId, SubId subId) : teamId(teamId), subId(std::move(subId)) {}

    void sync(ISynchronizer& s) final;
    RowCondition QueryWhere() const override;
    static RowCondition BuildUniqueWhere(uint64_t teamId, const SubId& subId);
    static RowCondition BuildAllWhere(uint64_t teamId);
    static DbTable dbTable();

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

using TeamCombinedElementSchemaBase = TeamCombinedElement<int32_t>;
using TeamCombinedElementSchemaBase_String = TeamCombinedElement<Text>;
using TeamCombinedElementSchemaBase_ULong = TeamCombinedElement<uint64_t>;

} // namespace game
