/*
 * Times a log line that ends without being sent on: Silence takes the place of the usual output,
 * LogWriter is started as a module, and 10,000 different errors are logged before the loop.
 */
#include <benchmark/benchmark.h>

#include "client/app/log/LogWriter.h"
#include "client/app/modules/ModuleManager.h"
#include "core/log/Logger.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

class Silence : public Logger::IOutput {
public:
    // Lies above the level of errors, and printLine is empty, so no writing by this output enters
    // the time.
    int32_t level() const override { return Logger::levelError + 1; }
    void printLine(std::string_view, std::string_view, int32_t, uint32_t) override {}
};

// A line that the operators do not get: no error, or one that they know among 10,000 others.
void BM_LogLineThatIsNotPosted(benchmark::State& state) {
    const TempFolder folder;
    Folders::useBelow(folder.path);
    Logger::Init("", {std::make_shared<Silence>()});
    ModuleManager::ClearError();
    SceneObject::create("scene")->add<Component>()->start(ModuleManager::AddModule<LogWriter>());
    LogWriter::Instance->SetReportUrl("https://127.0.0.1:1");
    const auto title = [](int i) { return "Monster " + std::to_string(i) + " has no model for its costume"; };
    for (int i = 0; i < 10'000; ++i) Logger::Error(title(i));
    FrameLoop::step(0);
    // Equal to one of the errors logged above, so as an error it is already known; as information
    // it is no error at all.
    const std::string line = title(5000);
    for (auto _ : state) Logger::printLine(line, static_cast<int32_t>(state.range(0)));
    ModuleManager::Release();
    Logger::Init("", {});
}
BENCHMARK(BM_LogLineThatIsNotPosted)->Arg(Logger::levelInfo)->Arg(Logger::levelError);

} // namespace
} // namespace game
