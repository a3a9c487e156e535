#pragma once

#include <string>

#include "core/generic/Exception.h"

namespace game {

// What the action throws, in words. Empty when it throws nothing.
template <class Action>
std::string messageOf(const Action& action) {
    try {
        action();
    } catch (const Exception& e) {
        return e.what();
    }
    return "";
}

} // namespace game
