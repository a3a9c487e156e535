#pragma once

#include <string>

#include "engine/device/Desktop.h"

namespace game {

// Web pages that belong to the game: terms, help, news. A desktop shows them beside it, in its own browser.
class VexaWebWindow {
public:
    static void ShowWeb(const std::string& url) { Browser::get().open(url); }
};

} // namespace game
