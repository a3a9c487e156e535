#pragma once

#include <memory>

namespace game {

// How an ObjectPool comes by new objects and gets rid of them.
template <class T>
class ICreationPolicy {
public:
    virtual ~ICreationPolicy() = default;
    virtual std::shared_ptr<T> Create() = 0;
    virtual void Destroy(const std::shared_ptr<T>& object) = 0;
};

// Objects that need nothing but their memory.
template <class T>
class DefaultCreationPolicy : public ICreationPolicy<T> {
public:
    std::shared_ptr<T> Create() override { return std::make_shared<T>(); }
    void Destroy(const std::shared_ptr<T>&) override {}
};

// Copies of an object in the scene. T offers `bool alive() const`, false once the scene has destroyed the
// object, `std::shared_ptr<T> clone() const`, and `void destroyNow()`, which does not wait for the end of the
// frame.
template <class T>
class InstantiateCreationPolicy : public ICreationPolicy<T> {
public:
    explicit InstantiateCreationPolicy(std::shared_ptr<T> original) : original_(std::move(original)) {}

    const std::shared_ptr<T>& original() const { return original_; }

    // Null once the original is gone.
    std::shared_ptr<T> Create() override { return alive(original_) ? original_->clone() : nullptr; }
    void Destroy(const std::shared_ptr<T>& object) override {
        if (alive(object)) object->destroyNow();
    }

private:
    static bool alive(const std::shared_ptr<T>& object) { return object && object->alive(); }

    std::shared_ptr<T> original_;
};

} // namespace game
