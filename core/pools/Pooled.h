#pragma once

#include "core/containers/Maybe.h"

namespace game {

// Holds a container out of a pool and gives it back when its scope ends. ListPooled and DictionaryPooled add
// the container's operations.
template <class Pool>
class Pooled {
public:
    using Container = decltype(Pool::Get());

    explicit Pooled(Container container = Pool::Get()) : container_(std::move(container)) {}
    Pooled(Pooled&& other) noexcept : container_(std::exchange(other.container_, {})) {}
    Pooled& operator=(Pooled&& other) noexcept {
        std::swap(container_, other.container_);
        return *this;
    }
    ~Pooled() { Dispose(); }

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
