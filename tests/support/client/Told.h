#pragma once

#include <string>

#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Label.h"

namespace game {

// What the client tells the player now, empty for nothing: by a toast, and by a window that waits for him.
inline std::string toast() {
    const auto* const shown = Scenes::find<Toast>();
    return shown ? shown->textUILabel->text : "";
}
inline std::string messageText() {
    const auto* const shown = MessageWindow::GetActiveMessageWindow();
    return shown && shown->isActive() ? shown->msgText->text : "";
}

} // namespace game
