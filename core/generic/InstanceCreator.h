#pragma once

#include <functional>
#include <memory>

namespace game {

// Makes new objects by their default constructors.
template <class T>
struct InstanceCreator {
    using Creator = std::function<std::unique_ptr<T>()>;

    static std::unique_ptr<T> Create() { return std::make_unique<T>(); }

    // What makes objects of T, or of a class that derives from it.
    template <class Type = T>
    static Creator CreateCtor() {
        return [] { return std::make_unique<Type>(); };
    }
};

} // namespace game
