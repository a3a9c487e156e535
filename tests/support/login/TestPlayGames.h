#pragma once

#include "client/platform/signin/LoginPlatformManager.h"
#include "engine/device/SignInKits.h"

namespace game {

// A device with Play Games, which lets the player in.
struct TestPlayGames : PlayGamesKit {
    TestPlayGames() { LoginPlatformManager::SetSystem(AccountType::PGS, nullptr); } // it starts anew
    ~TestPlayGames() { LoginPlatformManager::SetSystem(AccountType::PGS, nullptr); }

    std::string code = "code", name, id;

    bool isAvailable() override { return true; }
    Task<bool> authenticate() override { co_return true; }
    std::string playerName() override { return name; }
    std::string playerId() override { return id; }
    Task<std::string> requestServerCode() override { co_return code; }
};

} // namespace game
