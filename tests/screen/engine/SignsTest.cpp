/*
 * Collects the names of pictures from the sample data and shows a sign for each in one grid. A set
 * removes the duplicates among the names, and a name for which Look::signOf gives only the default
 * Sign fails the test.
 */
#include <regex>

#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/look/Look.h"
#include "engine/ui/layout/GridLayout.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What the sample game's tables and items want to show.
std::set<std::string> wantedPictures() {
    std::set<std::string> all;
    for (const auto& file : std::filesystem::recursive_directory_iterator(sampleDataDir())) {
        if (!file.is_regular_file()) continue;
        const std::string text = FileUtil::readText(file.path());
        static const std::regex icon("icons/[A-Za-z0-9_/]+");
        // The pattern has no dot, so a match ends before a file extension: "icons/a/b.png" gives
        // "icons/a/b".
        for (std::sregex_iterator at(text.begin(), text.end(), icon), end; at != end; ++at)
            all.insert(at->str());
    }
    const std::string items = FileUtil::readText(sampleDataDir() / "ItemTypes.csv");
    // The first column is the name. A line without a comma counts whole, since substr takes npos
    // as the rest.
    for (const std::string_view line : split(items, '\n')) all.emplace(line.substr(0, line.find(',')));
    // Empty lines, such as one after a final line break, leave an empty name here.
    all.erase("");
    return all;
}

TEST(Signs, StandForEachPictureOfTheSampleGame) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    Folders::program = sampleDataDir().parent_path();
    SceneObject* grid = SceneObject::create("grid", engine.canvas());
    Rect::of(*grid).place("left 10 right 10 top 10 bottom 10");
    auto& layout = grid->need<GridLayout>();
    layout.cellSize = {64, 64};
    layout.spacing = {6, 6};
    for (const std::string& each : wantedPictures()) {
        auto* image = SceneObject::create(each, grid)->add<Image>();
        image->style = "slot";
        image->sign = Look::signOf(each);
        // An expectation, not an assertion: all names without a sign are reported, and the picture
        // is still taken.
        EXPECT_NE(image->sign, Sign()) << each;
    }
    window.look("signs");
}

} // namespace
} // namespace game
