#pragma once

#include <cstdint>

#include "core/pools/DictionaryPool.h"
#include "core/pools/PooledContainer.h"

namespace game {

// A scratch dictionary that goes back to DictionaryPool when its scope ends.
template <class K, class V>
class DictionaryPooled : public PooledContainer<DictionaryPool<K, V>> {
public:
    using PooledContainer<DictionaryPool<K, V>>::PooledContainer;

    Dictionary<K, V>& GetDictionary() { return **this; }

    int32_t Count() const { return static_cast<int32_t>(this->container_.size()); }
    // Throws for a key that is already there.
    void Add(K key, V value) { GetDictionary().add(std::move(key), std::move(value)); }
    bool ContainsKey(const K& key) const { return this->container_->contains(key); }
};

} // namespace game
