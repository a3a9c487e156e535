#pragma once

#include <cstddef>
#include <optional>
#include <utility>

#include "engine/ui/ScrollView.h"

namespace game {

// Lists bring more when the player pulls them past their end. One that is shorter than its view cannot be
// pulled, and asks by itself.
class ShortList {
public:
    // Whether it has to ask, in each frame: the player may have turned the screen. What stays as long as it
    // was does not ask again.
    bool lacksMore(const ScrollView& scroll, std::size_t length) {
        const bool isShort = scroll.bar(&Vector2::y).length == 1;
        const auto before = std::exchange(askedAt_, isShort ? std::optional(length) : std::nullopt);
        return isShort && before != length;
    }
    void refused(std::size_t length) { askedAt_ = length; } // the player may ask again

private:
    std::optional<std::size_t> askedAt_; // how long it was then; none while it is longer than its view
};

} // namespace game
