/*
 * Sets the field to -1 after closing, so a repeated call does nothing.
 */
#include "core/tools/FileDescriptor.h"

#include <unistd.h>

namespace game {

void FileDescriptor::close() {
    if (fd_ >= 0) ::close(fd_);
    fd_ = -1;
}

} // namespace game
