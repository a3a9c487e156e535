/*
 * Walks a dictionary of shared pointers as plain `const Row*`, so that a loop sees neither keys
 * nor ownership. The range and its iterators own nothing: they rely on the dictionary staying
 * alive and on its iterators staying valid.
 */
#pragma once

#include <cstddef>
#include <iterator>
#include <memory>

#include "core/containers/Dictionary.h"

namespace game {

// The rows of a table as `const Row*`, in the table's order.
template <class Key, class Row>
class RowRange {
    using Rows = Dictionary<Key, std::shared_ptr<Row>>;

public:
    using value_type = const Row*;

    class iterator {
    public:
        using value_type = const Row*;
        using difference_type = std::ptrdiff_t;
        using reference = const Row*;
        using pointer = void;
        using iterator_category = std::input_iterator_tag; // for algorithms; it may be walked again

        iterator() = default;
        explicit iterator(typename Rows::const_iterator at) : at_(at) {}
        // Lends the row without sharing its ownership. The end position must not be dereferenced.
        const Row* operator*() const { return at_->second.get(); }
        iterator& operator++() {
            ++at_;
            return *this;
        }
        // Wraps the position from before the step, while this iterator moves on.
        iterator operator++(int) { return iterator(at_++); }
        bool operator==(const iterator&) const = default;

    private:
        typename Rows::const_iterator at_;
    };
    using const_iterator = iterator;

    explicit RowRange(const Rows& rows) : rows_(&rows) {}
    iterator begin() const { return iterator(rows_->begin()); }
    iterator end() const { return iterator(rows_->end()); }
    std::size_t size() const { return rows_->size(); }
    bool empty() const { return rows_->empty(); }

private:
    // A pointer rather than a reference, so that ranges can be assigned.
    const Rows* rows_;
};

} // namespace game
