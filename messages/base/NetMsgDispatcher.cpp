/*
 * Keeps one handler for each message class and passes a received message to it.
 */
#include "messages/base/NetMsgDispatcher.h"

#include "core/generic/Type.h"
#include "core/log/Logger.h"

namespace game {

void NetMsgDispatcher::set(const std::type_info& type, std::shared_ptr<IMsgHandler> handler) {
    std::shared_ptr<IMsgHandler>& place = handlers_[type];
    // Creates an empty place for a new class, so a non-null pointer means an earlier handler.
    if (place) Logger::Error(format("[{0}] msg handler already exists", Type::named(type).fullName));
    place = std::move(handler);
}

void NetMsgDispatcher::HandleMsg(const ISyncObjectNullable& msg) {
    // Looks up the object's actual class, not the static type of the reference.
    const auto found = handlers_.find(typeid(msg));
    if (found == handlers_.end()) return;
    const std::shared_ptr<IMsgHandler> handler = found->second; // stays as long as it runs
    handler->HandleMsg(static_cast<const NetMsgResult&>(msg));  // only such classes have handlers
}

} // namespace game
