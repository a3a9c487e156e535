#pragma once

#include <functional>

namespace game::internal {

// As runInBackground, for work that waits for servers. It has threads of its own: however many servers are
// silent, files are still read.
void waitInBackground(std::function<void()> work);

} // namespace game::internal
