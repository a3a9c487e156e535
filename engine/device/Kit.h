#pragma once

#include <utility>

namespace game {

// Something outside the program that it speaks to through an interface: a phone's camera, a shop, the
// desktop's browser. The interface's own operations answer as a system without it does, "not available",
// unless they say otherwise. A class that derives from it does the real thing, or in a test what the story
// needs, and is in use while an object of it lives:
//
//     Browser::get().open(address);
template <class Interface>
class Kit {
public:
    static Interface& get() {
        if (!inUse_) new Interface; // for good
        return static_cast<Interface&>(*inUse_);
    }

    Kit(const Kit&) = delete;
    Kit& operator=(const Kit&) = delete;

protected:
    Kit() : before_(std::exchange(inUse_, this)) {}
    virtual ~Kit() {
        Kit** place = &inUse_;
        while (*place && *place != this) place = &(*place)->before_;
        if (*place) *place = before_; // also when a later one is still in use
    }

private:
    inline static Kit* inUse_ = nullptr;
    Kit* before_;
};

} // namespace game
