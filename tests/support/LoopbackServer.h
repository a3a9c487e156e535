#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "core/tools/FileDescriptor.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"
#include "sync/codec/ServerPacketShield.h"

namespace game {

// Login, game and global server in one, for this machine alone: it speaks the real protocol over real
// connections. It works once a frame, before the client does, keeps the clock and signs in whoever comes; a
// test says what else it answers.
class LoopbackServer {
public:
    // At a free port unless one is given.
    explicit LoopbackServer(uint16_t port = 0);
    ~LoopbackServer();

    std::string address() const; // "127.0.0.1:" and the port
    // Nobody can connect any longer.
    void stop() { listening_ = {}; }
    std::size_t connections() const { return clients_.size(); }

    // Whatever arrived, oldest first, from all connections.
    std::vector<std::shared_ptr<NetMsgBase>> received;
    template <class Message>
    std::vector<const Message*> all() const {
        std::vector<const Message*> all;
        for (const auto& each : received) {
            if (const auto* message = dynamic_cast<const Message*>(each.get())) all.push_back(message);
        }
        return all;
    }

    // Answers each request of this class, in place of the earlier answer. One that gives null says nothing.
    template <class Message>
    void answer(std::function<std::shared_ptr<NetMsgResult>(const Message&)> how) {
        answers_[typeid(Message)] = [how](const NetMsgBase& request) {
            return how(static_cast<const Message&>(request));
        };
    }
    bool silent = false; // it hears, but answers nothing

    // To the connection that came last.
    void send(const NetMsgResult& message);
    void sendBytes(std::span<const uint8_t> bytes);
    std::vector<uint8_t> packet(const NetMsgResult& message); // as it would be sent, and counted
    void hangUp();                                            // on all

private:
    struct Client;

    void serve();
    void listen(Client& client);
    void takeRequests(Client& client);
    void reply(Client& client, std::shared_ptr<NetMsgBase> request);

    FileDescriptor listening_;
    ServerPacketShield shield_;
    std::vector<std::unique_ptr<Client>> clients_;
    std::unordered_map<std::type_index, std::function<std::shared_ptr<NetMsgResult>(const NetMsgBase&)>>
        answers_;
    uint32_t lastSession_ = 0;
    int frameHandler_ = 0;
};

} // namespace game
