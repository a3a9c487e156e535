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
    // Only for the type ServerError; valid during the callback.
    const NetMsg::ServerError* serverError = nullptr;
};

using GameRequestCallback = std::function<void(const NetMsgResult& reply)>;
using ErrorCallback = std::function<void(const ReqError& error)>;

// A request that was sent and has no reply yet.
struct GameRequest {
    std::shared_ptr<const NetMsgBase> netmsg;
    const std::type_info* resultType; // exactly the class of the reply
    GameRequestCallback callback;
    ErrorCallback onErr; // may be none
    int32_t timeout = 0; // milliseconds, below 1 none
    double sentAt = 0;   // seconds of real time

    bool isTimedOut(double now) const { return timeout >= 1 && (now - sentAt) * 1000 > timeout; }
};

// The requests of one client that have no reply yet, in their order.
class PendingRequests {
public:
    void add(GameRequest request) { requests_.push_back(std::move(request)); }
    // Forgets them all without a callback.
    void clear() { requests_.clear(); }

    // Each of these removes a request before it calls back.
    void endTimedOut(double now);
    void end(const NetMsg::ServerError& error); // ends the request that was refused
    void end(const NetMsgResult& reply);        // does nothing for a message that is no reply

private:
    template <class Match>
    bool take(const Match& match, GameRequest& taken);

    std::vector<GameRequest> requests_;
};

} // namespace game
