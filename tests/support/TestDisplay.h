#pragma once

#include <sys/types.h>

namespace game {

// A display for windows that nobody sees, from the first call to the end of the program. DISPLAY names it.
// Where the machine cannot make one, things stay as they are.
class TestDisplay {
public:
    static void use() { static const TestDisplay display; }

private:
    TestDisplay();
    ~TestDisplay();

    pid_t server_ = 0;
};

} // namespace game
