#pragma once

#include "core/generic/Exception.h"

namespace game {

// What was downloaded cannot be used, and never will: it has to come again.
class DamagedDownloadException : public Exception {
public:
    using Exception::Exception;
};

} // namespace game
