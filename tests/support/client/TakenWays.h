#pragma once

#include <string>
#include <vector>

#include "client/ui/windows/Ways.h"

namespace game {

// Notes where the player is led while it lives: "GuildWindow raid".
class TakenWays {
public:
    std::vector<std::string> all;

    ~TakenWays() { Way::taken.remove(hearing_); }

private:
    int hearing_ = Way::taken.add([this](const Way& way, const std::any& param) {
        const auto* const text = std::any_cast<std::string>(&param);
        all.push_back(std::string(way.window) + (text ? " " + *text : ""));
    });
};

} // namespace game
