#pragma once

#include <memory>

#include "engine/objects/Ref.h"

namespace game {

// A holder or target as its effects keep it: one that has a life of its own reads as none once that is over,
// and one that was only made for them, which is shared, stays as long as they do.
template <class T>
class EffectPartner {
public:
    EffectPartner(std::nullptr_t = nullptr) {}
    EffectPartner(T* other) : watched_(other) {}
    EffectPartner(T& other) : watched_(&other) {}
    template <class Own>
    EffectPartner(std::shared_ptr<Own> own) : own_(std::move(own)) {}

    T* get() const { return own_ ? own_.get() : watched_.get(); }
    operator T*() const { return get(); }
    T* operator->() const { return get(); }

private:
    Ref<T> watched_;
    std::shared_ptr<T> own_;
};

} // namespace game
