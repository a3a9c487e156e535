#pragma once

#include <deque>
#include <memory>
#include <string>

#include "client/net/GameRequest.h"
#include "client/net/Network.h"
#include "client/net/PacketHandler.h"

namespace game {

GAME_ENUM(DisconnectType, Graceful, ByError)

// This client's end of the protocol: a connection to its own server, and one to the global server where
// contents of several servers meet. While that is up, all requests go there.
class GameClient : public Component, public Network::IReceiveFilter {
public:
    // The one that features talk to; none before the sign-in begins.
    inline static Ref<GameClient> Instance;
    // One that needs no sign-in and stays when scenes change, for tools.
    static GameClient& CreateTestGameClient();

    // A connection ended that the client did not end. After a pause the Session tells it, once the player is
    // back.
    static Event<> connectionLost;

    void Init(); // before anything else

    // --- Connections ---

    // Goes to "host:port"; false when that is no address. Connecting to its own server leaves the global one.
    bool Connect(bool globalServer, const std::string& connectionString);
    // Leaves its own server, and forgets the requests that wait for a reply.
    void Disconnect(DisconnectType type);
    bool isDisconnecting() const { return isDisconnecting_; } // gracefully, until it connects again
    void DisconnectWithGlobalServer();
    // While set, the end of the global connection is none that anybody hears of.
    void SetDisconnectingGlobalServer(bool disconnecting) { disconnectingGlobalServer_ = disconnecting; }
    bool IsConnected(bool globalServer) const {
        return !testConnectError && connection(globalServer)->connected();
    }
    bool testConnectError = false; // for developers: as if there were no connection
    bool IsConnecting(bool globalServer) const { return connection(globalServer)->isConnecting(); }
    std::error_code GetLastError(bool globalServer) const { return connection(globalServer)->error(); }
    ClientPacketShield& packetShield() { return network_->packetShield(); }
    bool isOnline() const; // with a character, and the application is at the front

    // --- Messages ---

    // Stamps the request and sends it, as soon as there is a connection. The callback gets the reply of
    // exactly that class; with neither nobody waits. The time-out is in milliseconds, 0 for none.
    // NetMsgExtension is easier to use.
    void Request(std::shared_ptr<NetMsgBase> netmsg, const std::type_info* resultType = nullptr,
                 GameRequestCallback callback = {}, ErrorCallback onErr = {}, int32_t timeoutMs = 0);
    void RequestNextFrame(std::shared_ptr<NetMsgBase> netmsg, const std::type_info* resultType = nullptr,
                          GameRequestCallback callback = {}, ErrorCallback onErr = {}, int32_t timeoutMs = 0);
    // Of a new sign-in: requests are numbered from 0 again, and those of the old one are forgotten.
    void setAuthKey(int32_t authKey);
    int32_t authKey = 0;

    // Receive filters hear of each message first, then who asked for its class, last who made the request.
    void addReceiveFilter(IReceiveFilter* filter); // once, also when it is called again
    void removeReceiveFilter(IReceiveFilter* filter);
    // Lets the owner hear of each message of that class, asked for or not, or no longer.
    template <class T, class Owner>
    void SubscribePacket(Owner* owner, void (Owner::*operation)(const T&), bool subscribe) {
        subscribe ? packetHandler_.Add(owner, operation) : packetHandler_.Remove(owner, operation);
    }

    // Tells the player what an error text of a server means. False when nobody knows it: it needs a report.
    static bool onError(const std::string& msg);

    // Asks for the server's clock, and sets this client's clocks by the answer. One exchange alone leaves the
    // game's clock off by what the device's clock is off: a sign-in makes three. Without an answer nothing
    // changes.
    static void DoTimeSync(GameClient& client, int32_t count);

    // Seconds that the last ping took, there and back.
    inline static float lastPing = 0;
    int32_t pongErrCount() const { return pongErrCount_; } // pings that failed since the last good one

    void OnConnected(GameClient& client, Network& network) override;
    void OnDisconnected(GameClient& client, Network& network) override;
    void OnMsg(const NetMsgResult& message) override;
    int frameOrder() const override;
    void onEnable() override;
    void onFrame() override;

private:
    Network* connection(bool globalServer) const { return globalServer ? networkGlobalServer_ : network_; }
    Network* addConnection(const char* name);
    void DoSend(const NetMsgBase& netmsg);
    void sendWaiting();
    Routine Ping();

    Ref<Network> network_;
    Ref<Network> networkGlobalServer_;
    Network::Filters receiverFilters_;
    PacketHandler packetHandler_;
    PendingRequests pendingRequests_;
    std::deque<std::shared_ptr<NetMsgBase>> unsent_; // since there is no connection
    std::deque<std::function<void()>> nextFrame_;
    int32_t packetIdx_ = 0; // of the next request
    int32_t pongErrCount_ = 0;
    Running pingRoutine_;
    bool isDisconnecting_ = false;
    bool paused_ = false; // the application is in the background
    bool disconnectingGlobalServer_ = false;
};

} // namespace game
