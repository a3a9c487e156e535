#pragma once

#include <string>

#include "client/modes/BattleWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "data/field/BattleType.h"

namespace game {

enum class ContentType : int32_t;

// The ways into battles. All begin in an open field: elsewhere a toast says so, and nothing opens.
class BattleMenu : public WidgetWindow {
public:
    // The window of a mode, where the given field is chosen unless its id is empty.
    template <class Window>
    static bool Open(const std::string& fieldId = {}) {
        if (!isInField()) return false;
        if (auto* const window = WindowManager::get<Window>(true)) show(*window, fieldId);
        return true;
    }
    // That of a type of battle. False also for a type without one.
    static bool Open(BattleType type, const std::string& fieldId);
    // That of a content. One that is still to come tells the player so.
    static bool Open(ContentType content, const std::string& fieldId);
    COMPONENT

private:
    static bool isInField();
    static void show(BattleWindow& window, const std::string& fieldId);
};

} // namespace game
