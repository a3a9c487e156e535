#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/log/Logger.h"

namespace game {

// Collects what is logged while it lives, in place of all other outputs.
class LogCapture {
public:
    explicit LogCapture(int32_t level = Logger::levelInfo);
    ~LogCapture();

    std::vector<std::string> lines() const;

private:
    class Output;
    std::shared_ptr<Output> output_;
};

} // namespace game
