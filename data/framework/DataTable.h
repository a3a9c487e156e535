#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/json/JsonMembers.h"
#include "data/framework/IDataTable.h"
#include "data/framework/RowMap.h"

namespace game {

// A table of rows by key:
//
//     class PetTable : public DataTable<PetData, std::string> {};
//
//     if (const PetData* pet = table->Get(petId)) ...
//     for (const PetData* pet : table->GetAll()) ...
//
// It owns its rows, and they stay where they are as long as the table, removed ones too: everybody else holds
// `const Row*`. Once it is loaded all threads may read it, without locks.
template <class DataType, class KeyType>
class DataTable : public IDataTable {
public:
    using Row = DataType;
    using Key = KeyType;
    JSON_MEMBERS(datas)

    // The row under the key, or null. No row has the key that stands for none: an absent text, no race.
    template <class K>
    const DataType* Get(const K& key) const {
        if (KeyHandler<KeyType>::IsKeyNull(key)) return nullptr;
        return datas.find(key);
    }

    // Throws for the key that stands for none, as Remove and Add do.
    template <class K>
    bool ContainsKey(const K& key) const {
        if (KeyHandler<KeyType>::IsKeyNull(key)) throwNullKey();
        return datas.byKey().contains(key);
    }

    // In the order in which the rows were added, but a new row takes the place that was vacated last. The
    // rows are not copied: don't add or remove any meanwhile.
    RowRange<KeyType, const DataType> GetAll() const {
        return RowRange<KeyType, const DataType>(datas.byKey());
    }
    std::vector<KeyType> getIds() const { return datas.ids(); }

    int32_t Count() const { return static_cast<int32_t>(datas.byKey().size()); }
    int32_t GetDataCount() const { return Count(); }
    // How many pass `check(key, row)`.
    template <class Check>
    int32_t GetDataCount(Check&& check) const {
        int32_t count = 0;
        for (const auto& [key, row] : datas.byKey()) {
            count += check(key, static_cast<const DataType&>(*row)) ? 1 : 0;
        }
        return count;
    }

    // Throws for a row without a key and for a key that is there already.
    void Add(std::unique_ptr<DataType> data) { datas.add(std::move(data)); }
    void Add(std::unique_ptr<IData<>> data) final {
        auto* const row = dynamic_cast<DataType*>(data.get());
        if (!row) throwWrongRow();
        data.release();
        datas.add(std::unique_ptr<DataType>(row));
    }

    // Does nothing for a key that is not there.
    template <class K>
    void Remove(const K& key) {
        if (KeyHandler<KeyType>::IsKeyNull(key)) throwNullKey();
        datas.remove(key);
    }

    IData<>* FindSameId(const IData<>& d2) const final { return const_cast<DataType*>(Get(keyOf(d2))); }
    bool HasKey(const IData<>& row) const final { return !KeyHandler<KeyType>::IsKeyNull(keyOf(row)); }

    std::type_index GetDataType() const final { return typeid(DataType); }

    // What CachedData asks of a table.
    static bool IsValid(const DataType* data) { return data != nullptr; }
    template <class K>
    const DataType* LoadData(const K& key) const {
        return Get(key);
    }

protected:
    RowMap<KeyType, DataType> datas;

private:
    static KeyType keyOf(const IData<>& row) {
        const auto* const typed = dynamic_cast<const IData<KeyType>*>(&row);
        if (!typed) throwWrongRow();
        return typed->GetId();
    }
    std::vector<IData<>*> allRows() const final { return datas.all(); }
    std::unique_ptr<IData<>> createRow() const final { return std::make_unique<DataType>(); }
    std::size_t rowSize() const final { return sizeof(DataType); }
    bool setRow(IData<>& row, CSVLineReader& reader) const final {
        if constexpr (requires(DataType & data) { data.Set(reader); }) {
            return static_cast<DataType&>(row).Set(reader);
        } else {
            return false; // no line has such rows
        }
    }

    void readRows(ISynchronizer& s, int32_t count) final {
        datas.clear();
        while (count > 0) {
            // Side by side they are quicker to read and to walk. The count may be wrong: there is never more
            // room made than for as many rows again as were read.
            const int32_t blockSize = std::min(count, std::max(Count(), 16));
            takeMemory(s, blockSize);
            datas.reserve(Count() + blockSize);
            const std::shared_ptr<DataType[]> block(new DataType[blockSize]);
            datas.keep(block);
            for (int32_t i = 0; i < blockSize; ++i) {
                block[i].sync(s);
                datas.add(block[i]);
            }
            count -= blockSize;
        }
    }
};

} // namespace game
