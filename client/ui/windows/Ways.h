#pragma once

#include <any>
#include <functional>
#include <string_view>

#include "core/generic/Event.h"
#include "data/locks/ContentLockType.h"
#include "data/quests/ContentType.h"

namespace game {

class Button;
class WidgetWindow;

// The way to a window of another feature, by the name of its class: so nobody includes it or waits for it.
//
//     leads(Btn_Craft, {"ItemCraftWindow", ContentLockType::Craft});
//     leadTo({"ItemStrengthenWindow", ContentLockType::ItemStrengthen}, item);
//
// scripts/check finds misspelt names.
struct Way {
    std::string_view window;                      // lives as long as the program
    ContentLockType lock = ContentLockType::None; // the operators may have closed it
    ContentType content = ContentType::None;      // the character may not have reached it yet
    bool alone = false;                           // all other windows close first
    bool overlay = false;                         // it stays above all others

    // The player goes that way. For tools and tests.
    static Event<const Way&, const std::any& /*param*/> taken;
};

// The window, open. None, and a toast that says why, when he may not go there.
WidgetWindow* leadTo(const Way& way, std::any param = {}, std::any paramEx = {});

// A click leads there, or does what leads there.
void leads(Button* button, const Way& way, std::function<void()> action = {});

} // namespace game
