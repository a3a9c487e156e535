#pragma once

#include <cstdint>
#include <string>

#include "engine/device/Kit.h"

namespace game {

// Shows whom links in texts and pictures of players name. Without the main UI nothing opens.
class TextLinks : public Kit<TextLinks> {
public:
    virtual void showOtherChrInfo(uint64_t /*teamId*/) {}
    virtual void showOtherChrInfoByName(const std::string& /*name*/) {}
    // Shows the guild in its window, which opens for that.
    virtual void showGuildByName(const std::string& /*name*/) {}
};

} // namespace game
