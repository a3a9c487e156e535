/*
 * Carries all bytes of a single-record table and writes them over the live one. Apply saves the
 * current values first; when reading fails halfway, it reads them back and passes the exception
 * on.
 */
#include "data/patches/KeyValueTablePatch.h"

#include "core/generic/Type.h"
#include "data/framework/KeyValueTable.h"
#include "sync/SynchronizerMem.h"

namespace game {

KeyValueTablePatch::KeyValueTablePatch(const KeyValueTable& table)
    : ITablePatch(Type::named(typeid(table)).name, SynchronizerMem::Save(table)) {}

void KeyValueTablePatch::Apply(ITableBase& table) const {
    const auto read = [&](std::span<const uint8_t> values) {
        SynchronizerMem s(values);
        s.clearsAbsent = true;
        table.sync(s);
    };
    const std::vector<uint8_t> before = SynchronizerMem::Save(table);
    try {
        read(Buf);
    } catch (...) {
        read(before);
        throw;
    }
}

} // namespace game
