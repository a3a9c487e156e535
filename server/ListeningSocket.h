#pragma once

#include <cstdint>

#include "core/tools/FileDescriptor.h"

namespace game {

// Where programs of this machine connect, and no others. Port 0 takes one that is free. Throws when the port
// is taken. Nobody waits in accept.
FileDescriptor listenOnThisMachine(uint16_t port);
uint16_t portOf(const FileDescriptor& listening);

} // namespace game
