#pragma once

#include "core/containers/Dictionary.h"
#include "core/pools/ObjectPoolInternal.h"

namespace game {

// Scratch dictionaries, as ListPool, but with one pool for the process: use it from the main thread only.
template <class K, class V>
class DictionaryPool {
public:
    static Dictionary<K, V> Get() { return pool().Get(); }

    static void Release(Dictionary<K, V>&& toRelease) {
        toRelease.clear();
        pool().Release(std::move(toRelease));
    }

private:
    static ObjectPoolInternal<Dictionary<K, V>>& pool() {
        static ObjectPoolInternal<Dictionary<K, V>> pool;
        return pool;
    }
};

} // namespace game
