#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string_view>

#include "core/log/Logger.h"

namespace game {

// Tells whether anything of that level or above is logged while it lives, on any thread.
class LogWatch {
public:
    explicit LogWatch(int32_t level) : output_(std::make_shared<Output>(level)) { Logger::Add(output_); }
    LogWatch(const LogWatch&) = delete;
    ~LogWatch() {
        Logger::Remove([this](const Logger::IOutput& each) { return &each == output_.get(); });
    }
    bool hasSeen() const { return output_->hasSeen; }

private:
    struct Output : Logger::IOutput {
        explicit Output(int32_t lowest) : lowest(lowest) {}
        int32_t level() const override { return lowest; }
        void printLine(std::string_view, std::string_view, int32_t level, uint32_t) override {
            if (level >= lowest) hasSeen = true; // it also gets others while the log is verbose
        }
        const int32_t lowest;
        std::atomic<bool> hasSeen = false;
    };
    const std::shared_ptr<Output> output_;
};

} // namespace game
