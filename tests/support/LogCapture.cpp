/*
 * Puts an output that stores every printed line in a vector in place of the logger's outputs, and
 * hands the lines out as a copy. The destructor gives logging back to TestLog. A mutex guards the
 * vector, so another thread may log while a test reads.
 */
#include "tests/support/LogCapture.h"

#include <mutex>

#include "tests/support/TestLog.h"

namespace game {

class LogCapture::Output : public Logger::IOutput {
public:
    explicit Output(int32_t level) : level_(level) {}
    int32_t level() const override { return level_; }
    void printLine(std::string_view, std::string_view str, int32_t, uint32_t) override {
        const std::lock_guard guard(lock);
        lines.emplace_back(str);
    }

    std::mutex lock;
    std::vector<std::string> lines;

private:
    int32_t level_;
};

LogCapture::LogCapture(int32_t level) : output_(std::make_shared<Output>(level)) {
    Logger::Init("", {output_});
}

LogCapture::~LogCapture() {
    TestLog::use();
}

std::vector<std::string> LogCapture::lines() const {
    const std::lock_guard guard(output_->lock);
    return output_->lines;
}

} // namespace game
