#pragma once

#include <memory>
#include <type_traits>
#include <utility>

#include "client/net/GameClient.h"
#include "client/net/Replies.h"
#include "client/ui/lock/LockUI.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game {

// How features ask a server:
//
//     NetMsgExtension::Request(FeedPet{petId}, [self = Ref(this)](const FeedPet::Result& result) { ... });
//
// Before a callback runs, the character has the points that the reply gives or takes, and is what the reply
// makes of it (Replies.h). Without a GameClient nothing is asked and nobody called back.
class NetMsgExtension {
public:
    template <class Message>
    using OnResult = std::function<void(const typename Message::Result& result)>;

    // Nobody waits for a reply, but for what it makes of the character.
    template <class Message>
    static void Request(Message netMsg) {
        if (GameClient* client = GameClient::Instance) Request(std::move(netMsg), *client);
    }
    template <class Message>
    static void Request(Message netMsg, GameClient& client) {
        if constexpr (requires { sizeof(typename Message::Result); }) {
            if (Replies::knows(typeid(typename Message::Result))) {
                return Request(std::move(netMsg), client, OnResult<Message>());
            }
        }
        client.Request(std::make_shared<Message>(std::move(netMsg)));
    }
    template <class Message>
    static void RequestNextFrame(Message netMsg) {
        GameClient* client = GameClient::Instance;
        if (client) client->RequestNextFrame(std::make_shared<Message>(std::move(netMsg)));
    }

    // The callbacks may be none; the time-out is in milliseconds, 0 for none.
    template <class Message>
    static void Request(Message netMsg, OnResult<Message> callback, ErrorCallback onErr = {},
                        int32_t timeoutMs = 0) {
        GameClient* client = GameClient::Instance;
        if (client) Request(std::move(netMsg), *client, std::move(callback), std::move(onErr), timeoutMs);
    }
    template <class Message>
    static void Request(Message netMsg, GameClient& client, OnResult<Message> callback,
                        ErrorCallback onErr = {}, int32_t timeoutMs = 0) {
        const auto request = std::make_shared<Message>(std::move(netMsg));
        client.Request(request, &typeid(typename Message::Result),
                       settling<typename Message::Result>(request, std::move(callback)), std::move(onErr),
                       timeoutMs);
    }

    // Players cannot touch the interface until the reply or the error was handled, but for 5 seconds at most.
    // A callback that starts something longer returns it (GlobalRoutine or Running): then until that ends,
    // however it does:
    //
    //     RequestWithLock(request, [self = Ref(this)](const LevelUpPet::Result& result) -> GlobalRoutine {
    //         if (!self) return {};
    //         return GlobalRoutine::Get(self, self->showPet(result.pet));
    //     });
    template <class Message, class Callback>
    requires std::is_invocable_v<Callback&, const typename Message::Result&>
    static void RequestWithLock(Message netMsg, Callback callback, ErrorCallback onErr = {},
                                int32_t timeoutMs = 0) {
        using Result = typename Message::Result;
        if (!GameClient::Instance) return;
        const auto lock = LockUI::Lock(5, false);
        const auto answered = [=](const Result& result) {
            try {
                if constexpr (std::is_void_v<std::invoke_result_t<Callback, const Result&>>) {
                    callback(result);
                    lock->Dispose();
                } else {
                    disposeAfter(callback(result), lock);
                }
            } catch (const std::exception& e) {
                lock->Dispose();
                if (onErr) onErr({ReqError::Type::Exception});
                reportFailure(e);
                throw; // it is logged where the message came from
            }
        };
        const auto failed = [=](const ReqError& error) {
            lock->Dispose();
            if (onErr) onErr(error);
        };
        Request(std::move(netMsg), OnResult<Message>(answered), failed, timeoutMs);
    }

    // Here the callback returns a Routine, which goes on without the lock, until thisObj is destroyed.
    template <class Message, class Callback>
    requires std::is_invocable_r_v<Routine, Callback&, const typename Message::Result&>
    static void RequestWithLock(Message netMsg, Component* thisObj, Callback callback,
                                ErrorCallback onErr = {}, int32_t timeoutMs = 0) {
        const auto begin = [owner = Ref(thisObj), callback](const typename Message::Result& result) {
            Routine work = callback(result);
            if (owner) owner->startForLife(std::move(work));
        };
        RequestWithLock(std::move(netMsg), begin, std::move(onErr), timeoutMs);
    }

    // Ends once the reply was handled, and never without one.
    template <class Message>
    static Routine RequestRoutine(Message netMsg, OnResult<Message> callback) {
        const auto request = std::make_shared<Message>(std::move(netMsg));
        NetMsgWaiter<typename Message::Result> waiter(request, std::move(callback));
        if (GameClient* client = GameClient::Instance) {
            client->addReceiveFilter(&waiter);
            client->Request(request);
        }
        co_await until([&] { return waiter.received; });
    }

    // The character of the session gets and pays what a message says; without one nothing happens.
    static void applyPoints(const NetMsgResult& message);

private:
    static void reportFailure(const std::exception& e);
    static void disposeAfter(Running task, std::shared_ptr<LockUI::LockState> lock);

    // The reply changes the character who has asked, unless another one plays by then.
    static GameRequestCallback settling(std::shared_ptr<const NetMsgBase> request);
    template <class Result>
    static GameRequestCallback settling(std::shared_ptr<const NetMsgBase> request,
                                        std::function<void(const Result&)> callback) {
        return [settle = settling(std::move(request)),
                callback = std::move(callback)](const NetMsgResult& reply) {
            settle(reply);
            if (callback) callback(static_cast<const Result&>(reply));
        };
    }

    template <class Result>
    class NetMsgWaiter final : public Object, public Network::IReceiveFilter {
    public:
        NetMsgWaiter(std::shared_ptr<const NetMsgBase> request, std::function<void(const Result&)> callback)
            : request_(std::move(request)), callback_(settling<Result>(request_, std::move(callback))) {}

        void OnMsg(const NetMsgResult& message) override {
            if (received || typeid(message) != typeid(Result)) return;
            const auto* reply = dynamic_cast<const NetMsgResponse*>(&message);
            if (reply && reply->reqPacketIdx != request_->packetIdx) return;
            received = true;
            callback_(message);
        }
        bool received = false;

    private:
        const std::shared_ptr<const NetMsgBase> request_;
        const GameRequestCallback callback_;
    };
};

} // namespace game
