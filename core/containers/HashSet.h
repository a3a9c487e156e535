/*
 * Holds distinct keys in one hash table whose entries serve as their own keys. Adding, removing
 * and lookup go to that table, which refuses a second equal key. Walks give const iterators only,
 * so a stored key is not changed under its hash.
 */
#pragma once

#include <initializer_list>

#include "core/containers/HashTable.h"

namespace game {

namespace internal {
template <class K>
const K& itself(const K& key) {
    return key;
}
} // namespace internal

// A set whose order shows: see Dictionary.
template <class K>
class HashSet {
    using Table = internal::HashTable<K, K, &internal::itself<K>>;

public:
    using key_type = K;
    using value_type = K;
    using const_iterator = typename Table::const_iterator;

    HashSet() = default;
    HashSet(std::initializer_list<K> keys) {
        // The result is ignored, so repeats are dropped: {1, 2, 1} gives two keys.
        for (const K& key : keys) add(key);
    }

    std::size_t size() const { return table_.size(); }
    bool empty() const { return table_.empty(); }
    const_iterator begin() const { return table_.begin(); }
    const_iterator end() const { return table_.end(); }

    template <class Key>
    bool contains(const Key& key) const {
        return table_.find(key) != nullptr;
    }

    // False for a key that is already there.
    bool add(K key) { return table_.tryInsert(std::move(key)) != nullptr; }

    template <class Key>
    bool remove(const Key& key) {
        return table_.remove(key);
    }
    void clear() { table_.clear(); }
    void reserve(std::size_t count) { table_.reserve(count); }

    friend bool operator==(const HashSet& a, const HashSet& b) {
        if (a.size() != b.size()) return false;
        // Keys are distinct, so with equal sizes one direction suffices: {1, 2} against {1, 3}
        // fails at 2.
        for (const K& key : a) {
            if (!b.contains(key)) return false;
        }
        return true;
    }

private:
    Table table_;
};

} // namespace game
