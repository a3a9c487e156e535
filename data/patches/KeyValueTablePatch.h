#pragma once

#include "data/patches/ITablePatch.h"

namespace game {

class KeyValueTable;

// All values of a table that is a single record.
class KeyValueTablePatch final : public ITablePatch {
public:
    using ITablePatch::ITablePatch;
    explicit KeyValueTablePatch(const KeyValueTable& table);

    void Apply(ITableBase& table) const override;
};

} // namespace game
