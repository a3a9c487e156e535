/*
 * Finds, adds and removes items by key. A key's hash picks a bucket, which holds the place of the
 * first slot of a chain; slots name each other by place and not by pointer, so slots_ can grow and
 * move without breaking a chain. Adding takes a freed slot before it appends one, and doubles the
 * buckets once there are as many items as buckets. Iteration walks the slots themselves, so its
 * order follows their places.
 */
#pragma once

#include <bit>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/containers/KeyHash.h"

namespace game::internal {

// The common store of Dictionary and HashSet: items in a row, found through chains that start in buckets.
// The places of removed items form a chain of their own, the last one first.
template <class Item, class Key, const Key& (*keyOf)(const Item&)>
class HashTable {
    struct Slot {
        Item item;
        // Kept so that rehash() needs no key and a search can pass over most other keys without
        // comparing them.
        uint32_t hash;
        int32_t next; // in the chain, or in the chain of free places
        bool used;
    };

    template <class SlotPointer, class Value>
    class Iterator {
    public:
        using value_type = Item;
        using difference_type = std::ptrdiff_t;
        using reference = Value&;
        using pointer = Value*;
        using iterator_category = std::forward_iterator_tag;

        Iterator() = default;
        // A first slot that is free is skipped here already, so that begin() of a table without
        // items equals end().
        Iterator(SlotPointer at, SlotPointer end) : at_(at), end_(end) { skipFree(); }
        Value& operator*() const { return at_->item; }
        Value* operator->() const { return &at_->item; }
        Iterator& operator++() {
            ++at_;
            skipFree();
            return *this;
        }
        Iterator operator++(int) {
            Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator& other) const { return at_ == other.at_; }

    private:
        void skipFree() {
            while (at_ != end_ && !at_->used) ++at_;
        }
        SlotPointer at_ = nullptr;
        SlotPointer end_ = nullptr;
    };

public:
    using iterator = Iterator<Slot*, Item>;
    using const_iterator = Iterator<const Slot*, const Item>;

    std::size_t size() const { return size_; }
    bool empty() const { return size_ == 0; }
    iterator begin() { return {slots_.data(), slots_.data() + slots_.size()}; }
    iterator end() { return {slots_.data() + slots_.size(), slots_.data() + slots_.size()}; }
    const_iterator begin() const { return {slots_.data(), slots_.data() + slots_.size()}; }
    const_iterator end() const { return {slots_.data() + slots_.size(), slots_.data() + slots_.size()}; }

    void clear() {
        slots_.clear();
        buckets_.clear();
        size_ = 0;
        // The chain of free places must go with the slots, or the next insert would use a place
        // that is gone.
        free_ = none;
    }

    void reserve(std::size_t count) {
        slots_.reserve(count);
        // Rounded up since bucketOf() needs a power of two: 100 items get 128 buckets. The buckets
        // never become fewer here.
        if (count > buckets_.size()) rehash(std::bit_ceil(count));
    }

    template <class Other>
    Item* find(const Other& key) {
        return const_cast<Item*>(std::as_const(*this).find(key));
    }

    template <class Other>
    const Item* find(const Other& key) const {
        return buckets_.empty() ? nullptr : find(key, hashOf(key));
    }

    // The item's key must not be there yet.
    Item& insert(Item item) {
        const uint32_t hash = hashOf(keyOf(item));
        return insert(std::move(item), hash);
    }

    // Null when the item's key is there already; the item is whole then.
    Item* tryInsert(Item&& item) {
        const uint32_t hash = hashOf(keyOf(item));
        // Without buckets there is no chain to search, and bucketOf() would give a place outside
        // the vector.
        if (!buckets_.empty() && find(keyOf(item), hash)) return nullptr;
        return &insert(std::move(item), hash);
    }

    template <class Other>
    bool remove(const Other& key) {
        if (buckets_.empty()) return false;
        const uint32_t hash = hashOf(key);
        // Walks the links rather than the slots: `link` points to the bucket or to the `next` that
        // leads to the slot, so the first of a chain is taken out like all others.
        for (int32_t* link = &buckets_[bucketOf(hash)]; *link != none; link = &slots_[*link].next) {
            Slot& slot = slots_[*link];
            if (slot.hash != hash || !(keyOf(slot.item) == key)) continue;
            const int32_t place = *link;
            *link = slot.next;
            // The slot stays in the row, so the old item is replaced by an empty one to let go of
            // what it holds.
            slot.item = Item{};
            slot.used = false;
            // After places 2 and then 5 are removed, free_ is 5, slot 5 leads to 2, and the next
            // insert takes 5.
            slot.next = free_;
            free_ = place;
            --size_;
            return true;
        }
        return false;
    }

private:
    static constexpr int32_t none = -1;

    template <class Other>
    static uint32_t hashOf(const Other& key) {
        // Text is hashed as a view, so a search by literal or view builds no string.
        if constexpr (std::is_same_v<Key, std::string>) {
            return static_cast<uint32_t>(KeyHash::of(std::string_view(key)));
        } else {
            return static_cast<uint32_t>(KeyHash::of(std::hash<Key>()(key)));
        }
    }

    template <class Other>
    const Item* find(const Other& key, uint32_t hash) const {
        for (int32_t i = buckets_[bucketOf(hash)]; i != none; i = slots_[i].next) {
            if (slots_[i].hash == hash && keyOf(slots_[i].item) == key) return &slots_[i].item;
        }
        return nullptr;
    }

    // Appending can move the slots, which ends the use of earlier item pointers and iterators.
    Item& insert(Item&& item, uint32_t hash) {
        // Comes before link(), which needs a bucket. The fifth item finds 4 buckets full and makes
        // them 8.
        if (size_ >= buckets_.size()) rehash(buckets_.empty() ? 4 : buckets_.size() * 2);
        int32_t place = free_;
        if (place == none) {
            place = static_cast<int32_t>(slots_.size());
            slots_.emplace_back(std::move(item), hash, none, true);
        } else {
            // Read before the slot is overwritten, or the rest of the free chain would be lost.
            free_ = slots_[place].next;
            slots_[place] = {std::move(item), hash, none, true};
        }
        link(place);
        ++size_;
        return slots_[place].item;
    }

    // The mask equals a remainder for a power of two: with 8 buckets, hash 29 goes to 5. There
    // must be at least one bucket.
    std::size_t bucketOf(uint32_t hash) const { return hash & (buckets_.size() - 1); }

    // Puts the slot at the front of its chain. Its hash must be set already.
    void link(int32_t place) {
        int32_t& bucket = buckets_[bucketOf(slots_[place].hash)];
        slots_[place].next = bucket;
        bucket = place;
    }

    void rehash(std::size_t bucketCount) {
        buckets_.assign(bucketCount, none);
        for (std::size_t i = 0; i < slots_.size(); ++i) {
            // Free slots are passed over because their `next` belongs to the free chain.
            if (slots_[i].used) link(static_cast<int32_t>(i));
        }
    }

    // Its length counts the free places too; size_ counts only the used ones.
    std::vector<Slot> slots_;
    std::vector<int32_t> buckets_; // a power of two of them
    std::size_t size_ = 0;
    int32_t free_ = none;
};

} // namespace game::internal
