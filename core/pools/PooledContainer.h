#pragma once

#include "core/containers/Maybe.h"

namespace game {

// Holds a container out of a pool and gives it back when its scope ends. ListPooled and DictionaryPooled add
// the container's operations.
template <class Pool>
class PooledContainer {
public:
    using Container = decltype(Pool::Get());

    explicit PooledContainer(Container container = Pool::Get()) : container_(std::move(container)) {}
    PooledContainer(PooledContainer&& other) noexcept : container_(std::exchange(other.container_, {})) {}
    PooledContainer& operator=(PooledContainer&& other) noexcept {
        std::swap(container_, other.container_);
        return *this;
    }
    ~PooledContainer() { Dispose(); }

    Container& operator*() { return container_.edit(); }
    Container* operator->() { return &container_.edit(); }

    // Gives the container back now. Once more does nothing.
    void Dispose() {
        if (container_.present()) Pool::Release(std::move(container_.edit()));
        container_.reset();
    }

protected:
    Maybe<Container> container_; // absent once given back
};

} // namespace game
