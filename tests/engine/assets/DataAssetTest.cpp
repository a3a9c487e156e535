/*
 * Writes settings files into the program's asset folder and loads them as typed records, one by
 * path and then a whole folder. Fields that a file leaves out keep the defaults of the struct, and
 * a field the record does not know makes the whole file fail.
 */
#include "engine/assets/DataAsset.h"

#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct FogLayer {
    std::string color;
    int32_t height = 1;
    void authored(Authored& fields);
};
AUTHORED_RECORD(FogLayer, color, height)

class FogSettings : public DataAsset {
public:
    float density = 0.5f;
    std::vector<FogLayer> layers;
    void authored(Authored& fields) override;
};
AUTHORED_RECORD(FogSettings, density, layers)

TEST(DataAsset, HasWhatItsFileNamesAndDefaultsElse) {
    TestEngine engine;
    const TempFolder& folder = engine.device.folder;
    // A list grows by one entry for each line with its name. The second entry gives no height and
    // so keeps 1.
    folder.write("program/assets/Fog/Sea.txt", "Sea:\n  layers color white, height 3\n  layers color grey\n");
    folder.write("program/assets/Fog/deep/Moor.txt", "Moor:\n  density 0.9\n");
    folder.write("program/assets/Fog/Faulty.txt", "Faulty:\n  density 0.9\n  depth 3\n");
    folder.write("program/assets/Fog/readme.md", "");
    // Beside the folder, not in it: a search for "Fog" must not take this name for its beginning.
    folder.write("program/assets/Fogs.txt", "Fogs:\n");

    const auto* sea = Assets::load<FogSettings>("fog/sea");
    ASSERT_TRUE(sea);
    EXPECT_EQ(sea->density, 0.5f);
    ASSERT_EQ(sea->layers.size(), 2u);
    EXPECT_EQ(sea->layers[0].height, 3);
    EXPECT_EQ(sea->layers[1].color, "grey");

    const LogCapture log;
    std::string names;
    for (const auto* each : Assets::store().loadAll<FogSettings>("Fog")) names += each->name() + " ";
    // Subfolders are included and extensions other than the data's are passed over. The order
    // follows the paths, so fog/deep/moor comes before fog/sea.
    EXPECT_EQ(names, "moor sea ");
    ASSERT_EQ(log.lines().size(), 1u);
    // The faulty file is dropped as a whole, though its density was valid, and the log names the
    // line of the unknown field.
    EXPECT_NE(log.lines()[0].find("line 3"), std::string::npos) << log.lines()[0];
}

} // namespace
} // namespace game
