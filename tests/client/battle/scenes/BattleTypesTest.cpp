#include "client/inventory/bag/CharacterWindow.h"
#include "client/modes/ResultWindow.h"
#include "core/generic/EnumUtil.h"
#include "messages/battle/EnterBattle.h"
#include "sync/registry/SerializerList.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

// How the player sees that a kind of battle is over.
enum class End : int8_t { Window, Leads, None };

End endOf(BattleType type) {
    switch (type) {
        case BattleType::TutorialDungeon:
        case BattleType::GuildPvP:
        case BattleType::CastleBattle:
            return End::Leads;
        case BattleType::ResourceDungeon: // its time is over some day
        case BattleType::GlobalField:     // an open one
        case BattleType::Test:
            return End::None;
        default:
            return BattleTypeHelper::isQuestDungeon(type) ? End::Leads : End::Window;
    }
}

class BattleTypes : public testing::Test {
protected:
    PlayedBattle play;

    static bool hasWindow() {
        const auto* const window = Scenes::find<ResultWindow>();
        return window && window->isOpened();
    }
    template <class Play>
    void inEach(Play playIt) {
        for (const BattleType type : EnumUtil<BattleType>::GetValues()) {
            if (type == BattleType::None || type == BattleType::Field) continue;
            SCOPED_TRACE(toText(type));
            play.enter(type);
            ASSERT_EQ(play.scene().battleType(), type);
            EXPECT_TRUE(play.fights());
            playIt(type);
        }
    }
};

// Into each kind of battle that there is, from its beginning to its result, and out of it again.
TEST_F(BattleTypes, AreEnteredPlayedAndLeft) {
    inEach([&](BattleType type) {
        // Heroes use their skills at once; no server hears of those in a developer's battle.
        if (type != BattleType::Test) EXPECT_EQ(play.difference(), "");
        play.end(0);
        const End end = endOf(type);
        if (end == End::Leads) return play.arrive("Village");
        EXPECT_EQ(play.client.until(hasWindow, 10), end == End::Window);
        play.leave();
    });
}

// Without a word the player would stand in an empty hall and not know why.
TEST_F(BattleTypes, SayThatOthersAreAwaited) {
    Neighbour friendly(play, "Slow", 10);
    for (Player* const each : {&friendly.hero.there(), &play.player.there()}) {
        each->goTo("OgreHall", {}, uint64_t{1} << 40);
        each->pushWaiting();
    }
    play.arrive("OgreHall");
    const auto isTold = [] { return toast() == "Waiting for the others."; };
    EXPECT_TRUE(play.client.until(isTold, 10));
    friendly.hero.ask(NetMsg::EnterBattleState());
    EXPECT_TRUE(play.client.until([&] { return !isTold(); }, 5));
}

// The result waits until nothing covers the battle, but no longer than the player is there.
TEST_F(BattleTypes, ShowTheirResultNowhereElse) {
    play.enter(BattleType::ExpDungeon);
    ASSERT_TRUE(play.fights());
    WidgetWindow* const bag = WindowManager::open<CharacterWindow>(true);
    play.end(0);
    play.client.frames(10 * 30);
    EXPECT_FALSE(hasWindow());
    play.leave();
    bag->Close();
    play.client.frames(2 * 30);
    EXPECT_FALSE(hasWindow());
}

// Servers may leave out any record of a message.
TEST_F(BattleTypes, GoOnWithoutRecords) {
    inEach([&](BattleType) {
        for (const auto& [id, message] : SerializerList::NetMsgSet().idxTbl) {
            const auto made = message.Create();
            if (const auto* const result = dynamic_cast<const NetMsgResult*>(made.get()))
                play.scene().onMsg(*result);
        }
        play.client.frames(30);
    });
}

} // namespace
} // namespace game
