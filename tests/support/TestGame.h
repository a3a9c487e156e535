#pragma once

#include <filesystem>
#include <memory>

#include "tests/support/SampleData.h"

namespace game {

class GameServer;

// The sample game's server in the process of the test. Both go frame by frame, as fast as they can, by the
// clock of the frames. A TestPlayer plays on it:
//
//     TestClient client;
//     TestGame game;
//     TestPlayer player(game, "Hunter", "Crusader"); // Session::getTeamInfo() is its character from here on
//     auto* window = WindowManager::open<CostumeWindow>();
//
// What the server answers is in server/answers/. A test may answer in its place, with server/Answers.h and
// server/GameServer.h:
//
//     game.server.wire.answer<SellItems>([](const SellItems& ask) { return refusal(&ask, "not.today"); });
class TestGame {
public:
    explicit TestGame(const std::filesystem::path& accounts = {}); // see GameServer
    ~TestGame();

private:
    const SampleData data_;
    const int clock_;
    const std::unique_ptr<GameServer> server_;

public:
    GameServer& server;
};

} // namespace game
