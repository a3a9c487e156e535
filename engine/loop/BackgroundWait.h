#pragma once

#include <functional>

namespace game::internal {

// As runInBackground, for work that waits for servers. It has threads of its own, and many: when some servers
// are silent, files are still read and others still asked.
void waitInBackground(std::function<void()> work);

} // namespace game::internal
