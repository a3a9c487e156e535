#pragma once

#include "core/log/Logger.h"

namespace game {

// The lines of a program that somebody watches or keeps: "2026-05-17 20:15:03.250 WARNING the text", by the
// device's clock. Each reaches its reader at once, also through a pipe. Warnings and errors go to the error
// output.
class ProgramLog : public Logger::IOutput {
public:
    int32_t level() const override { return Logger::levelInfo; }
    void printLine(std::string_view prefix, std::string_view str, int32_t level,
                   uint32_t sessionIdx) override;
};

} // namespace game
