/*
 * Writes eight small event files, A being right and the others each wrong in its own way, and
 * checks that the log names every fault. The files must be written and their folder added, and the
 * log captured, before LiveEvents::all() reads them.
 */
#include <gmock/gmock.h>

#include "core/tools/FileSystemDataProvider.h"
#include "server/GameServer.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

TEST(EventFiles, SayWhatIsWrongWithThem) {
    const SampleData data;
    GameServer server(0, "");
    const TempFolder folder;
    // Adds the opening brace, the number and the closing brace, so the rest starts with the number
    // itself: "5,," becomes {"number": 5,,}, which is no JSON.
    const auto write = [&](const std::string& name, const std::string& rest) {
        folder.write("LiveEvents/" + name + ".json", R"({"number": )" + rest + "}");
    };
    write("A", R"(1, "type": "Achievement", "rewards": [{"a_type": "KillMonster", "a_target": "Wolf",
                  "type": "material", "id": "HerbTea", "count": "2"}])");
    write("B", R"(1, "type": "Achievement")");
    write("C", R"(2, "type": "Achievement", "dais": 7)");
    write("D", R"(3, "rewards": [{"a_type": "KillMonster", "a_target": "Wolff"}])");
    write("E", R"(4, "rewards": [{"type": "material", "id": "HerbTee"}])");
    write("F", "5,,");
    write("G", R"(6, "title": "<en>Only for some")");
    // One step here and 28 from the loop make 29, one more than can count.
    std::string steps = R"({"a_type": "KillMonsterAny"})";
    for (int i = 1; i < 29; ++i) steps += R"(, {"a_type": "KillMonsterAny"})";
    write("H", R"(7, "type": "Achievement", "rewards": [)" + steps + "]");
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    const LogCapture log(Logger::levelError);
    EXPECT_EQ(LiveEvents::all(server).size(), 7u);
    using testing::HasSubstr;
    // Order does not matter and further lines are allowed, so that A is not blamed needs its own
    // check.
    EXPECT_THAT(log.lines(),
                testing::IsSupersetOf(
                    {HasSubstr("B.json is wrong: another event has its number"),
                     HasSubstr("C.json is wrong: \"dais\""), HasSubstr("D.json is wrong: KillMonster Wolff"),
                     HasSubstr("E.json is wrong: HerbTee"), HasSubstr("F.json is wrong: it cannot be read: "),
                     HasSubstr("G.json is wrong: its title needs <en> and <ko>"),
                     HasSubstr("H.json is wrong: only its first 28 steps can count")}));
    EXPECT_THAT(log.lines(), testing::Not(testing::Contains(HasSubstr("A.json"))));
}

} // namespace
} // namespace game
