#pragma once

#include <functional>
#include <map>
#include <typeindex>
#include <utility>

#include "client/net/NetMsgExtension.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/toasts/Toast.h"

namespace game {

// Asks the server for a change of a union. The answer is a message that all members of both guilds get.
class UnionAsk {
public:
    // A toast tells of it once it is done.
    template <class Message>
    static void send(const Message& request, GuildNewsType done, const std::string& guildName) {
        expect<Message>([=] { Toast::ShowMsg(GuildDescTool::buildUnionType(done, guildName)); });
        const auto answered = [](const typename Message::Result&) {};
        NetMsgExtension::Request(request, NetMsgExtension::OnResult<Message>(answered),
                                 [](const ReqError&) { take<Message>(); });
    }
    template <class Message>
    static void expect(std::function<void()> done) {
        waiting_[typeid(Message)] = std::move(done);
    }
    // What follows the answer, which has come; none when the player has not asked.
    template <class Message>
    static std::function<void()> take() {
        return std::exchange(waiting_[typeid(Message)], nullptr);
    }

private:
    inline static std::map<std::type_index, std::function<void()>> waiting_;
};

} // namespace game
