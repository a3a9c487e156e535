#pragma once

#include <utility>

#include "core/containers/HashTable.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"

namespace game {

namespace internal {
template <class K, class V>
const K& pairKey(const std::pair<K, V>& entry) {
    return entry.first;
}

template <class K>
[[noreturn]] void throwSameKey(const K& key) {
    std::string message = "An item with the same key has already been added.";
    if constexpr (std::is_enum_v<K>) {
        message += " Key: " + toText(static_cast<std::underlying_type_t<K>>(key));
    } else if constexpr (std::constructible_from<FormatArg, const K&>) {
        message += " Key: " + toText(key);
    }
    throw ArgumentException(message);
}
} // namespace internal

// A dictionary whose order shows, on the wire or in walks: entries stand in the order in which they were
// added, but a new one takes the place that was vacated last. Texts are looked up by anything that reads as a
// text. Walks give pairs, `for (const auto& [key, value] : dictionary)`; a key is not changed in place.
// Adding moves the values: keep no reference over it.
template <class K, class V>
class Dictionary {
    using Table = internal::HashTable<std::pair<K, V>, K, &internal::pairKey<K, V>>;

public:
    using key_type = K;
    using mapped_type = V;
    using value_type = std::pair<K, V>;
    using iterator = typename Table::iterator;
    using const_iterator = typename Table::const_iterator;

    Dictionary() = default;
    Dictionary(std::initializer_list<value_type> entries) {
        for (const value_type& entry : entries) add(entry.first, entry.second);
    }

    std::size_t size() const { return table_.size(); }
    bool empty() const { return table_.empty(); }
    iterator begin() { return table_.begin(); }
    iterator end() { return table_.end(); }
    const_iterator begin() const { return table_.begin(); }
    const_iterator end() const { return table_.end(); }

    // The value under the key, or null.
    template <class Key>
    V* find(const Key& key) {
        value_type* entry = table_.find(key);
        return entry ? &entry->second : nullptr;
    }
    template <class Key>
    const V* find(const Key& key) const {
        const value_type* entry = table_.find(key);
        return entry ? &entry->second : nullptr;
    }
    template <class Key>
    bool contains(const Key& key) const {
        return table_.find(key) != nullptr;
    }

    // Throws for a key that is already there.
    V& add(K key, V value) {
        value_type entry(std::move(key), std::move(value));
        value_type* const added = table_.tryInsert(std::move(entry));
        if (!added) internal::throwSameKey(entry.first);
        return added->second;
    }

    // The value under the key, a default one when the key is new.
    V& operator[](const K& key) {
        value_type* entry = table_.find(key);
        return entry ? entry->second : table_.insert({key, V{}}).second;
    }

    template <class Key>
    bool remove(const Key& key) {
        return table_.remove(key);
    }
    void clear() { table_.clear(); }
    void reserve(std::size_t count) { table_.reserve(count); }

    // Equal when they hold the same entries, in whatever order.
    friend bool operator==(const Dictionary& a, const Dictionary& b) {
        if (a.size() != b.size()) return false;
        for (const auto& [key, value] : a) {
            const V* other = b.find(key);
            if (!other || !(*other == value)) return false;
        }
        return true;
    }

private:
    Table table_;
};

} // namespace game
