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
    // Takes no more connections.
    void stop() { listening_ = {}; }
    std::size_t connections() const { return clients_.size(); }
    // The seconds that a client has to sign in, 0 for any time. After that it may be silent for ten times as
    // long. Else its connection is closed.
    double patience = 0;
    Event<Connection&> left; // a connection has ended
    // Which clients are heard first when a frame has no time for all. Without a function all are alike.
    std::function<bool(const Connection&)> hearsFirst;

    // All requests that have arrived, the oldest first. A server that runs for long clears the list.
    std::vector<std::shared_ptr<NetMsgBase>> received;
    template <class Message>
    std::vector<const Message*> all() const {
        std::vector<const Message*> all;
        for (const auto& each : received) {
            if (const auto* message = dynamic_cast<const Message*>(each.get())) all.push_back(message);
        }
        return all;
    }

    // Answers each request of this class, in place of `host` and of what the server can do by itself. Where
    // the function gives null, no reply is sent. An empty function ends that.
    template <class Message>
    void answer(std::function<std::shared_ptr<NetMsgResult>(const Message&)> how) {
        setAnswer(answers_, std::move(how));
    }
    // Answers all other requests. False for those that it does not know: then the server answers by itself.
    std::function<bool(const NetMsgBase&)> host;
    bool silent = false; // requests arrive, but get no reply
    uint64_t lag = 0;    // so many frames late all messages leave

    // These go to the client that has connected last.
    void send(const NetMsgResult& message);
    void sendBytes(std::span<const uint8_t> bytes);
    // The message as it is sent, empty when it is too large.
    std::vector<uint8_t> packet(const ISyncObjectNullable& message,
                                SerializerIdx set = SerializerIdx::NetMsg);
    void flush();  // sends all messages of this frame
    void hangUp(); // closes all connections

private:
    using Answers =
        std::unordered_map<std::type_index, std::function<std::shared_ptr<NetMsgResult>(const NetMsgBase&)>>;
    struct Client {
        std::unique_ptr<Connection> connection;
        std::vector<uint8_t> arrived;
        bool hasNews = false; // it has sent something, or closed its connection
        double tidyAt = 0;    // FrameLoop::realTime when no bytes from it or for it were last waiting here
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
    Answers basics_; // what the server can do by itself
    // When it has begun. Its clock goes on from there by itself: a client in this process sets the game's
    // clock by it.
    const int64_t startTick_;
    const double startTime_;
    uint32_t lastSession_ = 0;
    double worked_ = 0; // seconds of this frame, for requests
    int frameHandler_ = 0;
};

} // namespace game
