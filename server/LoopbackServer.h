#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "core/generic/Event.h"
#include "core/tools/FileDescriptor.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"
#include "server/Connection.h"
#include "sync/codec/ServerPacketShield.h"
#include "sync/registry/SerializerIdx.h"

namespace game {

// Login, game and global server in one, for this machine alone: it speaks the real protocol over real
// connections. It works once a frame, before the client does, keeps the clock and signs in whoever comes; a
// test says what else it answers. GameServer plays the sample game on it.
class LoopbackServer {
public:
    // At a free port unless one is given.
    explicit LoopbackServer(uint16_t port = 0);
    ~LoopbackServer();

    std::string address() const; // "127.0.0.1:" and the port
    // Nobody can connect any longer.
    void stop() { listening_ = {}; }
    std::size_t connections() const { return clients_.size(); }
    // Seconds until whoever has not signed in is left, and whoever has and is silent for ten times as long. 0
    // for none.
    double patience = 0;
    Event<Connection&> left; // that connection ended
    // Whom it hears first when a frame has no time for all. Without a function all are alike.
    std::function<bool(const Connection&)> hearsFirst;

    // Whatever arrived, oldest first, from all connections. Who runs for long clears it.
    std::vector<std::shared_ptr<NetMsgBase>> received;
    template <class Message>
    std::vector<const Message*> all() const {
        std::vector<const Message*> all;
        for (const auto& each : received) {
            if (const auto* message = dynamic_cast<const Message*>(each.get())) all.push_back(message);
        }
        return all;
    }

    // Answers each request of this class, in place of whoever else would. One that gives null says nothing.
    // Without a function it is as before.
    template <class Message>
    void answer(std::function<std::shared_ptr<NetMsgResult>(const Message&)> how) {
        setAnswer(answers_, std::move(how));
    }
    // Answers what nobody above does. False when it does not either.
    std::function<bool(const NetMsgBase&)> host;
    bool silent = false; // it hears, but answers nothing
    uint64_t lag = 0;    // what it says leaves so many frames late

    // To the connection that came last.
    void send(const NetMsgResult& message);
    void sendBytes(std::span<const uint8_t> bytes);
    // As it would be sent. Empty when it is too large.
    std::vector<uint8_t> packet(const ISyncObjectNullable& message,
                                SerializerIdx set = SerializerIdx::NetMsg);
    void flush();  // what was said in this frame leaves: each client gets it at once
    void hangUp(); // on all

private:
    using Answers =
        std::unordered_map<std::type_index, std::function<std::shared_ptr<NetMsgResult>(const NetMsgBase&)>>;
    struct Client {
        std::unique_ptr<Connection> connection;
        std::vector<uint8_t> arrived;
        bool hasNews = false; // that it has not read yet, or its end
        double tidyAt = 0;    // FrameLoop::realTime when nothing of it was kept
    };

    template <class Message>
    static void setAnswer(Answers& answers,
                          std::function<std::shared_ptr<NetMsgResult>(const Message&)> how) {
        answers.erase(typeid(Message));
        if (!how) return;
        answers[typeid(Message)] = [how](const NetMsgBase& request) {
            return how(static_cast<const Message&>(request));
        };
    }
    void signInAnybody();

    void serve();
    void welcome();
    void order();
    void lookForNews();
    void listen(Client& client);
    void takeRequests(Client& client);
    void reply(const NetMsgBase& request);
    void forget(Connection& connection);

    FileDescriptor listening_;
    ServerPacketShield shield_;
    std::vector<std::unique_ptr<Client>> clients_;
    Answers answers_;
    Answers basics_; // what it can do by itself
    // The clock that it keeps follows no other: a client in this process sets its own by it.
    const int64_t startTick_;
    const double startTime_;
    uint32_t lastSession_ = 0;
    double worked_ = 0; // seconds of this frame, for those who asked
    int frameHandler_ = 0;
};

} // namespace game
