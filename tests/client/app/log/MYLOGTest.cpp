/*
 * Checks three aids for debugging: a log with titles that can be muted one by one, a measure of
 * the memory taken between two points, and a component that logs the events of its object. The log
 * keeps its titles in the preferences and adds new ones as they are first used.
 */
#include "client/app/log/MYLOG.h"

#include <gmock/gmock.h>

#include "client/app/log/MemoryCheck.h"
#include "client/app/log/SceneObjectEventDebug.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/objects/SceneObject.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::MatchesRegex;

class MYLOGTest : public testing::Test {
protected:
    MYLOGTest() { MYLOG::Load(); }
    ~MYLOGTest() override { MYLOG::SetLogEnabled(true); }

    TestEngine engine;
    const LogCapture log;
};

TEST_F(MYLOGTest, WritesLinesUnderTitlesThatAreOn) {
    // A 1 mutes its title, so the step of Move is not written. "maybe" is no number and counts as
    // 0, and the entry without a colon is dropped.
    Preferences::set("MyLogTitles", "Move:1,Login:maybe,none");
    MYLOG::Load();
    MYLOG::Log("Move", "a step");
    MYLOG::Log("Login", "as {it} is");
    MYLOG::Log(7);
    MYLOG::Warning("Battle", "{0} of {1}", 2, "three");
    MYLOG::ErrorOnce("Bag", "torn");
    MYLOG::ErrorOnce("Bag", "torn");
    EXPECT_THAT(
        log.lines(),
        ElementsAre(MatchesRegex("\\[Login\\] as .it. is  #[0-9.E-]+"), MatchesRegex("\\[\\] 7  #.+"),
                    MatchesRegex("\\[Battle\\] 2 of three  #.+"), MatchesRegex("\\[Bag\\] torn  #.+")));
    MYLOG::SetLogEnabled(false);
    MYLOG::Log("New", "unheard");
    EXPECT_EQ(log.lines().size(), 4);
    // A line without a title is kept as UNDEFINED, though it prints empty brackets. New is missing
    // because the log was off when it came.
    EXPECT_EQ(Preferences::text("MyLogTitles"), "Move:1,Login:0,UNDEFINED:0,Battle:0,Bag:0");
    MYLOG::Load();
    EXPECT_FALSE(MYLOG::Check("Login"));
}

TEST_F(MYLOGTest, TellsHowMuchMemorySomethingTook) {
    if (Device::usedMemory() == 0) GTEST_SKIP() << "a sanitizer's memory is not counted";
    MemoryCheck check;
    check.Start();
    const std::vector<char> taken(20'000'000, 'x');
    const char* const volatile seen = taken.data(); // an optimised build would leave out what nobody sees
    EXPECT_TRUE(seen);
    check.EndLog("A map");
    // The pattern allows for less than 100,000 bytes beyond the 20,000,000 that were taken.
    EXPECT_THAT(log.lines().back(), testing::ContainsRegex("A map = \nTotal: [0-9,]+ \\[20,0[0-9]{2},"));
}

TEST_F(MYLOGTest, FollowsAnObjectsLife) {
    auto* object = SceneObject::create("door");
    auto* debug = object->add<SceneObjectEventDebug>();
    // Creating and enabling happened within add, before there was a list or a text, so both were
    // logged without them. From here on only the listed events are.
    debug->eventsToReceive = "onStart;onDisable";
    debug->DebugText = "left";
    engine.frames(1);
    object->destroyNow();
    EXPECT_THAT(log.lines(), ElementsAre("[SceneObjectEventDebug] door  onCreate ",
                                         "[SceneObjectEventDebug] door  onEnable ",
                                         "[SceneObjectEventDebug] door left onStart ",
                                         "[SceneObjectEventDebug] door left onDisable "));
}

} // namespace
} // namespace game
