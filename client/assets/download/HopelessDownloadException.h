#pragma once

#include "core/generic/Exception.h"

namespace game {

// Downloads end although something is missing: trying again would not bring it. The text is a key of
// "errormsgs".
class HopelessDownloadException : public Exception {
public:
    using Exception::Exception;

    static constexpr const char* noRoom = "download.noroom"; // files cannot be written
    static constexpr const char* isGone = "download.gone";   // the server has newer ones
};

} // namespace game
