#pragma once

#include <functional>
#include <memory>
#include <typeinfo>
#include <vector>

#include "core/generic/Enum.h"

namespace game {

class NetMsgBase;
class NetMsgResult;
namespace NetMsg {
class ServerError;
}

GAME_ENUM(ReqErrorType, ServerError, TimeOut, Exception)

// Why a request got no reply.
struct ReqError {
    using Type = ReqErrorType;
    Type errType = Type::ServerError;
    const NetMsg::ServerError* serverError = nullptr; // of that type only; gone after the call
};

using GameRequestCallback = std::function<void(const NetMsgResult& reply)>;
using ErrorCallback = std::function<void(const ReqError& error)>;

// A request that waits for its reply.
struct GameRequest {
    std::shared_ptr<const NetMsgBase> netmsg;
    const std::type_info* resultType; // exactly the class of the reply
    GameRequestCallback callback;
    ErrorCallback onErr; // may be none
    int32_t timeout = 0; // milliseconds, below 1 none
    double sentAt = 0;   // seconds of real time

    bool isTimedOut(double now) const { return timeout >= 1 && (now - sentAt) * 1000 > timeout; }
};

// The requests of one client that wait, in their order.
class PendingRequests {
public:
    void add(GameRequest request) { requests_.push_back(std::move(request)); }
    // Nobody hears of them again.
    void clear() { requests_.clear(); }

    // Each of these takes a request off before it calls back.
    void endTimedOut(double now);
    void end(const NetMsg::ServerError& error); // whatever the class of the reply that was awaited
    void end(const NetMsgResult& reply);        // only what is the reply to a request

private:
    template <class Match>
    bool take(const Match& match, GameRequest& taken);

    std::vector<GameRequest> requests_;
};

} // namespace game
