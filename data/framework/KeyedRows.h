#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/framework/IData.h"
#include "data/framework/KeyHandler.h"

namespace game {

[[noreturn]] void throwNullKey();

// Rows by key, whatever their type: the part of a table that compiles once for each type of key. DataTable.h
// has the rows' type on top. Rows that are removed stay in memory as long as it, since others hold them.
template <class Key>
class KeyedRows {
public:
    using Row = IData<Key>;

    KeyedRows();
    ~KeyedRows();
    KeyedRows(const KeyedRows&) = delete;
    KeyedRows& operator=(const KeyedRows&) = delete;

    const Dictionary<Key, Row*>& byKey() const { return rows_; }
    std::vector<Key> ids() const;
    std::vector<IData<>*> all() const;

    // Throws for a row without a key and for a key that is there already.
    void add(std::unique_ptr<Row> row);
    // The same for a row whose owner `keep` has been given.
    void add(Row& row);
    void addUnder(const Key& key, Row* row);
    void keep(std::shared_ptr<void> rows);

    void clear() { rows_.clear(); }
    void reserve(std::size_t count);

    template <class K>
    void remove(const K& key) {
        rows_.remove(key);
    }

private:
    Dictionary<Key, Row*> rows_;
    std::vector<std::shared_ptr<void>> owners_;
};

template <class Key>
KeyedRows<Key>::KeyedRows() = default;

template <class Key>
KeyedRows<Key>::~KeyedRows() = default;

template <class Key>
std::vector<Key> KeyedRows<Key>::ids() const {
    std::vector<Key> ids;
    ids.reserve(rows_.size());
    for (const auto& [key, row] : rows_) ids.push_back(row->GetId());
    return ids;
}

template <class Key>
std::vector<IData<>*> KeyedRows<Key>::all() const {
    std::vector<IData<>*> rows;
    rows.reserve(rows_.size());
    for (const auto& [key, row] : rows_) rows.push_back(row);
    return rows;
}

template <class Key>
void KeyedRows<Key>::add(std::unique_ptr<Row> row) {
    Row& added = *row;
    keep(std::move(row));
    add(added);
}

template <class Key>
void KeyedRows<Key>::add(Row& row) {
    const Key key = row.GetId();
    if (KeyHandler<Key>::IsKeyNull(key)) throwNullKey();
    addUnder(key, &row);
}

template <class Key>
void KeyedRows<Key>::addUnder(const Key& key, Row* row) {
    rows_.add(key, row);
}

template <class Key>
void KeyedRows<Key>::keep(std::shared_ptr<void> rows) {
    owners_.push_back(std::move(rows));
}

template <class Key>
void KeyedRows<Key>::reserve(std::size_t count) {
    rows_.reserve(count);
}

// Most tables have one of these keys: KeyedRows.cpp has the code for them.
extern template class KeyedRows<std::string>;
extern template class KeyedRows<int32_t>;
extern template class KeyedRows<ItemType>;
extern template class KeyedRows<RaceType>;

} // namespace game
