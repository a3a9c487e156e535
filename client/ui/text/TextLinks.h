#pragma once

#include <string>

#include "engine/device/Kit.h"

namespace game {

// Shows whom links in texts name. Until the main UI and the guild window do, nothing opens.
class TextLinks : public Kit<TextLinks> {
public:
    virtual void showOtherChrInfoByName(const std::string& /*name*/) {}
    // In the guild window, which opens for it.
    virtual void showGuildByName(const std::string& /*name*/) {}
};

} // namespace game
