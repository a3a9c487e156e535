#pragma once

#include <functional>
#include <map>
#include <typeindex>
#include <utility>

#include "client/texts/GuildDescTool.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/UnderWay.h"

namespace game {

// Asks the server for a change of a union. The answer is a message that all members of both guilds get.
class UnionAsk {
public:
    // Sends the request. A toast tells the player when it is done. Until then a second request of the same
    // class is ignored.
    template <class Message>
    static void send(const Message& request, GuildNewsType done, const std::string& guildName) {
        if (UnderWay<Message>::isAny()) return;
        expect<Message>([=] { Toast::ShowMsg(GuildDescTool::buildUnionType(done, guildName)); });
        ask(
            WindowManager::instance(), request, [](const typename Message::Result&) {},
            [](const ReqError&) { take<Message>(); });
    }
    template <class Message>
    static void expect(std::function<void()> done) {
        waiting_[typeid(Message)] = std::move(done);
    }
    // Call it when the answer has come. Returns what is to be done then, none when the player has not asked.
    template <class Message>
    static std::function<void()> take() {
        return std::exchange(waiting_[typeid(Message)], nullptr);
    }

private:
    inline static std::map<std::type_index, std::function<void()>> waiting_;
};

} // namespace game
