/*
 * Samples register themselves when constructed, and all() gives a copy sorted by name, leaving the
 * registered order alone.
 */
#include "tools/Client/Sample.h"

#include <algorithm>

#include "client/ui/windows/WindowManager.h"

namespace game {

std::vector<const Sample*>& Sample::known() {
    // Made on first use, so it exists for whichever file's static sample is constructed first.
    static std::vector<const Sample*> known;
    return known;
}

std::vector<const Sample*> Sample::all() {
    std::vector<const Sample*> all = known();
    std::ranges::sort(all, {}, &Sample::name);
    return all;
}

void Sample::open() const {
    if (!WindowManager::instance()) Templates::make<WindowManager>("Ui/WindowManager", nullptr);
    show_();
}

} // namespace game
