#pragma once

#include <concepts>
#include <memory>

#include "core/pools/IFlushable.h"
#include "core/pools/ObjectPoolInternal.h"

namespace game {

// Reuses the objects of one class. One pool for the process: use it from the main thread only.
template <std::derived_from<IFlushable> T>
class ObjPool {
public:
    static std::shared_ptr<T> Get() {
        std::shared_ptr<T> object = pool().Get();
        if (!object) object = std::make_shared<T>();
        object->SetFlushed(false);
        return object;
    }

    // Does nothing for none and for an object that lies in the pool already.
    static void Release(const std::shared_ptr<T>& toRelease) {
        if (!toRelease || toRelease->GetFlushed()) return;
        toRelease->SetFlushed(true);
        pool().Release(toRelease);
    }

private:
    static ObjectPoolInternal<std::shared_ptr<T>>& pool() {
        static ObjectPoolInternal<std::shared_ptr<T>> pool;
        return pool;
    }
};

} // namespace game
