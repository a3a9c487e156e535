#pragma once

#include "core/pools/ObjectPoolInternal.h"

namespace game {

// Scratch lists for code that runs every frame: they come empty and keep the room they had grown to. Each
// thread has a pool of its own. ListPooled gives its list back by itself.
template <class T>
class ListPool {
public:
    static std::vector<T> Get() { return pool().Get(); }

    static void Release(std::vector<T>&& toRelease) {
        toRelease.clear();
        pool().Release(std::move(toRelease));
    }

private:
    static ObjectPoolInternal<std::vector<T>>& pool() {
        thread_local ObjectPoolInternal<std::vector<T>> pool;
        return pool;
    }
};

} // namespace game
