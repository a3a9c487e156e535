#include "data/framework/KeyValueTablePatch.h"

#include "core/generic/Type.h"
#include "data/framework/ILoader.h"
#include "data/framework/KeyValueTable.h"
#include "sync/SynchronizerMem.h"

namespace game {

KeyValueTablePatch::KeyValueTablePatch(const KeyValueTable& table)
    : ITablePatch(Type::named(typeid(table)).name, SynchronizerMem::Save(table)) {}

void KeyValueTablePatch::Apply(ITableBase& table) const {
    const std::unique_ptr<ITableBase> values = Data::GetLoader(typeid(table))->loadBinary(Buf);
    SynchronizerMem::Replace(*values, table);
}

} // namespace game
