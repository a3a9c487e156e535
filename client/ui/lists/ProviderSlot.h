#pragma once

#include <memory>
#include <utility>

#include "engine/objects/Ref.h"

namespace game {

// Where a list keeps its data source and the like: an object that it shares, or a component that reads as
// none once it is destroyed.
template <class Provider>
class ProviderSlot {
public:
    ProviderSlot() = default;
    ProviderSlot(Provider* component) : component_(component) {}
    template <class Own>
    requires std::is_convertible_v<Own*, Provider*> ProviderSlot(std::shared_ptr<Own> own)
        : own_(std::move(own)) {}

    Provider* get() const { return own_ ? own_.get() : component_.get(); }
    int32_t count() const {
        const Provider* provider = get();
        return provider ? provider->count() : 0;
    }

private:
    std::shared_ptr<Provider> own_;
    Ref<Provider> component_;
};

} // namespace game
