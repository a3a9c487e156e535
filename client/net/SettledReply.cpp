/*
 * Makes the callback that applies a reply to the character. It remembers who plays when the
 * request is made and does nothing if that character is gone or another one plays when the reply
 * comes.
 */
#include "client/net/SettledReply.h"

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/IMainUI.h"
#include "core/log/Logger.h"

namespace game {

GameRequestCallback settledReply(std::shared_ptr<const NetMsgBase> request) {
    const std::weak_ptr<TeamInfo> asker = Session::instance() ? Session::instance()->teamInfo : nullptr;
    return [=](const NetMsgResult& reply) {
        const auto team = asker.lock();
        if (!team || team.get() != Session::getTeamInfo()) return;
        NetMsgExtension::applyPoints(reply);
        // A failed change is logged and goes no further, so the points are still refreshed below.
        try {
            Replies::apply(*team, *request, reply);
        } catch (const std::exception& e) {
            Logger::Exception(e, "The character is not what the server takes it for");
        }
        if (IMainUI::instance) IMainUI::instance->refreshPoints();
    };
}

} // namespace game
