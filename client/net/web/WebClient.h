#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/net/GameRequest.h"
#include "engine/web/Web.h"

namespace game {

// Asks a web server by single game messages.
class WebClient : public ModuleBase<WebClient> {
public:
    inline static int32_t longestWait = 10'000; // milliseconds for the whole reply

    std::string serverAddress; // up to the path

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}

    // Chooses the version for all web requests of the program. False, and a line in the log, for one that
    // there is not.
    static bool SetSSLProtocol(SecurityProtocolType type);

    // The frame waits for the reply, which the callback gets before this returns. Without a proper one, and
    // for a ServerError, nobody is called; the log tells why.
    void RequestWeb(const std::string& restapi, const NetMsgBase& netmsg,
                    const GameRequestCallback& callback) const;
};

} // namespace game
