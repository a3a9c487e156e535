/*
 * Gives typed access to rows that the base class stores as IData<Key>*. Iteration and find cast
 * the stored pointers down to Row without a check at run time, so every row added must really be a
 * Row. JSON passes through a temporary dictionary of shared pointers: reading hands the ownership
 * of its rows to the base, while writing only lends them.
 */
#pragma once

#include <cstddef>
#include <iterator>
#include <memory>

#include "data/framework/KeyedRows.h"

namespace game {

class JsonReader;
class JsonWriter;
template <class T>
struct JsonConverter;

// The rows of a table as `Row*`, in the table's order.
template <class Key, class Row>
class RowRange {
    using Rows = Dictionary<Key, IData<Key>*>;

public:
    using value_type = Row*;

    class iterator {
    public:
        using value_type = Row*;
        using difference_type = std::ptrdiff_t;
        using reference = Row*;
        using pointer = void;
        using iterator_category = std::input_iterator_tag; // for algorithms; it may be walked again

        iterator() = default;
        explicit iterator(typename Rows::const_iterator at) : at_(at) {}
        Row* operator*() const { return static_cast<Row*>(at_->second); }
        iterator& operator++() {
            ++at_;
            return *this;
        }
        iterator operator++(int) { return iterator(at_++); }
        bool operator==(const iterator&) const = default;

    private:
        typename Rows::const_iterator at_;
    };
    using const_iterator = iterator;

    // Keeps just the address, so the dictionary must outlive the range.
    explicit RowRange(const Rows& rows) : rows_(&rows) {}
    iterator begin() const { return iterator(rows_->begin()); }
    iterator end() const { return iterator(rows_->end()); }
    std::size_t size() const { return rows_->size(); }
    bool empty() const { return rows_->empty(); }

private:
    const Rows* rows_;
};

// The rows that a table owns:
//
//     for (PetData* pet : datas) ...
//     if (PetData* pet = datas.find(petId)) ...
template <class Key, class Row>
class RowMap : public KeyedRows<Key> {
    using Typed = Dictionary<Key, std::shared_ptr<Row>>;

public:
    template <class K>
    Row* find(const K& key) const {
        const auto* const row = this->byKey().find(key);
        return row ? static_cast<Row*>(*row) : nullptr;
    }
    // The RowRange is a temporary, but its iterators come from the dictionary itself and stay
    // usable after it is gone.
    auto begin() const { return RowRange<Key, Row>(this->byKey()).begin(); }
    auto end() const { return RowRange<Key, Row>(this->byKey()).end(); }

    // In JSON a dictionary of the rows by their keys.
    void ReadJson(JsonReader& reader) {
        Typed rows;
        // All rows are parsed before the old ones are dropped, so a throw from the converter
        // leaves the map as it was.
        JsonConverter<Typed>::ReadJson(reader, rows);
        // Empties only the dictionary. The old rows keep their owners, so pointers to them that
        // others hold remain valid.
        this->clear();
        for (auto& [key, row] : rows) {
            // The pointer must be taken before the move below, which leaves `row` null. The row is
            // filed under its JSON key, without asking its GetId.
            this->addUnder(key, row.get());
            this->keep(std::move(row));
        }
    }
    void WriteJson(JsonWriter& writer) const {
        Typed rows;
        for (const auto& [key, row] : this->byKey()) {
            // A shared pointer built on an empty owner points at the row but does not own it, so
            // the end of `rows` deletes nothing.
            rows.add(key, std::shared_ptr<Row>(std::shared_ptr<void>(), static_cast<Row*>(row)));
        }
        JsonConverter<Typed>::WriteJson(writer, rows);
    }
};

} // namespace game
