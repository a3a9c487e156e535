#pragma once

#include "server/subjects/operators/Managers.h"

namespace game {

// While it lives, the server takes everybody for a game master.
struct DeveloperServer {
    DeveloperServer() { isForDevelopers = true; }
    ~DeveloperServer() { isForDevelopers = false; }
};

} // namespace game
