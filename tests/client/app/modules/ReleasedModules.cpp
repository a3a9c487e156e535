#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"

namespace game {
namespace {

// Modules outlive their scenes: what a test leaves would be there in the next one.
class ReleasedModules : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        ModuleManager::Release();
        ModuleManager::ClearError();
        VersionCheckModule::statusFile.clear();
    }
};

[[maybe_unused]] const bool areReleased = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new ReleasedModules);
    return true;
}();

} // namespace
} // namespace game
