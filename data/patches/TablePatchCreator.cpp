/*
 * Compares two sets of tables, packs the differences into bytes and applies such bytes to the
 * loaded tables. Differences are found by comparing what the objects serialize to. BuildBuf and
 * ParsePatch must keep the same layout: a count, then a name and a byte block for each patch. The
 * kind of a patch is not sent, so the receiver derives it from the type of its own table of that
 * name. ApplyPatch leaves a stamp that HasPatched compares with the one in Data.
 */
#include "data/patches/TablePatchCreator.h"

#include "core/ids/Uid.h"
#include "data/framework/Data.h"
#include "data/framework/IDataTable.h"
#include "data/framework/KeyValueTable.h"
#include "data/loading/ILoader.h"
#include "data/patches/DataTablePatch.h"
#include "data/patches/KeyValueTablePatch.h"
#include "sync/SynchronizerEqualChecker.h"

namespace game::TablePatchCreator {

std::vector<Patch> CreatePatch(const Tables& oldTables, const Tables& newTables) {
    std::vector<Patch> patches;
    for (const auto& loader : Data::loaders) {
        const auto oldTable = oldTables.find(loader->tableType());
        const auto newTable = newTables.find(loader->tableType());
        if (oldTable == oldTables.end() || newTable == newTables.end()) continue;
        if (Patch patch = DoCreatePatch(*oldTable->second, *newTable->second)) {
            patches.push_back(std::move(patch));
        }
    }
    return patches;
}

Patch DoCreatePatch(const ITableBase& oldTable, const ITableBase& newTable) {
    if (const auto* const values = dynamic_cast<const KeyValueTable*>(&oldTable)) {
        // The cast to a reference throws std::bad_cast when the two tables are of different kinds.
        return DoCreatePatchKeyValueTable(*values, dynamic_cast<const KeyValueTable&>(newTable));
    }
    if (const auto* const rows = dynamic_cast<const IDataTable*>(&oldTable)) {
        return DoCreatePatchDataTable(*rows, dynamic_cast<const IDataTable&>(newTable));
    }
    return nullptr;
}

Patch DoCreatePatchKeyValueTable(const KeyValueTable& oldTable, const KeyValueTable& newTable) {
    return AreEquals(oldTable, newTable) ? nullptr : std::make_unique<KeyValueTablePatch>(newTable);
}

Patch DoCreatePatchDataTable(const IDataTable& oldTable, const IDataTable& newTable) {
    std::vector<IData<>*> changed;
    for (IData<>* row : newTable.GetAll()) {
        // With old ids 1 and 2 and new ids 2 and 3, row 3 goes in, row 2 only if its content
        // differs, and row 1 leaves no trace.
        const IData<>* const oldRow = oldTable.FindSameId(*row);
        if (!oldRow || !AreEquals(*oldRow, *row)) changed.push_back(row);
    }
    // The rows still belong to newTable. The constructor serializes them at once, so the patch
    // keeps no pointer to them.
    return changed.empty() ? nullptr : std::make_unique<DataTablePatch>(typeid(oldTable), changed);
}

bool AreEquals(const ISyncObject& a, const ISyncObject& b) {
    return SynchronizerEqualChecker::CheckEqual(a, b, 10240);
}

std::vector<uint8_t> BuildBuf(const std::vector<Patch>& patches) {
    SynchronizerMem s(20480);
    int32_t count = static_cast<int32_t>(patches.size());
    s.sync("patchCount", count);
    for (const Patch& patch : patches) {
        std::string tableName = patch->TableName;
        List<uint8_t> buf = patch->Buf;
        s.sync("tableName", tableName);
        s.syncbytes("patchBuf", buf);
    }
    return s.getBuffer();
}

std::vector<Patch> ParsePatch(std::span<const uint8_t> buf) {
    SynchronizerMem s(buf);
    int32_t count = 0;
    s.sync("patchCount", count);
    std::vector<Patch> patches;
    for (; count > 0; --count) {
        std::string tableName;
        ByteSegment patchBuf; // which a byte array looks like too, but that may be cut off
        s.sync("tableName", tableName);
        s.sync("patchBuf", patchBuf, true);
        // The bytes are copied into a vector here, so the patch does not depend on buf after
        // parsing.
        if (Patch patch = DoCreatePatch(tableName, {patchBuf.begin(), patchBuf.end()})) {
            patches.push_back(std::move(patch));
        }
    }
    return patches;
}

Patch DoCreatePatch(const std::string& tableName, std::vector<uint8_t> buf) {
    const ITableBase* const table = Data::GetTable(tableName);
    if (dynamic_cast<const KeyValueTable*>(table)) {
        return std::make_unique<KeyValueTablePatch>(tableName, std::move(buf));
    }
    if (dynamic_cast<const IDataTable*>(table)) {
        return std::make_unique<DataTablePatch>(tableName, std::move(buf));
    }
    return nullptr;
}

static uint64_t patchedLoad = 0; // the LoadStamp of the tables that were patched last

void ApplyPatch(const std::vector<Patch>& patches) {
    // Set before the loop, so an empty list counts as patched too.
    patchedLoad = Data::dataloadedUid;
    for (const Patch& patch : patches) {
        ITableBase* const table = Data::GetTable(patch->TableName);
        if (!table) continue;
        patch->Apply(*table);
        table->OnPostLoadData(false);
        // Both stamps move together after each patch, so HasPatched stays true when a later patch
        // throws. It turns false once dataloadedUid gets another value elsewhere.
        patchedLoad = Data::dataloadedUid = Uid::genUnique(); // what was made of the old rows is out of date
    }
}

bool HasPatched() {
    return Data::inited && patchedLoad == Data::dataloadedUid;
}

} // namespace game::TablePatchCreator
