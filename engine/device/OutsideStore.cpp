/*
 * Passes a store's news to one listener through the frame loop, checking first that both are still
 * there.
 */
#include "engine/device/OutsideStore.h"

#include <utility>

#include "engine/loop/FrameLoop.h"

namespace game {

OutsideStore::Listener::~Listener() {
    OutsideStore& store = OutsideStore::get();
    if (store.listener_ == this) store.listener_ = nullptr;
}

void OutsideStore::tell(std::function<void(Listener&)> what) {
    // The listener may go meanwhile, and so may this store.
    FrameLoop::post([this, listener = listener_, what = std::move(what)] {
        // The store is compared first: if it has gone, no member of it is read.
        if (&get() == this && listener && listener_ == listener) what(*listener);
    });
}

void OutsideStore::start(Listener& listener, const Configuration&) {
    // Has to be set before `tell`, which remembers the listener of this moment.
    listener_ = &listener;
    tell([](Listener& each) { each.onFailed(StoreFailure::PurchasingUnavailable, "not available"); });
}

} // namespace game
