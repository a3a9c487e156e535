/*
 * Turns the server's answer to a request for a place into a toast with the reason of a refusal, or
 * into the waiting room.
 */
#include "client/modes/rooms/RoomAnswer.h"

#include "client/hud/MainUI.h"
#include "client/social/chat/ChatWindow.h"
#include "client/ui/toasts/Toast.h"

namespace game {

void showRoom(const NetMsg::DungeonQueue_Enqueue::Result& answer, const std::string& dungeonId) {
    if (answer.result != NetMsg::DungeonQueue_Enqueue::ResultCode::Success)
        return Toast::ShowMsg(Toast::Key("dungeonqueue", toText(answer.result)));
    // Without the main UI there is nowhere to show the room.
    if (!MainUI::instance) return;
    ChatWindow::Hide(); // it would lie over the room
    MainUI::instance->showDungeonWaitingRoom_Normal(answer.roomId, dungeonId, answer.isPublic,
                                                    answer.isAutoStart);
}

} // namespace game
