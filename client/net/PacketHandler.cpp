/*
 * Keeps a list of receivers for each message class and passes a message to the list of its exact
 * dynamic class, so a handler added for a base class is not called for a derived one.
 */
#include "client/net/PacketHandler.h"

namespace game {

void PacketHandler::add(const std::type_info& type, std::shared_ptr<IHandler> handler) {
    auto& handlers = handlers_[type];
    // Compares by owner and operation, as Add makes a new Handler each time and pointers would
    // never match.
    if (handlers.has([&](const IHandler& each) { return each.isSame(*handler); })) return;
    handlers.add(std::move(handler));
}

void PacketHandler::remove(const std::type_info& type, const IHandler& handler) {
    const auto found = handlers_.find(type);
    if (found == handlers_.end()) return;
    found->second.remove([&](const IHandler& each) { return each.isSame(handler); });
}

void PacketHandler::OnMsg(const NetMsgResult& message) {
    const auto found = handlers_.find(typeid(message));
    if (found == handlers_.end()) return;
    found->second.each([&](IHandler& handler) { handler.OnMsg(message); });
}

} // namespace game
