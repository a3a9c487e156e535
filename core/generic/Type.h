#pragma once

#include <any>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "core/generic/Exception.h"

namespace game {

// What is known of one of the program's own types while it runs. typeOf<T>() gives the one object for each
// type, so types are compared by address. TypeUtil finds those that were registered.
class Type {
public:
    std::string name;     // "Cmd"
    std::string fullName; // "game::Cmd"
    bool isAbstract = false;
    bool isArray = false;
    bool isObsolete = false;                 // the class has a constant `obsolete` that is true
    const Type* elementType = nullptr;       // of arrays and of whatever is or derives from a std::vector
    const Type* genericDefinition = nullptr; // typeOf<Box>() for a Box<int>
    std::any (*defaultValue)() = nullptr;    // only of numbers, enumerations and plain structs

    // True when the other type is this one or derives from it.
    bool IsAssignableFrom(const Type& other) const {
        return this == &other || (catches_ && other.throwNull_ && catches_(other.throwNull_));
    }

    // A new object, made by its default constructor and given as the type itself or one of its bases.
    template <class Base>
    std::unique_ptr<Base> create() const;

    template <class T>
    static Type describe();
    static Type named(const std::type_info& info);

private:
    // A thrown pointer is caught as any of its bases: the one conversion that needs no knowledge of both
    // types.
    void (*throwNull_)() = nullptr;
    void (*throwNew_)() = nullptr;
    bool (*catches_)(void (*throwPointer)()) = nullptr;
};

template <class T>
const Type& typeOf() {
    static const Type type = Type::describe<T>();
    return type;
}

namespace internal {
template <template <class...> class Definition>
struct DefinitionName {};
} // namespace internal

// The type of a class template.
template <template <class...> class Definition>
const Type& typeOf() {
    static const Type type = Type::named(typeid(internal::DefinitionName<Definition>));
    return type;
}

// The type of arrays of an element type.
const Type& arrayOf(const Type& elementType);

namespace internal {

// Also for a class that derives from a vector.
template <class Element>
const Type* elementOf(const std::vector<Element>*) {
    return &typeOf<Element>();
}
inline const Type* elementOf(const void*) {
    return nullptr;
}

template <class T>
struct DefinitionOf {
    static const Type* get() { return nullptr; }
};
template <template <class...> class Definition, class... Arguments>
struct DefinitionOf<Definition<Arguments...>> {
    static const Type* get() { return &typeOf<Definition>(); }
};

} // namespace internal

template <class T>
Type Type::describe() {
    Type type = named(typeid(T));
    type.isAbstract = std::is_abstract_v<T>;
    if constexpr (requires { T::obsolete; }) type.isObsolete = T::obsolete;
    type.elementType = internal::elementOf(static_cast<const T*>(nullptr));
    type.genericDefinition = internal::DefinitionOf<T>::get();
    type.throwNull_ = [] { throw static_cast<T*>(nullptr); };
    type.catches_ = [](void (*throwPointer)()) {
        try {
            throwPointer();
        } catch (T*) {
            return true;
        } catch (...) {
        }
        return false;
    };
    if constexpr (std::is_default_constructible_v<T>) {
        type.throwNew_ = [] { throw new T(); };
        if constexpr (std::is_trivially_copyable_v<T>) type.defaultValue = [] { return std::any(T{}); };
    }
    return type;
}

template <class Base>
std::unique_ptr<Base> Type::create() const {
    if (!throwNew_) throw InvalidOperationException(fullName + " has no default constructor");
    if (!typeOf<Base>().IsAssignableFrom(*this)) {
        throw InvalidCastException(fullName + " is no " + typeOf<Base>().fullName);
    }
    try {
        throwNew_();
    } catch (Base* object) {
        return std::unique_ptr<Base>(object);
    }
    return nullptr;
}

} // namespace game
