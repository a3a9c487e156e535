/*
 * Does the parts of a request that do not depend on its message class: it settles points with the
 * character, reports the exception of a callback, and keeps the interface locked while a
 * callback's task runs.
 */
#include "client/net/NetMsgExtension.h"

#include "client/app/log/LogWriter.h"
#include "client/net/SettledReply.h"
#include "client/net/session/Session.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "data/rewards/PointElem.h"

namespace game {

void NetMsgExtension::applyPoints(const NetMsgResult& message) {
    TeamInfo* team = Session::getTeamInfo();
    if (!team) return;
    for (const PointElem& elem : message.points) {
        // Caught for each element, so that one that fails does not keep the later ones from being
        // applied.
        try {
            if (elem.point <= 0) {
                // An amount of -50 is taken away as 50; 0 comes this way too.
                team->reducePoint(elem.type, -elem.point);
            } else {
                team->addPoint(elem);
            }
        } catch (const std::exception& e) { // the client has lost count; the reply itself holds
            Logger::Exception(e, "The server took points that the character lacks");
        }
    }
}

GameRequestCallback NetMsgExtension::settling(std::shared_ptr<const NetMsgBase> request) {
    return settledReply(std::move(request));
}

void NetMsgExtension::reportFailure(const std::exception& e) {
    const std::string stack = stackTraceOf(e);
    LogWriter::report(e.what(), stack);
    Logger::Error(std::string("[DONTSEND]") + e.what());
    Logger::Error("[DONTSEND]" + stack);
}

// Takes both by value: the coroutine outlives the call that starts it and needs its own copies.
static Routine holdDuring(Running task, std::shared_ptr<LockUI::LockState> lock) {
    co_await task;
    lock->Dispose();
}

void NetMsgExtension::disposeAfter(Running task, std::shared_ptr<LockUI::LockState> lock) {
    if (GameClient* client = GameClient::Instance) client->startForLife(holdDuring(task, lock));
}

} // namespace game
