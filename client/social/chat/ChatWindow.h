#pragma once

#include <cstdint>
#include <string>

#include "client/social/UserListTab.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"

namespace game {

// The chat in full: other players, what is said on each channel, and what the game tells. It is made once and
// then only folded:
//
//     ChatWindow::Show(teamId, name); // to whisper with him
//     ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Request);
class ChatWindow {
public:
    GAME_NESTED_ENUM(MenuCategory, UserList, Chat, SystemLog)

    static void Show(uint64_t targetWhisper = 0, const Text& targetWhisperName = {},
                     MenuCategory category = MenuCategory::Chat, UserListTab tab = UserListTab::Friend);
    static void Hide();
    static bool isFullOpened(); // or it is folded, or not there yet
    // On the channel that is open there.
    static void SendChat(const std::string& msg);
};

} // namespace game
