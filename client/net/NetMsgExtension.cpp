#include "client/net/NetMsgExtension.h"

#include "client/session/Session.h"
#include "core/log/Logger.h"
#include "data/rewards/PointElem.h"

namespace game {

void NetMsgExtension::applyPoints(const NetMsgResult& message) {
    TeamInfo* team = Session::getTeamInfo();
    if (!team) return;
    for (const PointElem& elem : message.points) {
        try {
            if (elem.point <= 0) {
                team->reducePoint(elem.type, -elem.point);
            } else {
                team->addPoint(elem);
            }
        } catch (const std::exception& e) { // the client has lost count; the reply itself holds
            Logger::Exception(e, "The server took points that the character lacks");
        }
    }
}

// --- Locked requests. A lock also ends when nobody holds it any more: here that is the request, which is
// gone after its reply, and the routine ---

void NetMsgExtension::handleLocked(const Lock& lock, const ErrorCallback& onErr,
                                   const std::function<GlobalRoutine()>& callback) {
    try {
        callback().Finished([lock](bool) { lock->Dispose(); });
    } catch (...) {
        unlocking(lock, onErr)({ReqError::Type::Exception});
        throw;
    }
}

ErrorCallback NetMsgExtension::unlocking(Lock lock, ErrorCallback onErr) {
    return [lock = std::move(lock), onErr = std::move(onErr)](const ReqError& error) {
        lock->Dispose();
        if (onErr) onErr(error);
    };
}

} // namespace game
