/*
 * Pairs a 64-bit id, 0 until set, with a text.
 */
#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

struct IDName {
    uint64_t id = 0;
    Text name;
};

} // namespace game
