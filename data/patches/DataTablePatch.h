#pragma once

#include <typeinfo>

#include "data/framework/IData.h"
#include "data/patches/ITablePatch.h"

namespace game {

// New and changed rows. It takes none away.
class DataTablePatch final : public ITablePatch {
public:
    using ITablePatch::ITablePatch;
    DataTablePatch(const std::type_info& tableType, const std::vector<IData<>*>& rows);

    void Apply(ITableBase& table) const override;
};

} // namespace game
