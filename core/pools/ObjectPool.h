#pragma once

#include "core/containers/ContainerExtention.h"
#include "core/pools/CreationPolicy.h"

namespace game {

// Hands out objects and takes them back for the next caller. It never refuses one and keeps what it has until
// Clear. For one thread at a time.
template <class T>
class ObjectPool {
public:
    using Object = std::shared_ptr<T>;

    // With `useDispatched` the pool knows what it has handed out: it ignores the return of anything else, and
    // can take everything back. Without it, each object must be returned once only.
    ObjectPool(bool useDispatched, std::unique_ptr<ICreationPolicy<T>> creationPolicy)
        : creationPolicy_(std::move(creationPolicy)) {
        if (useDispatched) dispatchedObjects_.edit();
    }

    const std::vector<Object>& availableObjects() const { return availableObjects_; }
    // Absent when the pool does not follow what it hands out.
    const List<Object>& dispatchedObjects() const { return dispatchedObjects_; }

    // The object returned last, or a new one. Null when the creation policy has none to give.
    Object Get() {
        Object object = availableObjects_.empty() ? creationPolicy_->Create()
                                                  : ContainerExtention::RemoveAndGetLast(availableObjects_);
        if (dispatchedObjects_.present()) dispatchedObjects_.edit().push_back(object);
        return object;
    }

    void Return(Object instance) {
        if (!instance) return;
        if (dispatchedObjects_.present() && std::erase(dispatchedObjects_.edit(), instance) == 0) return;
        availableObjects_.push_back(std::move(instance));
    }

    // Takes back all that the pool knows to be handed out. What was handed out first is the next to be used.
    void ReturnAll() {
        while (!dispatchedObjects_.empty()) {
            ContainerExtention::AddNotNull(availableObjects_,
                                           ContainerExtention::RemoveAndGetLast(dispatchedObjects_));
        }
    }

    // Takes everything back and lets the creation policy destroy it.
    void Clear() {
        ReturnAll();
        for (const Object& object : availableObjects_) creationPolicy_->Destroy(object);
        availableObjects_.clear();
    }

private:
    std::vector<Object> availableObjects_; // never null
    List<Object> dispatchedObjects_;
    std::unique_ptr<ICreationPolicy<T>> creationPolicy_;
};

// Of objects that need nothing but their memory.
template <class T>
class DefaultObjectPool : public ObjectPool<T> {
public:
    explicit DefaultObjectPool(bool useDispatched)
        : ObjectPool<T>(useDispatched, std::make_unique<DefaultCreationPolicy<T>>()) {}
};

} // namespace game
