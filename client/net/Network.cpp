/*
 * Drives one TCP connection at a time from onFrame(): it reports that the connection is up, cuts
 * the received bytes into frames, decodes them and hands the results to the filters, then looks
 * for silence and for the end. Connect() only puts a new Connection in place. Since filters may
 * call it or Drop() in the middle of this, the steps hold the connection they began with and
 * compare it with connection_ before they go on. How long a server has been silent is counted from
 * the first ping without an answer.
 */
#include "client/net/Network.h"

#include <algorithm>
#include <cerrno>
#include <optional>
#include <span>
#include <typeinfo>
#include <utility>

#include "client/app/log/LogWriter.h"
#include "client/net/GameClient.h"
#include "client/net/LostLine.h"
#include "client/net/PacketLog.h"
#include "client/net/session/Session.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/FrameOrder.h"
#include "engine/web/TcpClient.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"
#include "messages/login/Ping.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace {

constexpr double patience = 30;     // seconds for a server that says nothing to a ping
constexpr double toldEach = 6;      // seconds of that: the player wonders why the world stands still
constexpr int maxReadsInFrame = 16; // a server that never ends talking must not stop the frame

void logFailure(const std::exception& e) {
    const std::string stack = stackTraceOf(e);
    const std::string first = stack.substr(0, stack.find_first_of("\r\n"));
    const std::string text = std::string(e.what()) + " AT " + (first.empty() ? "NO STACKTRACE" : first);
    LogWriter::report(text, stack);
    Logger::Error("[DONTSEND]" + text);
    Logger::Error("[DONTSEND]" + stack);
}

} // namespace

// The state of a single connection, so that a new one starts with no leftover bytes, silence or
// report of the one before.
struct Network::Connection {
    Connection(const std::string& host, uint16_t port)
        : tcp(host, port), endPoint(host + ":" + std::to_string(port)) {}

    TcpClient tcp;
    const std::string endPoint;
    TcpClient::Bytes arrived;              // the beginning of a frame
    bool reported = false;                 // the filters know that it was up
    std::optional<double> unansweredSince; // the ping after which the server has said nothing, real time

    int32_t told = 0; // how often the player has read of it

    // While this program stands still, loading or in the background, it hears nothing.
    void leaveOut(double standstill) {
        if (unansweredSince) *unansweredSince += standstill;
    }
    double silence() const { return unansweredSince ? FrameLoop::realTime() - *unansweredSince : 0; }
    bool isSilent() const { return silence() > patience; }
};

// Shared by all Network objects, since isLineSilent() asks without naming a connection.
static uint64_t silentFrame = 0; // the last one in which a server was silent; 0 when that is over

bool isLineSilent() {
    // The current and the previous frame both count, so the answer is the same whether the caller
    // runs before or after the connections in a frame.
    return silentFrame != 0 && FrameLoop::frame() - silentFrame < 2;
}
bool isLineLost() {
    const GameClient* const client = GameClient::Instance;
    return client && (!client->IsConnected(false) || isLineSilent());
}

Network::Network()
    : packetShield_(SerializerHelper::PACKET_BYTE_OFFSET, SerializerHelper::PACKET_BYTE_SIZE,
                    SerializerHelper::PACKETSHIELD_DNA()) {}

int Network::frameOrder() const {
    return FrameOrder::modules;
}

// --- The connection ---

void Network::Connect(const std::string& host, uint16_t port, GameClient& client, bool isGlobalServer) {
    client_ = &client;
    isGlobalServer_ = isGlobalServer;
    packetShield_.ResetIOBound(); // the server numbers the packets of each connection from 0
    // Nobody is told that the earlier connection ended; loops still working on it see that the
    // pointer has changed and stop.
    connection_ = std::make_shared<Connection>(host, port);
    Logger::Info("================== " + connection_->endPoint);
}

void Network::Disconnect() {
    // connection_ stays, because onFrame() needs it to notice the closed state and tell the
    // filters.
    if (connection_) connection_->tcp.close();
}

bool Network::connected() const {
    return connection_ && connection_->tcp.state() == TcpClient::State::connected;
}

bool Network::isConnecting() const {
    return connection_ && connection_->tcp.state() == TcpClient::State::connecting;
}

std::error_code Network::error() const {
    // Once the connection is gone, this is the reason that close() has kept.
    return connection_ ? std::error_code(connection_->tcp.error(), std::system_category()) : error_;
}

void Network::Send(const NetMsgBase& message) {
    if (!connection_) return;
    try {
        connection_->tcp.send(SerializerHelper::encodeNet(SerializerIdx::NetMsg, message, &packetShield_));
        const bool isPing = typeid(message) == typeid(NetMsg::Ping); // others may go without an answer
        // Only the first unanswered ping sets the time. If later ones moved it, regular pings
        // would keep the silence from ever reaching the limit.
        if (isPing && !connection_->unansweredSince) connection_->unansweredSince = FrameLoop::realTime();
    } catch (const std::exception& e) {
        Logger::Exception(e, "A request cannot be sent");
    }
}

// --- What hears of it ---

void Network::Subscribe(IReceiveFilter* filter) {
    if (!filters_.has([&](const IReceiveFilter& each) { return &each == filter; })) filters_.add(filter);
}

void Network::Unsubscribe(IReceiveFilter* filter) {
    filters_.remove([&](const IReceiveFilter& each) { return &each == filter; });
}

void Network::onFrame() {
    const std::shared_ptr<Connection> connection = connection_; // a filter may replace it
    if (!connection || !client_) return;
    constexpr float usualFrame = 1; // seconds, on the slowest device
    // A frame of 5 seconds moves the start of the silence 4 seconds later; one of up to 1 second
    // changes nothing.
    connection->leaveOut(std::max(FrameLoop::realDeltaTime() - usualFrame, 0.0f));
    if (!connection->reported && connected()) {
        connection->reported = true;
        filters_.each([this](IReceiveFilter& filter) { filter.OnConnected(*client_, *this); });
    }
    // Comes before the check for a closed connection, so that messages received in this frame are
    // handed over ahead of OnDisconnected().
    receive(connection);
    const auto toTell = static_cast<int32_t>(connection->silence() / toldEach);
    // After 13 seconds of silence toTell is 2: with told at 1 the hint is shown, and in the next
    // frame 2 is no longer above 2. The exchange stands first so that told is kept up even without
    // a character, and it falls back to 0 once the server speaks.
    if (toTell > std::exchange(connection->told, toTell) && Session::getTeamInfo())
        Toast::ShowMsg(hint("connection.slow"));
    if (toTell > 0) silentFrame = FrameLoop::frame();
    if (connection->isSilent()) {
        connection->tcp.close();
        Toast::SkipToast(); // which asks whether his line is slow
    }
    // A connection that a filter has replaced or dropped meanwhile ends here without a report.
    if (connection != connection_ || connection->tcp.state() != TcpClient::State::closed) return;
    // Cleared before the filters hear of the end: one that connects again at once would otherwise
    // lose its new connection.
    connection_ = nullptr;
    silentFrame = 0;
    close(*connection);
}

void Network::close(Connection& connection) {
    Logger::Warning("Disconnected " + connection.endPoint);
    // Silence goes first, because then it was this side that closed the socket, whose own error
    // would not tell why.
    error_ = {connection.isSilent() ? ETIMEDOUT : connection.tcp.error(), std::system_category()};
    if (error_) Logger::Warning(error_.message());
    // An attempt that never came up is not announced as a disconnection; its reason can still be
    // read from error().
    if (!connection.reported) return;
    filters_.each([this](IReceiveFilter& filter) { filter.OnDisconnected(*client_, *this); });
}

// --- Messages ---

void Network::receive(const std::shared_ptr<Connection>& connection) {
    for (int reads = 0; reads < maxReadsInFrame && connection == connection_; ++reads) {
        const TcpClient::Bytes bytes = connection->tcp.receive();
        if (bytes.empty()) return;
        // Whatever bytes arrive end the silence, not just the answer to the ping.
        connection->unansweredSince = std::nullopt;
        silentFrame = 0;
        connection->arrived.insert(connection->arrived.end(), bytes.begin(), bytes.end());
        try {
            takeFrames(connection);
        } catch (const std::exception& e) {
            Logger::Exception(e, "The server sent no proper message");
            // After a broken frame nobody can tell where the next one begins, so the connection
            // cannot go on.
            connection->tcp.close();
        }
    }
}

void Network::takeFrames(const std::shared_ptr<Connection>& connection) {
    // This view holds only while the vector is left alone; that is why the used bytes are erased
    // after the loop and not frame by frame.
    const std::span<const uint8_t> arrived = connection->arrived;
    std::size_t at = 0;
    while (connection == connection_ && arrived.size() - at >= SerializerHelper::PACKET_BYTE_SIZE) {
        const int32_t length = SerializerHelper::getLength(arrived, static_cast<int32_t>(at));
        // The length counts the header too. With 0 the loop would never advance, and a negative
        // length would become huge in the cast below and be waited for in vain.
        if (length < SerializerHelper::PACKET_BYTE_OFFSET) throw FormatException("A packet without a header");
        // With 150 bytes, a first frame of 100 and a second of 80, the first is handled and the
        // other 50 bytes stay until the rest has come.
        if (arrived.size() - at < static_cast<std::size_t>(length)) {
            if (PacketLog) logWaitingPacket(arrived.subspan(at), length);
            break;
        }
        int32_t offset = 0;
        const auto message = SerializerHelper::decodeNet(SerializerIdx::NetMsg, arrived.subspan(at, length),
                                                         offset, length, &packetShield_);
        // Moves on before the null check, so that a refused packet is skipped whole and not read
        // again.
        at += static_cast<std::size_t>(length);
        if (!message) continue; // the codec refused it, and said so
        if (PacketLog) logReceivedPacket(*message);
        // Messages of other kinds are dropped here.
        if (const auto* result = dynamic_cast<const NetMsgResult*>(message.get())) handOver(*result);
    }
    connection->arrived.erase(connection->arrived.begin(),
                              connection->arrived.begin() + static_cast<std::ptrdiff_t>(at));
}

void Network::handOver(const NetMsgResult& message) {
    filters_.each([&message](IReceiveFilter& filter) {
        // Caught for each filter: the others still get the message, and the exception does not
        // reach receive(), which would take it for a broken message and close the connection.
        try {
            filter.OnMsg(message);
        } catch (const std::exception& e) {
            logFailure(e);
        }
    });
}

} // namespace game
