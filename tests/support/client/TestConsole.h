#pragma once

#include <string>
#include <vector>

#include "client/tools/console/Console.h"
#include "tests/support/TestClient.h"

namespace game {

// The console of a game master. It needs a client:
//
//     PlayedField play("WolfMeadow");
//     TestConsole console;
//     console.type("kill all");
//     EXPECT_EQ(console.log().front(), "> kill all");
//
// The server takes him for one while there is a DeveloperServer.
class TestConsole {
public:
    TestConsole();
    ~TestConsole();

    Console& console;
    void type(const std::string& line); // with the enter key; the console opens for it
    std::vector<std::string> log() const;
    static void press(Key key);
};

} // namespace game
