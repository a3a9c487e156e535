#pragma once

#include <memory>

#include "server/GameServer.h"
#include "tests/support/TempFolder.h"

namespace game {

class TestScenarioContext;

// The client's program on a device of its own, without a window, with a server in the same process.
class PlayingClient {
public:
    PlayingClient();
    ~PlayingClient();

    // Leads from the title screen on until the character stands in his field.
    void start();
    void end();
    // A scenario of testers, to its end. For that the server takes everybody for a game master.
    void run(const char* scenario, const std::shared_ptr<TestScenarioContext>& context);

    GameServer server;

private:
    const TempFolder folder_;
};

} // namespace game
