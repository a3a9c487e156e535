#include "server/LoopbackServer.h"

#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>

#include <algorithm>
#include <cmath>
#include <typeindex>
#include <unordered_set>
#include <utility>

#include "core/generic/Type.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/TimeSync.h"
#include "server/ListeningSocket.h"
#include "server/Work.h"
#include "sync/packets/SerializerHelper.h"

namespace game {
namespace {

// Limits for one frame, so that no client keeps the others waiting. The rest is done in later frames.
constexpr int32_t mostNewClients = 60;
constexpr std::size_t mostClients = 10'000; // that the server has time for
constexpr double mostWork = 0.03;           // seconds

// Whether enough file numbers stay free behind this socket for accounts and everything else, even when many
// clients come in one frame. The system always gives out the lowest free number.
bool leavesRoom(const FileDescriptor& socket) {
    constexpr rlim_t kept = 32 + mostNewClients;
    rlimit limit{};
    getrlimit(RLIMIT_NOFILE, &limit);
    return static_cast<rlim_t>(socket.get()) + kept < limit.rlim_cur;
}

// Adds the work for one request to that of the frame, also for one that cannot be read: thousands of
// connections may each send one at the same time.
struct Counted {
    double& sum;
    const double begin = Work::now();
    ~Counted() {
        if (Work::isCounted) sum += Work::now() - begin;
    }
};

} // namespace

LoopbackServer::LoopbackServer(uint16_t port)
    : listening_(listenOnThisMachine(port)),
      shield_(SerializerHelper::PACKET_BYTE_OFFSET, SerializerHelper::PACKET_BYTE_SIZE,
              SerializerHelper::PACKETSHIELD_DNA()),
      startTick_(TimeUtil::NowTicks()),
      startTime_(FrameLoop::realTime()) {
    SerializerHelper::init({});
    signInAnybody();
    frameHandler_ = FrameLoop::readingInput.add([this] { serve(); });
}

LoopbackServer::~LoopbackServer() {
    FrameLoop::readingInput.remove(frameHandler_);
}

std::string LoopbackServer::address() const {
    return format("127.0.0.1:{0}", portOf(listening_));
}

void LoopbackServer::signInAnybody() {
    using namespace NetMsg;
    setAnswer<Ping>(basics_, [](const Ping& ping) {
        auto result = std::make_shared<Ping::Result>(&ping);
        result->sendTime = ping.sendTime;
        return result;
    });
    setAnswer<TimeSync>(basics_, [this](const TimeSync& sync) {
        auto result = std::make_shared<TimeSync::Result>(&sync);
        result->count = sync.count;
        result->clienttick = sync.clienttick;
        result->servertick =
            startTick_ + std::llround((FrameLoop::realTime() - startTime_) * GameTime::TicksPerSec);
        result->testTick = TimeUtil::GetTickProvider()->GetTestTick();
        result->timebasis = TimeUtil::timebasis();
        return result;
    });
    setAnswer<Auth>(basics_, [](const Auth& auth) {
        auto result = std::make_shared<Auth::Result>(&auth);
        result->userNid = auth.userNid == 0 ? 1 : auth.userNid;
        return result;
    });
    setAnswer<SelectGameServer>(basics_, [this](const SelectGameServer& select) {
        auto result = std::make_shared<SelectGameServer::Result>(&select);
        result->gameServerAddr = this->address();
        return result;
    });
    setAnswer<AuthToGameServer>(basics_, [](const AuthToGameServer& auth) {
        auto result = std::make_shared<AuthToGameServer::Result>(&auth);
        result->authKey = 4711;
        return result;
    });
}

// --- Once a frame ---

void LoopbackServer::serve() {
    welcome();
    if (worked_ >= mostWork) order(); // the last frame had no time for all
    worked_ = Work::isCounted ? std::min(std::exchange(Work::owed, 0), mostWork / 2) : 0;
    lookForNews();
    std::size_t heard = 0;
    for (std::size_t i = 0; i < clients_.size(); ++i) {
        if (worked_ < mostWork) heard = i;
        listen(*clients_[i]);
    }
    if (!host) flush(); // who has one does it when the answers may leave
    for (std::size_t i = 0; i < clients_.size(); ++i) {
        Connection& connection = *clients_[i]->connection;
        if (connection.isOpen()) continue;
        connection.flush();
        forget(connection);
    }
    // When time has run out, the next frame begins behind the last client that was heard: otherwise the same
    // ones would come first each time.
    if (worked_ >= mostWork)
        std::rotate(clients_.begin(), clients_.begin() + static_cast<std::ptrdiff_t>(heard) + 1,
                    clients_.end());
    std::erase_if(clients_, [](const auto& client) { return !client->connection->isOpen(); });
}

// Takes new clients. When there is no room, the one that has been connected longest without signing in has to
// leave: otherwise anybody could keep all others out by idle connections.
void LoopbackServer::welcome() {
    const auto makeRoom = [this] { // false when all have signed in
        Connection* first = nullptr;
        for (const auto& client : clients_) {
            Connection& each = *client->connection;
            const bool mayLeave = each.isOpen() && !each.isSignedIn;
            if (mayLeave && (!first || each.since < first->since)) first = &each;
        }
        if (first) first->Close();
        return first != nullptr;
    };
    for (int32_t i = 0; i < mostNewClients; ++i) {
        FileDescriptor socket(accept4(listening_.get(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC));
        if (socket.get() < 0) return;
        const bool hasRoom = clients_.size() < mostClients && leavesRoom(socket);
        if (!hasRoom && !makeRoom()) continue;
        clients_.push_back(std::make_unique<Client>());
        clients_.back()->connection = std::make_unique<Connection>(*this, std::move(socket), ++lastSession_);
        clients_.back()->tidyAt = FrameLoop::realTime();
    }
}

// Decides who is heard first: clients that have cost little work lately, and in every other frame those whom
// the host prefers. This keeps programs with hundreds of connections from slowing down the others.
void LoopbackServer::order() {
    std::ranges::stable_sort(clients_, {}, [](const auto& client) { return client->connection->load(); });
    if (!hearsFirst || FrameLoop::frame() % 2 != 0) return;
    std::ranges::stable_partition(clients_,
                                  [this](const auto& client) { return hearsFirst(*client->connection); });
}

// Finds the clients that have sent something. One call for all, as there may be thousands of silent ones.
void LoopbackServer::lookForNews() {
    std::vector<pollfd> sockets;
    for (const auto& client : clients_) sockets.push_back({client->connection->socket(), POLLIN, 0});
    poll(sockets.data(), sockets.size(), 0);
    for (std::size_t i = 0; i < clients_.size(); ++i) clients_[i]->hasNews = sockets[i].revents != 0;
}

void LoopbackServer::listen(Client& client) {
    Connection& connection = *client.connection;
    constexpr std::size_t longestPacket = 65535;
    if (client.hasNews && client.arrived.size() < longestPacket) connection.read(client.arrived);
    const double itsPatience = connection.isSignedIn ? 10 * patience : patience;
    // While a frame lasts nobody can be heard. The program may have stood still in it, with its own client.
    const double heardUntil = FrameLoop::realTime() - FrameLoop::realDeltaTime();
    if (patience > 0 && heardUntil > connection.since + itsPatience) {
        if (connection.isSignedIn)
            Logger::Info(format("connection {0} says nothing any more and is closed", connection.id()),
                         connection.sessionIdx());
        return connection.Close();
    }
    try {
        takeRequests(client);
    } catch (const std::exception& e) {
        Logger::Warning(format("The client sent no proper message: {0}", e.what()), connection.sessionIdx());
        client.connection->Close();
    }
}

void LoopbackServer::takeRequests(Client& client) {
    int32_t taken = 0; // bytes
    while (worked_ < mostWork) {
        const int32_t rest = static_cast<int32_t>(client.arrived.size()) - taken;
        if (rest < SerializerHelper::PACKET_BYTE_OFFSET) break;
        const int32_t length = SerializerHelper::getLength(client.arrived, taken);
        if (rest < length || !client.connection->hasTurn(length)) break;
        const Counted counted{worked_};
        const auto request = std::dynamic_pointer_cast<NetMsgBase>(SerializerHelper::decodeNet(
            *client.connection, SerializerIdx::NetMsg, client.arrived, taken, length, &shield_));
        if (!request) throw FormatException("It is no request");
        request->session = client.connection.get();
        received.push_back(request);
        const Work work(*client.connection);
        reply(*request);
    }
    client.arrived.erase(client.arrived.begin(), client.arrived.begin() + taken);
    if (client.arrived.empty()) client.arrived.shrink_to_fit();
}

// Once for each class, however often it comes.
static void tellUnanswered(const NetMsgBase& request) {
    static std::unordered_set<std::type_index> told;
    if (told.insert(typeid(request)).second)
        Logger::Warning(format("Nobody answers {0}", Type::named(typeid(request)).name));
}

void LoopbackServer::reply(const NetMsgBase& request) {
    if (silent) return;
    auto found = answers_.find(typeid(request));
    if (found == answers_.end()) {
        if (host && host(request)) return;
        found = basics_.find(typeid(request));
        if (found == basics_.end()) return host ? tellUnanswered(request) : void();
    }
    const auto how = found->second; // it may set another
    if (const auto result = how(request)) request.session->Send(*result);
}

// Ends a connection. Requests of it that somebody has kept lose their session.
void LoopbackServer::forget(Connection& connection) {
    left(connection);
    shield_.ResetIOBound(connection.sessionIdx());
    for (const auto& request : received) {
        if (request->session == &connection) request->session = nullptr;
    }
}

// --- What it says ---

std::vector<uint8_t> LoopbackServer::packet(const ISyncObjectNullable& message, SerializerIdx set) {
    return SerializerHelper::encodeNet(set, message, &shield_);
}

void LoopbackServer::send(const NetMsgResult& message) {
    sendBytes(packet(message));
}

void LoopbackServer::sendBytes(std::span<const uint8_t> bytes) {
    const auto idOf = [](const auto& client) { return client->connection->id(); };
    (*std::ranges::max_element(clients_, {}, idOf))->connection->write(bytes);
}

// Sends what waits. When unread answers and unfinished requests take too much memory in all, the client that
// takes most for the longest time has to leave: who comes into a full field has a lot to read at once, and
// programs that read nothing would drive him out.
void LoopbackServer::flush() {
    constexpr std::size_t most = 64 << 20; // bytes
    const auto kept = [](const auto& client) {
        return client->connection->unread() + client->arrived.capacity();
    };
    const double now = FrameLoop::realTime();
    std::size_t sum = 0;
    for (const auto& client : clients_) {
        client->connection->flush();
        if (kept(client) == 0) client->tidyAt = now;
        sum += kept(client);
    }
    const auto weight = [&](const auto& client) {
        return static_cast<double>(kept(client)) * (now - client->tidyAt);
    };
    if (sum > most) (*std::ranges::max_element(clients_, {}, weight))->connection->closeUnread();
}

void LoopbackServer::hangUp() {
    flush();
    for (const auto& client : clients_) forget(*client->connection);
    clients_.clear();
}

} // namespace game
