#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Exception.h"
#include "data/locks/ContentLockType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"

namespace game {

class Player;

// What the sample game's server answers: a function for each request. A file in answers/ has those of one
// subject, and names them once, at its end:
//
//     void unequipItem(Player& player, const UnequipItem& request, UnequipItem::Result& reply) { ... }
//     const Answers equipment(equipItems, unequipItem);
//
// The reply goes out when the function returns. What it throws goes out as the ServerError: so it checks
// everything first, and then changes the character. A request without a reply takes no third argument.
//
// A client may ask for anything, as often as it likes. So each function
// - adds up what a list wants of the same thing (amountsOf), and takes each item only once;
// - refuses amounts below 1 and above what is sensible, and multiplies prices in 64 bits;
// - checks the price and all materials before it takes any of them;
// - keeps the waits and limits that the client keeps, by the server's clock;
// - lets nobody pester others without end (server/Pace.h);
// - finds out by itself what a thing costs, and whether that is free.
//
// Those of a content that operators can close, or that a character has to reach first, say so once:
//
//     const Answers market(ContentLockType::Exchange, offer, buy);
class Answers {
public:
    template <class... How>
    explicit Answers(How... how) {
        (add(how, ContentLockType{}), ...);
    }
    template <class... How>
    explicit Answers(ContentLockType content, How... how) {
        (add(how, content), ...);
    }

    // Gives the reply, null for none.
    using Answer = std::function<std::shared_ptr<NetMsgResult>(Player&, const NetMsgBase&)>;
    static const Answer* find(const NetMsgBase& request) { // null for none
        const auto found = all().find(typeid(request));
        return found == all().end() ? nullptr : &found->second;
    }

private:
    static std::unordered_map<std::type_index, Answer>& all() {
        static std::unordered_map<std::type_index, Answer> answers;
        return answers;
    }

    static void needOpen(const Player& player, ContentLockType content); // None is always open

    template <class Request, class Reply>
    static void add(void (*how)(Player&, const Request&, Reply&), ContentLockType content) {
        all()[typeid(Request)] = [how, content](Player& player, const NetMsgBase& request) {
            needOpen(player, content);
            auto reply = std::make_shared<Reply>(&request);
            how(player, static_cast<const Request&>(request), *reply);
            return reply;
        };
    }
    template <class Request>
    static void add(void (*how)(Player&, const Request&), ContentLockType content) {
        all()[typeid(Request)] = [how, content](Player& player, const NetMsgBase& request) {
            needOpen(player, content);
            how(player, static_cast<const Request&>(request));
            return nullptr;
        };
    }
};

// The player asked for what the rules forbid. The text is a key of "errormsgs", as in the next.
inline void require(bool allowed, const char* otherwise) {
    if (!allowed) throw InvalidOperationException(otherwise);
}

// How many a client's list wants of each thing, in all. Refuses none at all, and more than `most` of one.
//
//     const auto counts = amountsOf(*request.boxes, &Box::type, &Box::count, 100, "item.cannotuse");
template <class Entry, class Id, class Count>
auto amountsOf(const std::vector<std::shared_ptr<Entry>>& list, Id id, Count count, int32_t most,
               const char* otherwise) {
    std::map<std::decay_t<std::invoke_result_t<Id, const Entry&>>, int32_t> amounts;
    for (const auto& each : list) {
        require(each != nullptr, otherwise);
        const int32_t more = std::invoke(count, *each);
        int32_t& amount = amounts[std::invoke(id, *each)];
        require(more > 0 && more <= most - amount, otherwise);
        amount += more;
    }
    return amounts;
}

// What the client hears of a refusal: a key of "errormsgs". Without a request it tells him something unasked.
std::shared_ptr<NetMsgResult> refusal(const NetMsgBase* request, Text msg);

} // namespace game
