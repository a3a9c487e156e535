/*
 * Parses server logs in CSV form and checks how far reading gets when lines are incomplete or
 * damaged. A line may leave out cells, but a cell that cannot be read ends the parse, keeps the
 * events before it and logs one line.
 */
#include "data/logs/CSLogAnalyzer.h"

#include "core/generic/Exception.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

const std::string header =
    "servertype,serveridx,type,subtype,usernid,charnid,charsid,subnid,subsid,tick,values,logtime\n";

TEST(CSLogAnalyzer, ReadsEventsUpToTheFirstThatIsDamaged) {
    const LogCapture log;
    const TempFolder folder;
    const auto parse = [&](const std::string& lines) {
        folder.write("log.csv", header + lines);
        return CSLogAnalyzer::Parse(folder.path / "log.csv");
    };
    EXPECT_TRUE(parse("").empty());
    // The values are JSON with bare commas, so the cell ends where its braces close; the brace
    // inside the string "}" must not count. The line without a server type is passed over
    // silently, and many, which is no number, ends the reading before 78.
    const auto events = parse(R"(game,2,item,get,77,5000000000,hunter,12,sword,-3,{"x":{"a":1},"y":"}"},noon
,2,item,get,77
battle,,die
game,1,item,get,many
game,1,item,get,78
)");
    ASSERT_EQ(events.size(), 2u);
    // Does not fit into 32 bits, so the id needs a wider type.
    EXPECT_EQ(events[0]->charnid, 5'000'000'000u);
    EXPECT_EQ(events[0]->tick, -3);
    EXPECT_EQ(events[0]->values, R"({"x":{"a":1},"y":"}"})");
    EXPECT_EQ(events[0]->logtime, "noon");
    EXPECT_EQ(events[1]->servertype, "battle");
    EXPECT_EQ(events[1]->serveridx, 0);
    EXPECT_FALSE(events[1]->logtime.present());
    EXPECT_EQ(log.lines().size(), 1u);
    // An open brace would run on over the next lines. Both texts keep their first event and log
    // one line more, which makes three.
    EXPECT_EQ(parse("game,1\ngame,1,item,get,7,8,a,,,5,{\"x\":1\ngame,1\n").size(), 1u);
    EXPECT_EQ(parse("game,1\ngame,1,item,get,7,8,{Hunter,,,5\ngame,1\n").size(), 1u);
    EXPECT_EQ(log.lines().size(), 3u) << "a line that was cut short hides no other ones in silence";
    EXPECT_THROW(CSLogAnalyzer::Parse(folder.path / "none.csv"), Exception);

    // A bare brace broke the line above, and the second name even holds a line break. Written by
    // csvOf, both names have to come back unchanged.
    for (const char* const name : {"{sword", "{a\nsword"}) {
        events[0]->subsid = name;
        folder.write("again.csv", header + csvOf(*events[0]));
        const auto again = CSLogAnalyzer::Parse(folder.path / "again.csv");
        ASSERT_EQ(again.size(), 1u);
        EXPECT_EQ(again[0]->subsid, name);
        EXPECT_EQ(csvOf(*again[0]), csvOf(*events[0]));
    }
}

} // namespace
} // namespace game
