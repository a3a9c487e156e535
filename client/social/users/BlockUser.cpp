/*
 * Blocks a player in three steps: check the id and name, ask, then send the request. Windows are
 * refreshed and the caller is told only when the result arrives.
 */
#include "client/social/users/BlockUser.h"

#include "client/ui/windows/Window.h"
#include "messages/friends/Friends.h"

namespace game {

void BlockUser(uint64_t teamId, const Text& teamName, std::function<void()> onBlocked) {
    if (teamId == 0 || teamName.empty()) return Toast::ShowMsg(Toast::Key("errormsgs", "blockuser.fail"));
    if (mine().blockUserInfo.isBlock(teamId)) {
        return Toast::ShowMsg(Toast::Key("errormsgs", "blockuser.alreadyblock"));
    }
    // Everything is captured by value, since teamName is a reference and the answer may come after
    // the caller's text is gone.
    const auto answered = [=](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        NetMsg::BlockUserAdd request;
        request.teamId = teamId;
        request.teamName = teamName;
        NetMsgExtension::RequestWithLock(request, [=](const NetMsg::BlockUserAdd::Result&) {
            WindowManager::Invalidate();
            if (onBlocked) onBlocked();
        });
    };
    MessageWindow::ShowYesNo("chat.blockuseradd", answered, {teamName});
}

} // namespace game
