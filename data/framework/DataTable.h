#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/json/JsonMembers.h"
#include "data/framework/IDataTable.h"
#include "data/framework/KeyHandler.h"
#include "data/framework/RowRange.h"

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
        const auto* row = datas.find(key);
        return row ? row->get() : nullptr;
    }

    // Throws for the key that stands for none, as Remove and Add do.
    template <class K>
    bool ContainsKey(const K& key) const {
        if (KeyHandler<KeyType>::IsKeyNull(key)) throwNullKey();
        return datas.contains(key);
    }

    // In the order in which the rows were added, but a new row takes the place that was vacated last. The
    // rows are not copied: don't add or remove any meanwhile.
    RowRange<KeyType, DataType> GetAll() const { return RowRange(datas); }
    std::vector<KeyType> getIds() const {
        std::vector<KeyType> ids;
        ids.reserve(datas.size());
        for (const DataType* row : GetAll()) ids.push_back(row->GetId());
        return ids;
    }

    int32_t Count() const { return static_cast<int32_t>(datas.size()); }
    int32_t GetDataCount() const { return Count(); }
    // How many pass `check(key, row)`.
    template <class Check>
    int32_t GetDataCount(Check&& check) const {
        int32_t count = 0;
        for (const auto& [key, row] : datas) count += check(key, std::as_const(*row)) ? 1 : 0;
        return count;
    }

    // Throws for a row without a key and for a key that is there already.
    void Add(std::unique_ptr<DataType> data) { addRow(std::move(data)); }
    void Add(std::unique_ptr<IData<>> data) final {
        auto* const row = dynamic_cast<DataType*>(data.get());
        if (!row) throwWrongRow();
        data.release();
        addRow(std::shared_ptr<DataType>(row));
    }

    // Does nothing for a key that is not there.
    template <class K>
    void Remove(const K& key) {
        if (KeyHandler<KeyType>::IsKeyNull(key)) throwNullKey();
        if (auto* row = datas.find(key)) {
            removedRows_.push_back(std::move(*row));
            datas.remove(key);
        }
    }

    IData<>* FindSameId(const IData<>& d2) const final {
        const auto* const other = dynamic_cast<const IData<KeyType>*>(&d2);
        if (!other) throwWrongRow();
        return const_cast<DataType*>(Get(other->GetId()));
    }

    std::type_index GetDataType() const final { return typeid(DataType); }

    // What CachedData asks of a table.
    static bool IsValid(const DataType* data) { return data != nullptr; }
    template <class K>
    const DataType* LoadData(const K& key) const {
        return Get(key);
    }

protected:
    Dictionary<KeyType, std::shared_ptr<DataType>> datas;

private:
    void addRow(std::shared_ptr<DataType> data) {
        KeyType key = data->GetId();
        if (KeyHandler<KeyType>::IsKeyNull(key)) throwNullKey();
        datas.add(std::move(key), std::move(data));
    }

    std::vector<IData<>*> allRows() const final {
        std::vector<IData<>*> rows;
        rows.reserve(datas.size());
        for (const auto& [key, row] : datas) rows.push_back(row.get());
        return rows;
    }

    std::unique_ptr<IData<>> createRow() const final { return std::make_unique<DataType>(); }

    void readRows(ISynchronizer& s, int32_t count) final {
        for (auto& [key, row] : datas) removedRows_.push_back(std::move(row));
        datas.clear();
        datas.reserve(std::min(count, 30'000)); // the count may be wrong
        while (count > 0) {
            // Side by side they are quicker to read and to walk.
            const int32_t blockSize = std::min(count, 1000);
            const std::shared_ptr<DataType[]> block(new DataType[blockSize]);
            for (int32_t i = 0; i < blockSize; ++i) {
                block[i].sync(s);
                addRow({block, &block[i]});
            }
            count -= blockSize;
        }
    }

    std::vector<std::shared_ptr<DataType>> removedRows_;
};

} // namespace game
