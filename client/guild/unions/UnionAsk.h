#pragma once

#include <string>

#include "client/net/NetMsgExtension.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/toasts/Toast.h"

namespace game {

// Asks the server for a change of a union. A toast tells of it once the message has come that all members of
// both guilds get. Widget is where that message looks for the flag.
template <class Widget, class Message>
void askForUnion(bool& flag, const Message& request, GuildNewsType done, const std::string& guildName) {
    flag = true;
    Widget::onClickAction = [=] { Toast::ShowMsg(GuildDescTool::buildUnionType(done, guildName)); };
    const auto answered = [](const typename Message::Result&) {};
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<Message>(answered),
                             [&flag](const ReqError&) { flag = false; });
}

} // namespace game
