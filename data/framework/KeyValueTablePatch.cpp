/*
 * Keeps a table's state as the bytes that SynchronizerMem writes, and replays them into another
 * table through that table's own sync.
 */
#include "data/framework/KeyValueTablePatch.h"

#include "core/generic/Type.h"
#include "data/framework/ILoader.h"
#include "data/framework/KeyValueTable.h"
#include "sync/SynchronizerMem.h"

namespace game {

KeyValueTablePatch::KeyValueTablePatch(const KeyValueTable& table)
    : ITablePatch(Type::named(typeid(table)).name, SynchronizerMem::Save(table)) {}

void KeyValueTablePatch::Apply(ITableBase& table) const {
    // A throw here comes before the sync below, so unreadable bytes do not reach the table.
    Data::GetLoader(typeid(table))->loadBinary(Buf); // throws for what cannot be read
    SynchronizerMem s(Buf);
    s.clearsAbsent = true;
    table.sync(s);
}

} // namespace game
