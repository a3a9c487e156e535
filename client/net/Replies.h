#pragma once

#include <functional>
#include <typeindex>
#include <unordered_map>

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game {

class TeamInfo;

// What the server's replies change in the player's character: a function for each, whoever asked. A file has
// those of one subject, and names them once, at its end:
//
//     void takenOff(TeamInfo& mine, const UnequipItem& asked, const UnequipItem::Result& reply) { ... }
//     const Replies equipment(worn, takenOff);
//
// It has run before any callback of the request. So callbacks and windows only show what is there then.
class Replies {
public:
    template <class... How>
    explicit Replies(How... how) {
        (add(how), ...);
    }

    // Nothing happens for a reply that changes nothing.
    static void apply(TeamInfo& mine, const NetMsgBase& asked, const NetMsgResult& reply) {
        const auto found = all().find(typeid(reply));
        if (found != all().end()) found->second(mine, asked, reply);
    }

    static bool knows(const std::type_info& reply) { return all().contains(reply); }

private:
    using Apply = std::function<void(TeamInfo&, const NetMsgBase&, const NetMsgResult&)>;
    static std::unordered_map<std::type_index, Apply>& all() {
        static std::unordered_map<std::type_index, Apply> all;
        return all;
    }

    template <class Request, class Reply>
    static void add(void (*how)(TeamInfo&, const Request&, const Reply&)) {
        all()[typeid(Reply)] = [how](TeamInfo& mine, const NetMsgBase& asked, const NetMsgResult& reply) {
            how(mine, static_cast<const Request&>(asked), static_cast<const Reply&>(reply));
        };
    }
};

} // namespace game
