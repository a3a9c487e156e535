#pragma once

#include <string>

#include "engine/device/Kit.h"

namespace game {

// Shows what links in texts lead to. Until the main UI and the guild window do, nothing opens.
class TextLinks : public Kit<TextLinks> {
public:
    virtual void showOtherChrInfoByName(const std::string& /*name*/) {}
    // In the guild window, which opens for it.
    virtual void showGuildByName(const std::string& /*name*/) {}
    virtual void showGuildRaid(int32_t /*idx*/) {}
    virtual void showGuildCastleBattle(int32_t /*idx*/) {}
    virtual void showGuildExpDungeon(int32_t /*idx*/) {}
};

} // namespace game
