#include "engine/device/SignInKits.h"

namespace game {

Task<bool> PlayGamesKit::authenticate() {
    co_return false;
}
Task<std::string> PlayGamesKit::requestServerCode() {
    co_return {};
}

Task<std::optional<GoogleKit::User>> GoogleKit::signIn() {
    co_return std::nullopt;
}
Task<std::optional<GoogleKit::User>> GoogleKit::signInSilently() {
    co_return std::nullopt;
}

Task<bool> FacebookKit::start() {
    co_return false;
}
Task<std::optional<FacebookKit::Result>> FacebookKit::logIn(std::vector<std::string>) {
    co_return std::nullopt;
}

Task<std::string> CloudAccounts::idToken() {
    co_return {};
}
Task<std::optional<CloudAccounts::User>> CloudAccounts::signIn(Proof) {
    co_return std::nullopt;
}
Task<std::optional<CloudAccounts::User>> CloudAccounts::signInAnonymously() {
    co_return std::nullopt;
}
Task<LinkResult> CloudAccounts::link(Proof) {
    co_return LinkResult::Failed;
}

} // namespace game
