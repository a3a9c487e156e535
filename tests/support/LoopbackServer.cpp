/*
 * Plays the server on a non-blocking loopback socket inside the frame loop, without a thread of
 * its own. In each frame serve() accepts whoever waits and listen() gathers what a connection has
 * sent; takeRequests() cuts whole packets off the front of that and reply() looks up the answer by
 * the request's class. All connections share one shield, while each has its own session. Nothing
 * is heard or answered unless frames run.
 */
#include "tests/support/LoopbackServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>

#include <cerrno>
#include <system_error>

#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/TimeSync.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/PacketCodec.h"
#include "tests/support/TestSession.h"

namespace game {

struct LoopbackServer::Client {
    FileDescriptor socket;
    TestSession session;
    // Bytes that are not yet a whole packet. A packet may come in pieces over several frames, so
    // they stay here in between.
    std::vector<uint8_t> arrived;
    // Only a mark: serve() erases the client after its loop over all of them, so no index shifts
    // and no reference dies meanwhile.
    bool gone = false;
};

LoopbackServer::LoopbackServer(uint16_t port)
    : listening_(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)),
      shield_(makeCodec<ServerPacketShield>()) {
    SerializerHelper::init({});
    const int yes = 1;
    setsockopt(listening_.get(), SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    const sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    // With port 0 the system chooses a free one, which address() later reads back from the socket.
    if (bind(listening_.get(), reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
        ::listen(listening_.get(), 5) != 0) {
        throw std::system_error(errno, std::generic_category(), "The test's server");
    }
    // Added only once the socket listens. The handler captures this, and a constructor that throws
    // runs no destructor to remove it.
    frameHandler_ = FrameLoop::readingInput.add([this] { serve(); });

    answer<NetMsg::Ping>([](const NetMsg::Ping& ping) {
        auto result = std::make_shared<NetMsg::Ping::Result>(&ping);
        result->sendTime = ping.sendTime;
        return result;
    });
    answer<NetMsg::TimeSync>([](const NetMsg::TimeSync& sync) {
        auto result = std::make_shared<NetMsg::TimeSync::Result>(&sync);
        result->count = sync.count;
        result->clienttick = sync.clienttick;
        result->servertick = TimeUtil::NowTicks();
        result->timebasis = TimeUtil::timebasis();
        return result;
    });
    answer<NetMsg::Auth>([](const NetMsg::Auth& auth) {
        auto result = std::make_shared<NetMsg::Auth::Result>(&auth);
        // A client that sends 0 becomes user 1; any other number is given back as it came.
        result->userNid = auth.userNid == 0 ? 1 : auth.userNid;
        return result;
    });
    answer<NetMsg::SelectGameServer>([this](const NetMsg::SelectGameServer& select) {
        auto result = std::make_shared<NetMsg::SelectGameServer::Result>(&select);
        result->gameServerAddr = this->address();
        return result;
    });
    answer<NetMsg::AuthToGameServer>([](const NetMsg::AuthToGameServer& auth) {
        auto result = std::make_shared<NetMsg::AuthToGameServer::Result>(&auth);
        result->authKey = 4711;
        return result;
    });
}

LoopbackServer::~LoopbackServer() {
    FrameLoop::readingInput.remove(frameHandler_);
}

std::string LoopbackServer::address() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(listening_.get(), reinterpret_cast<sockaddr*>(&address), &size);
    return "127.0.0.1:" + std::to_string(ntohs(address.sin_port));
}

void LoopbackServer::serve() {
    for (;;) {
        FileDescriptor socket(accept4(listening_.get(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC));
        if (socket.get() < 0) break;
        clients_.push_back(
            std::make_unique<Client>(Client{std::move(socket), TestSession(++lastSession_), {}}));
    }
    for (std::size_t i = 0; i < clients_.size(); ++i) listen(*clients_[i]);
    std::erase_if(clients_, [](const auto& client) { return client->gone; });
}

void LoopbackServer::listen(Client& client) {
    uint8_t bytes[65536];
    // A count of 0 means that the other side has closed. A negative one ends the loop, usually
    // because nothing more is there for now.
    for (ssize_t count; (count = recv(client.socket.get(), bytes, sizeof bytes, 0)) >= 0;) {
        if (count == 0) {
            client.gone = true;
            return;
        }
        client.arrived.insert(client.arrived.end(), bytes, bytes + count);
    }
    try {
        takeRequests(client);
    } catch (const std::exception& e) {
        Logger::Exception(e, "The client sent no proper message");
        client.gone = true;
    }
}

void LoopbackServer::takeRequests(Client& client) {
    while (client.arrived.size() >= 4) {
        const int32_t length = SerializerHelper::getLength(client.arrived, 0);
        // The loop ends only as the buffer shrinks, and a length of 0 would take nothing off it.
        // The exception reaches listen(), which drops the connection.
        if (length < SerializerHelper::PACKET_BYTE_OFFSET) throw FormatException("A packet without a header");
        // The length counts the whole packet with its header. With 100 bytes here and a length of
        // 60, one packet is taken and 40 bytes stay; if the next length is 50, they wait for a
        // later frame.
        if (client.arrived.size() < static_cast<std::size_t>(length)) return;
        int32_t offset = 0;
        const auto message = SerializerHelper::decodeNet(client.session, SerializerIdx::NetMsg,
                                                         client.arrived, offset, length, &shield_);
        client.arrived.erase(client.arrived.begin(), client.arrived.begin() + length);
        if (message) reply(client, std::dynamic_pointer_cast<NetMsgBase>(message));
    }
}

void LoopbackServer::reply(Client& client, std::shared_ptr<NetMsgBase> request) {
    // typeid sees the class of the object itself, so an answer given for a base class is not found
    // for a derived request.
    const auto answer = answers_.find(typeid(*request));
    // Kept before anything decides about a reply, so a test also finds the requests that got none.
    received.push_back(request);
    if (silent || answer == answers_.end()) return;
    const auto result = answer->second(*request);
    if (!result) return;
    const auto bytes = packet(*result);
    ::send(client.socket.get(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
}

std::vector<uint8_t> LoopbackServer::packet(const NetMsgResult& message) {
    return SerializerHelper::encodeNet(SerializerIdx::NetMsg, message, &shield_);
}

void LoopbackServer::send(const NetMsgResult& message) {
    sendBytes(packet(message));
}

// Needs at least one connection, since back() of an empty vector is undefined. serve() appends, so
// the last is the newest.
void LoopbackServer::sendBytes(std::span<const uint8_t> bytes) {
    ::send(clients_.back()->socket.get(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
}

// What was received stays. Do not call this from an answer: reply() still uses its client
// afterwards.
void LoopbackServer::hangUp() {
    clients_.clear();
}

} // namespace game
