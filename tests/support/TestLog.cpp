#include "tests/support/TestLog.h"

#include <signal.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <string>
#include <vector>

namespace game {

namespace {

class Lines : public Logger::IOutput {
public:
    int32_t level() const override { return Logger::levelWarning; }
    void printLine(std::string_view, std::string_view str, int32_t, uint32_t) override {
        const std::lock_guard guard(lock_);
        lines_.emplace_back(str.substr(0, str.find("\nStackTrace:")));
    }
    std::vector<std::string> take() {
        const std::lock_guard guard(lock_);
        return std::exchange(lines_, {});
    }

private:
    std::mutex lock_;
    std::vector<std::string> lines_;
};

const std::shared_ptr<Lines> lines = std::getenv("TEST_LOG") ? nullptr : std::make_shared<Lines>();

void print() {
    if (!lines) return;
    for (const std::string& line : lines->take()) std::printf("Logged: %s\n", line.c_str());
}

// Where a test crashes, what was logged mostly tells why. Then it goes on to crash as it would have.
struct sigaction usual;
void onCrash(int) {
    sigaction(SIGSEGV, &usual, nullptr);
    alarm(5); // seconds: it may have crashed while it held what this needs
    print();
    std::fflush(stdout);
}

} // namespace

TestLog::TestLog() {
    struct sigaction crash {};
    crash.sa_handler = onCrash;
    crash.sa_flags = SA_ONSTACK;
    sigaction(SIGSEGV, &crash, &usual);
}

void TestLog::use() {
    Logger::Init("", lines ? Logger::Outputs{lines} : Logger::Outputs{});
}

void TestLog::OnTestStart(const testing::TestInfo&) {
    use();
    if (lines) lines->take();
}

void TestLog::OnTestEnd(const testing::TestInfo& test) {
    if (test.result()->Failed()) print();
}

} // namespace game
