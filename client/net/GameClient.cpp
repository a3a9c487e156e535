/*
 * Sends the game's requests and brings each answer back to the one who asked. There are two
 * connections, and messages go to the global one while it is up and not being left. Request stamps
 * a message, notes it as pending and queues it; sendWaiting sends the queue in order once there is
 * a connection. OnMsg shows what arrives to the filters and the packet handler before it ends the
 * pending request. Losing a connection, or a new key, drops what is pending through lose.
 */
#include "client/net/GameClient.h"

#include <algorithm>
#include <utility>

#include "client/app/log/LogWriter.h"
#include "client/app/log/MYLOG.h"
#include "client/net/CodecErrors.h"
#include "client/net/LostRequests.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/SettledReply.h"
#include "client/net/login/ClockSync.h"
#include "client/net/session/Session.h"
#include "client/platform/PlatformUtil.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Application.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "messages/base/ServerError.h"
#include "messages/login/Ping.h"
#include "messages/login/TimeSync.h"

namespace game {

constinit Event<> GameClient::connectionLost;

namespace {

constexpr double secondsBetweenPings = 10;
constexpr int32_t timeSyncTimeoutMs = 2000;

void reportError(const NetMsg::ServerError& error) {
    LogWriter::report("[ServerError]" + std::string(error.packet) + " " + std::string(error.msg), error.stack,
                      error.dump);
    Logger::Warning("[DONTSEND][ServerError]" + std::string(error.packet) + "\n" + std::string(error.msg) +
                    "\n" + std::string(error.log) + "\n" + std::string(error.stack) + "\n" +
                    std::string(error.dump));
}

// Seconds of real time, without those for which this program has stood still: it hears no answer meanwhile.
double timeToHear() {
    constexpr float usualFrame = 1; // seconds, on the slowest device
    static double standstills = 0;
    static uint64_t last = 0; // frame
    // Counts each frame once, however often this is called in it. A frame of 5 seconds adds 4 to
    // the standstills, so this clock moves on by 1 and requests don't time out merely because the
    // program hung. Start times and checks must both come from here.
    if (std::exchange(last, FrameLoop::frame()) != FrameLoop::frame())
        standstills += std::max(FrameLoop::realDeltaTime() - usualFrame, 0.0f);
    return FrameLoop::realTime() - standstills;
}

} // namespace

GameClient& GameClient::CreateTestGameClient() {
    SceneObject* object = SceneObject::create("gameclient");
    object->keepAcrossScenes();
    Instance = object->add<GameClient>();
    Instance->Init();
    return *Instance;
}

// Has to run before Connect, Request or onFrame, which use the connections without a check.
void GameClient::Init() {
    pongErrCount_ = 0;
    network_ = addConnection("Network");
    networkGlobalServer_ = addConnection("NetworkGlobal");
    logCodecErrors();
}

Network* GameClient::addConnection(const char* name) {
    Network* network = SceneObject::create(name, object())->add<Network>();
    network->Subscribe(this);
    return network;
}

void GameClient::onEnable() {
    listen(Application::paused, [this](bool paused) { paused_ = paused; });
}

int GameClient::frameOrder() const {
    return FrameOrder::modules + 1; // after its connections
}

void GameClient::onFrame() {
    pendingRequests_.endTimedOut(timeToHear());
    // The count is taken beforehand, so requests that are queued while these run wait for the next
    // frame. With two in the queue, the first of which adds a third, two run now and one stays.
    for (std::size_t count = nextFrame_.size(); count > 0; --count) {
        const auto request = std::move(nextFrame_.front());
        nextFrame_.pop_front();
        request();
    }
    sendWaiting();
}

// --- Connections ---

static void lose(const Network& own, PendingRequests& requests) {
    requests.clear();
    own.object()->need<LostRequests>().loseAll();
}

bool GameClient::Connect(bool globalServer, const std::string& connectionString) {
    MYLOG::Log("Connecting");
    // From here on a lost connection is announced again, even after a graceful Disconnect.
    isDisconnecting_ = false;
    if (connectionString.empty()) return false;
    const std::size_t colon = connectionString.find(':');
    const std::string host = connectionString.substr(0, colon);
    int32_t port = 0;
    if (colon != std::string::npos) {
        // The port ends at a second colon or at the end of the text: "host:7000" and "host:7000:x"
        // both give 7000. Without a colon or a host, or with a port outside 1 to 65535, the
        // connections stay untouched.
        const std::size_t end = connectionString.find(':', colon + 1);
        tryParse(std::string_view(connectionString).substr(colon + 1, end - colon - 1), port);
    }
    if (colon == std::string::npos || host.empty() || port <= 0 || port > 65535) {
        Logger::Error("No address of a server: " + connectionString);
        return false;
    }
    // Leaves the global server first: otherwise all requests would go on there, even those of the new
    // sign-in.
    const bool leavesGlobal = !globalServer && networkGlobalServer_->connected();
    // Must come before Drop and Connect, while it can still be seen which connection is up.
    // Requests made over the old one get no answer on the new one.
    if (leavesGlobal || connection(globalServer)->connected()) lose(*network_, pendingRequests_);
    if (!globalServer) networkGlobalServer_->Drop();
    disconnectingGlobalServer_ = false;
    connection(globalServer)->Connect(host, static_cast<uint16_t>(port), *this, globalServer);
    return true;
}

void GameClient::Disconnect(DisconnectType type) {
    MYLOG::Log("Disconnecting " + EnumUtil<DisconnectType>::ToString(type));
    lose(*network_, pendingRequests_);
    // Set before the network is told, so that OnDisconnected finds it and doesn't announce a loss
    // the player asked for.
    if (type == DisconnectType::Graceful) isDisconnecting_ = true;
    network_->Disconnect();
}

void GameClient::DisconnectWithGlobalServer() {
    networkGlobalServer_->Disconnect();
}

bool GameClient::isOnline() const {
    const Session* session = Session::instance();
    return session && session->IsReady() && !session->SwitchingApp && !session->PausingApp;
}

void GameClient::OnConnected(GameClient& client, Network& network) {
    receiverFilters_.each([&](IReceiveFilter& filter) {
        FrameLoop::guarded("OnConnected", [&] { filter.OnConnected(client, network); });
    });
    // Ends the former loop first, otherwise a second connection would leave two of them pinging.
    pingRoutine_.stop();
    pingRoutine_ = start(Ping());
}

void GameClient::OnDisconnected(GameClient& client, Network& network) {
    Logger::Info(format("OnDisconnected isDiconnecting:{0}  disconnectingGlobalServer:{1} globalserver:{2}",
                        isDisconnecting_, disconnectingGlobalServer_, network.isGlobalServer()));
    // If the ordinary connection ends while the global one is up, the pending requests are kept,
    // since DoSend has been using the global one.
    if (network.isGlobalServer() || !IsConnected(true)) lose(*network_, pendingRequests_); // they went there
    if (disconnectingGlobalServer_ && network.isGlobalServer()) return;
    receiverFilters_.each([&](IReceiveFilter& filter) {
        FrameLoop::guarded("OnDisconnected", [&] { filter.OnDisconnected(client, network); });
    });
    pingRoutine_.stop();
    // Neither a graceful end nor one during a pause of the application counts as a lost
    // connection.
    if (!isDisconnecting_ && !paused_) connectionLost();
}

Routine GameClient::Ping() {
    for (;;) {
        NetMsg::Ping ping;
        ping.sendTime = GameTime::GetGameTick();
        const auto pong = [this](const NetMsg::Ping::Result& result) {
            pongErrCount_ = 0;
            // The time there and back in seconds, from the send time the answer carries. Sent at
            // second 100.00 and heard at 100.08, it is 0.08.
            lastPing = GameTime::ticksToSec(GameTime::GetGameTick() - result.sendTime);
        };
        const auto pongError = [this](const ReqError& error) { // one that a new sign-in has dropped is none
            if (error.serverError) Logger::Warning("PongError " + toText(++pongErrCount_));
        };
        NetMsgExtension::Request(ping, *this, pong, pongError);
        co_await seconds(secondsBetweenPings);
    }
}

void GameClient::DoTimeSync(GameClient& client, int32_t count) {
    NetMsg::TimeSync sync;
    sync.count = count;
    sync.clienttick = GameTime::GetLocalTick();
    NetMsgExtension::Request(sync, client, NetMsgExtension::OnResult<NetMsg::TimeSync>(ClockSync::follow), {},
                             timeSyncTimeoutMs);
}

// --- Requests ---

// Takes an answer that comes when nobody waits for it any more: what the server has done still counts for the
// character.
static GameRequestCallback settlingLate(std::shared_ptr<const NetMsgBase> request) {
    return [settle = settledReply(std::move(request))](const NetMsgResult& reply) {
        settle(reply);
        // Comes after settling, so that the windows are drawn from the new state, and only when
        // there is a character.
        if (Session::getTeamInfo()) WindowManager::Invalidate();
    };
}

// Without a callback or a result type the message is sent and nothing waits for it. Otherwise the
// waiting time runs from this call and not from the sending, so time spent in the queue without a
// connection counts too.
void GameClient::Request(std::shared_ptr<NetMsgBase> netmsg, const std::type_info* resultType,
                         GameRequestCallback callback, ErrorCallback onErr, int32_t timeoutMs) {
    netmsg->deviceId = PlatformUtil::deviceId();
    netmsg->authKey = authKey;
    netmsg->packetIdx = packetIdx_++;
    if (callback && resultType) {
        // Has to stand before the lines that copy onErr and move the callback away.
        network_->object()->need<LostRequests>().watch(callback, onErr);
        const auto failed = [=, this, late = settlingLate(netmsg)](const ReqError& error) {
            // After a time-out the message is entered again, this time without a limit, so that a
            // late answer is still settled. The caller hears of the error now and doesn't get that
            // answer.
            if (error.errType == ReqError::Type::TimeOut) pendingRequests_.add({netmsg, resultType, late});
            onErr(error);
        };
        // Entered before it is sent, so that an answer can't come before there is an entry for it.
        pendingRequests_.add({netmsg, resultType, std::move(callback), failed, timeoutMs, timeToHear()});
    }
    unsent_.push_back(std::move(netmsg));
    sendWaiting();
}

void GameClient::RequestNextFrame(std::shared_ptr<NetMsgBase> netmsg, const std::type_info* resultType,
                                  GameRequestCallback callback, ErrorCallback onErr, int32_t timeoutMs) {
    // Keeps copies of everything until then. The message gets its key and index only when Request
    // runs, so they are those of the later moment.
    nextFrame_.push_back([=, this] { Request(netmsg, resultType, callback, onErr, timeoutMs); });
}

void GameClient::setAuthKey(int32_t key) {
    authKey = key;
    // The numbering begins anew with each key: the next message gets 0. Requests made under the
    // former key are dropped.
    packetIdx_ = 0;
    lose(*network_, pendingRequests_);
}

void GameClient::sendWaiting() {
    // Asks before each message, so if the connection ends midway the rest stays queued in order
    // for a later frame.
    while (!unsent_.empty() && IsConnected(false)) {
        const auto netmsg = std::move(unsent_.front());
        unsent_.pop_front();
        DoSend(*netmsg);
    }
}

void GameClient::DoSend(const NetMsgBase& netmsg) {
    connection(IsConnected(true) && !disconnectingGlobalServer_)->Send(netmsg);
}

// --- Messages ---

void GameClient::addReceiveFilter(IReceiveFilter* filter) {
    // A filter added twice would see each message twice.
    if (receiverFilters_.has([&](const IReceiveFilter& each) { return &each == filter; })) return;
    receiverFilters_.add(filter);
}

void GameClient::removeReceiveFilter(IReceiveFilter* filter) {
    receiverFilters_.remove([&](const IReceiveFilter& each) { return &each == filter; });
}

void GameClient::OnMsg(const NetMsgResult& message) {
    // Each step is guarded on its own, so that a failure in one filter keeps neither the others
    // nor the pending request from getting the message.
    receiverFilters_.each(
        [&](IReceiveFilter& filter) { FrameLoop::guarded("OnMsg", [&] { filter.OnMsg(message); }); });
    FrameLoop::guarded("OnMsg", [&] { packetHandler_.OnMsg(message); });

    if (const auto* notify = dynamic_cast<const NetMsg::TimeSync::TestTickNotify*>(&message)) {
        Logger::Log("TestTickNotify");
        TimeUtil::GetTickProvider()->SetTestTick(notify->testTick);
        WindowManager::Invalidate();
    } else if (const auto* error = dynamic_cast<const NetMsg::ServerError*>(&message)) {
        // Remains false if onError fails, so that the error is reported in that case too.
        bool isKnown = false;
        FrameLoop::guarded("onError", [&] { isKnown = onError(error->msg); });
        if (!isKnown) reportError(*error);
        // The request ends with the error even if onError knew it, otherwise its sender would wait
        // on until the time-out.
        pendingRequests_.end(*error);
    } else {
        pendingRequests_.end(message);
    }
}

} // namespace game
