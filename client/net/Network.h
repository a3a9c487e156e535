#pragma once

#include <memory>
#include <string>
#include <system_error>

#include "client/net/ReceiverList.h"
#include "engine/objects/Component.h"
#include "sync/codec/ClientPacketShield.h"

namespace game {

class GameClient;
class NetMsgBase;
class NetMsgResult;

// The connection to one server. Once a frame it hands over what has arrived: that the connection is up, then
// the messages in their order, then that it is closed. A server that says nothing for 30 seconds after a ping
// counts as lost.
class Network : public Component {
public:
    // Hears of connections and messages, until it leaves or is destroyed: a component, or another engine
    // object.
    class IReceiveFilter {
    public:
        virtual void OnConnected(GameClient&, Network&) {}
        virtual void OnDisconnected(GameClient&, Network&) {}
        virtual void OnMsg(const NetMsgResult&) {}

    protected:
        ~IReceiveFilter() = default;
    };
    using Filters = ReceiverList<Ref<IReceiveFilter>>;

    // Appends each received message to "packetlogs.txt" in the working folder.
    inline static bool PacketLog = false;

    Network();

    // Begins to connect for this client. Of an earlier connection nothing more is heard.
    void Connect(const std::string& host, uint16_t port, GameClient& client, bool isGlobalServer);
    // The filters hear of it in the next frame.
    void Disconnect();
    // Disconnects, and nobody hears of it.
    void Drop() { connection_ = nullptr; }
    void Send(const NetMsgBase& message);

    void Subscribe(IReceiveFilter* filter); // once, also when it is called again
    void Unsubscribe(IReceiveFilter* filter);

    bool connected() const;
    bool isConnecting() const;
    bool isGlobalServer() const { return isGlobalServer_; }
    // Why the last connection failed or ended. None while it is up, and when either side simply closed it.
    std::error_code error() const;
    ClientPacketShield& packetShield() { return packetShield_; }

    int frameOrder() const override;
    void onFrame() override;

private:
    struct Connection;

    void receive(const std::shared_ptr<Connection>& connection);
    void takeFrames(const std::shared_ptr<Connection>& connection);
    void handOver(const NetMsgResult& message);
    void close(Connection& connection);

    std::shared_ptr<Connection> connection_; // none before the first one, and after its end was reported
    Ref<GameClient> client_;
    bool isGlobalServer_ = false;
    std::error_code error_;
    Filters filters_;
    ClientPacketShield packetShield_;
};

} // namespace game
