#pragma once

#include <cstdint>
#include <string>

#include "core/containers/Dictionary.h"

namespace game {

// What somebody, or the client itself, tells the developers.
struct ReportDocument {
    std::string reporterName;
    std::string subject;
    std::string desc;
    std::string screenShot;                           // a JPEG; empty for none
    Dictionary<std::string, std::string> attachments; // what is in them, by file name; empty ones stay out
    int32_t timeout = 0;                              // milliseconds for sending it; 0: as long as it takes

    // Filled in by the module that sends the report.
    std::string stage;
    std::string version;
};

} // namespace game
