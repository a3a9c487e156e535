#include <gtest/gtest.h>

#include "tests/support/EveryComponent.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

TEST(TemplateFiles, HaveAllPartsOfTheirClasses) {
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    const auto folder = Folders::program / "templates";
    int count = 0;
    for (const auto& each : std::filesystem::recursive_directory_iterator(folder)) {
        const std::string path = each.path().lexically_relative(folder).generic_string();
        if (!each.is_regular_file() || path.starts_with("Data/")) continue;
        EXPECT_EQ(Templates::missingParts(path), std::vector<std::string>()) << path;
        ++count;
    }
    EXPECT_GT(count, 0);
}

TEST(TemplateFiles, AreNotNeededByAnyComponent) {
    makeEveryComponent();
}

} // namespace
} // namespace game
