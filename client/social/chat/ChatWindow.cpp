#include "client/social/chat/ChatWindow.h"

#include "client/ui/windows/Ways.h"

namespace game {

// Until that window is there, players read that it is still to come.
void ChatWindow::Show(uint64_t, const Text&, MenuCategory, UserListTab) {
    leadTo({"ChatWindow", ContentLockType::Chat});
}
void ChatWindow::Hide() {}
bool ChatWindow::isFullOpened() {
    return false;
}
void ChatWindow::SendChat(const std::string&) {}

} // namespace game
