#pragma once

#include <string_view>
#include <utility>

#include "engine/objects/SceneObject.h"

namespace game {

// A field that the size of an element depends on. It is used like a plain one; a new value has the groups
// around the element look again:
//
//     Watched<float> fontSize{this, 20};
template <class T>
class Watched {
public:
    explicit Watched(Component* owner, T value = {}) : owner_(owner), value_(std::move(value)) {}
    Watched(const Watched&) = delete;
    Watched& operator=(const Watched& other) { return *this = other.value_; }
    Watched& operator=(const T& value) {
        if (value_ == value) return *this;
        value_ = value;
        if (SceneObject* object = owner_->object()) object->touch();
        return *this;
    }
    operator const T&() const { return value_; }

    // For templates it is what it holds.
    template <class Visitor>
    void authored(Visitor& visitor, std::string_view name) {
        visitor.fields(name, value_);
    }

private:
    Component* owner_;
    T value_;
};

template <class T>
class WatchedRef : public Watched<Ref<T>> {
public:
    using Watched<Ref<T>>::Watched;
    using Watched<Ref<T>>::operator=;
    T* get() const { return static_cast<const Ref<T>&>(*this).get(); }
    operator T*() const { return get(); }
    T* operator->() const { return static_cast<const Ref<T>&>(*this).operator->(); }
};

} // namespace game
