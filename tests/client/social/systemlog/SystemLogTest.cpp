// What players read of what has happened.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/news/LocalSystemMsgs.h"
#include "client/social/systemlog/SystemLogItem.h"
#include "core/time/TimeUtil.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/ServerMsgs.h"
#include "records/fieldguide/FieldGuideInfo.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/TakenWays.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;

// A card with no more than an id and a name, enough for the messages that speak of a team.
std::shared_ptr<AvatarGuildSchema> card(uint64_t teamId, const char* name) {
    const auto card = std::make_shared<AvatarGuildSchema>();
    card->teamId = teamId;
    card->teamName = name;
    return card;
}

// Message has to be named by the caller, while the type of the filling function is deduced. The
// message is filled before anybody else holds it.
template <class Message, class Fill>
std::shared_ptr<Message> made(Fill fill) {
    const auto message = std::make_shared<Message>();
    fill(*message);
    return message;
}

class SystemLogTest : public testing::Test {
protected:
    // The player is team 5, the id on the card me, so messages can tell his side from that of
    // others. Each test gets a store of its own in the static Instance and starts with an empty
    // log.
    SystemLogTest() {
        Session::getTeamInfo()->team.Id = 5;
        Session::getTeamInfo()->team.raceType = "Crusader";
        SystemMsgStore::Instance = SceneObject::create("log")->add<SystemMsgStore>();
    }
    std::string read(std::shared_ptr<const SystemMsgBase> message) {
        // Comparing counts tells a message that adds no line, "nothing", from one that adds a line
        // with empty text, "". It works only below the limit of the log, where a new line makes
        // the count grow.
        const int32_t before = log().GetCount();
        SystemMsgStore::Add(std::move(message));
        return log().GetCount() > before ? newest().BuildString() : "nothing";
    }
    static SystemMsgStore& log() { return *SystemMsgStore::Instance; }
    // Needs at least one line in the log.
    static const SystemMsgContainer& newest() { return *log().GetAt(log().GetCount() - 1); }
    static std::shared_ptr<LocalGetExpLog> exp(int64_t gained, float rate) {
        GainExpInfo gain;
        gain.gainExp = gained;
        gain.expRate = rate;
        return std::make_shared<LocalGetExpLog>(gain);
    }

    const SampleData data;
    TestClient client;
    const std::shared_ptr<AvatarGuildSchema> me = card(5, "Hunter"), ann = card(7, "Ann");
};

TEST_F(SystemLogTest, TellsOfTheCharacter) {
    EXPECT_EQ(read(std::make_shared<LocalEnterBattleStateLog>("Village")), "You have reached Village.");
    EXPECT_EQ(read(exp(120, 1)), "You have gained 120 experience.");
    EXPECT_EQ(read(exp(60, 0.5f)), "You have gained 60 experience (50%).");
    // A rate of 1 is not mentioned, 0.5 reads as 50%, and 1.5 is cut to 100%.
    EXPECT_EQ(read(exp(60, 1.5f)), "You have gained 60 experience (100%).");
    // Only the other player's name carries a link, whichever side he is on.
    EXPECT_THAT(read(std::make_shared<LocalPvpLog>(me, ann)),
                testing::MatchesRegex("Hunter has .*link.*Ann.*"));
    EXPECT_THAT(read(std::make_shared<LocalPvpLog>(ann, me)), testing::MatchesRegex(".*link.*Ann.* Hunter."));
}

TEST_F(SystemLogTest, TellsWhatTheServerAnnounces) {
    const auto killed = [&](const List<ItemType>& items) {
        return made<FieldBossKilledNotify>([&](FieldBossKilledNotify& boss) {
            boss.fieldId = "WolfMeadow";
            boss.bossType = RaceType("Ogre");
            boss.killer = ann;
            boss.items = items;
        });
    };
    EXPECT_THAT(read(killed({})), testing::StartsWith("Ann has defeated Ogre in"));
    // Two items are needed to see the comma between them.
    EXPECT_THAT(read(killed({itemType("WolfPelt"), itemType("WornSword_C")})),
                testing::ContainsRegex("and found .*, .*"));
    EXPECT_EQ(read(made<EventSchedule>([](EventSchedule& event) { event.evt = "start"; })),
              "A new event has begun.");
    const auto opens = [](uint32_t time) {
        return made<DungeonSchedule>([=](DungeonSchedule& dungeon) {
            dungeon.fieldId = "Village";
            dungeon.evt = "open";
            dungeon.time = time;
        });
    };
    // The clock counts in seconds here, despite the name of its method: 300 more reads as 5m.
    EXPECT_EQ(read(opens(TimeUtil::GetCurrentUSec() + 300)), "Village opens in 5m.");
    EXPECT_EQ(read(opens(1)), "Village opens in .") << "it is open by now";
    EXPECT_EQ(read(made<DungeonSchedule>([](DungeonSchedule& dungeon) {
                  dungeon.fieldId = "Village";
                  dungeon.evt = "unheard";
              })),
              "")
        << "it has no text";
    EXPECT_EQ(read(nullptr), "nothing");
}

// Whoever looks into the guide then finds what the new season asks for.
TEST_F(SystemLogTest, ANewSeasonPicksWhatTheFieldGuideAsksFor) {
    // Emptied first, so that a seed found below can only come from the season message. Adding the
    // message does the work, and its text does not matter here.
    FieldGuideInfo::fieldguideContainers = {};
    read(made<SeasonPhaseNotify>([](SeasonPhaseNotify& season) {
        season.contentType = ContentType::FieldGuide;
        season.phase = 3;
    }));
    EXPECT_TRUE(FieldGuideInfo::IsAvailableSeed());
}

TEST_F(SystemLogTest, KeepsTheLatest) {
    // The log holds 200 lines. One more drops the oldest 20, those of 0 to 19, which leaves 181
    // and makes 20 the first.
    for (int64_t i = 0; i < 200; ++i) SystemMsgStore::Add(exp(i, 1));
    EXPECT_EQ(log().GetCount(), 200);
    SystemMsgStore::Add(exp(200, 1));
    EXPECT_EQ(log().GetCount(), 181);
    EXPECT_EQ(log().GetAt(0)->BuildString(), "You have gained 20 experience.");
    log().OnLogOut();
    SystemMsgStore::Add(exp(7, 1));
    EXPECT_EQ(log().GetAt(0)->BuildString(), "You have gained 7 experience.");
    // An index past the end gives null.
    EXPECT_EQ(log().GetAt(1), nullptr);
}

TEST_F(SystemLogTest, ATapLeadsOn) {
    TakenWays ways;
    // One line shows each message in turn, so whatever a message changes in its look has to be set
    // back by the next.
    auto& line = *Templates::make<SystemLogItem>("Ui/Widgets/SystemLogItem", client.canvas());
    const auto tap = [&](std::shared_ptr<const SystemMsgBase> message) {
        SystemMsgStore::Add(std::move(message));
        line.Set(log().GetAt(log().GetCount() - 1));
        client.frames(1);
        client.click(line.object());
        // Closes what the tap has opened, so that it does not lie over the line at the next tap.
        WindowManager::close();
        client.frames(1);
    };
    // A gain of 0 leads to a hint instead of a window, which is why the ways below hold only the
    // one of the item.
    tap(exp(0, 0));
    EXPECT_EQ(toast(), "Look for stronger enemies.");
    EXPECT_FALSE(line.imgBg->object()->active());
    GetItemInfo got;
    got.item = makeItem("WornSword_C");
    tap(LocalSystemMsg::of(got));
    EXPECT_THAT(ways.all, testing::ElementsAre("CharacterWindow"));
    EXPECT_TRUE(line.imgBg->object()->active());
    EXPECT_TRUE(line.imgBg->enabled());
    tap(std::make_shared<LocalPvpLog>(ann, me));
    EXPECT_FALSE(line.imgBg->enabled()) << "that picture has a frame of its own";
    // The same item again shows that the frame comes back after a message that switched it off.
    tap(LocalSystemMsg::of(got));
    EXPECT_TRUE(line.imgBg->enabled());
}

} // namespace
} // namespace game
