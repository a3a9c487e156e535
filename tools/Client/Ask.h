/*
 * Lets a coroutine await the reply to a request: the callbacks fill a shared outcome, and the wait
 * ends once it holds something or the connection is gone.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "client/net/NetMsgExtension.h"
#include "messages/base/ServerError.h"

namespace game {

// Gives the reply. Throws an Exception with what the server says, or "timeout" or "disconnected".
template <class Message>
Task<typename Message::Result> ask(Ref<GameClient> client, Message request) {
    constexpr int32_t patienceMs = 10'000;
    struct Outcome {
        std::optional<typename Message::Result> reply;
        std::optional<std::string> error;
    };
    // Shared with the callbacks, which may outlive this coroutine when a lost connection ends the
    // wait.
    const auto outcome = std::make_shared<Outcome>();
    const auto answered = [outcome](const typename Message::Result& reply) { outcome->reply = reply; };
    const auto failed = [outcome](const ReqError& error) {
        outcome->error = error.serverError ? std::string(error.serverError->msg) : "timeout";
    };
    NetMsgExtension::Request(request, *client, answered, failed, patienceMs);
    const auto isOver = [=] { return outcome->reply || outcome->error || !client->IsConnected(false); };
    co_await until(isOver);
    // A reply that has arrived counts even if the connection broke meanwhile.
    if (!outcome->reply) throw Exception(outcome->error.value_or("disconnected"));
    co_return *outcome->reply;
}

} // namespace game
