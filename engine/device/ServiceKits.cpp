#include "engine/device/ServiceKits.h"

namespace game {

Task<std::string> PushMessages::check() {
    co_return "not available";
}
Task<std::string> PushMessages::token() {
    co_return {};
}
Task<> PushMessages::deleteToken() {
    co_return;
}
Task<> PushMessages::join(std::string) {
    co_return;
}
Task<> PushMessages::leave(std::string) {
    co_return;
}
Task<> PushMessages::askPermission() {
    co_return;
}

Task<std::string> Attribution::advertisingId() {
    co_return {};
}

Task<bool> ReviewPrompt::prepare() {
    co_return false;
}
Task<> ReviewPrompt::show() {
    co_return;
}

} // namespace game
