// Three friends in a dungeon that they enter together, who lose their lines, come back, give up and win as it
// happens. Each time it is counted what it has cost and brought.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <memory>
#include <random>
#include <string>

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/battle/EnterBattle.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/Changeable.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

// Plays a random story and keeps its own account of what it should cost and bring. The constructor
// brings three friends into a party and sends them out, and tell() takes random steps until the
// dungeon is over. Each step changes the server and the marks in Friend alike. At the end the
// marks are compared with the entries, letters and scrolls that the server has.
class Story {
public:
    Story(uint32_t seed, bool isRift) : chance_(seed), isRift_(isRift) {
        begin(first_.path);
        // The steps can skip up to 20 times 200 seconds, and end() does not reckon with a rift
        // that ends by its own clock.
        changeable(Data::LoadedTable<GameParameters>()).chaosDungeonDefaultDuration = 100'000;
        scroll_ = itemNumber("Ticket_ChaosDungeon");
        for (std::size_t i = 0; i < friends_.size(); ++i) {
            come(i);
            Friend& each = friends_[i];
            each.id = each.player->team->Id();
            // leave() relies on it: with a quest that waits for the victory, the entry would come
            // back when he goes home.
            each.player->theirs().quest.quests.clear(); // no story waits for a victory
            each.player->ask(EnterBattleState());
            // Counted before they set out, so that the difference at the end is what the dungeon
            // has done.
            each.entries = entries(each);
            each.letters = letters(each);
        }
        // Friend 0 is the one who opens the rift: he has the scroll, leads the party and sets out
        // first.
        friends_[0].player->theirs().inventory.addMaterial(scroll_, 1);
        for (const std::size_t guest : {1, 2}) {
            Player& master = friends_[0].player->there();
            joinParty(friends_[guest].player->there(), master);
        }
        for (std::size_t i = 0; i < friends_.size(); ++i) setOut(i);
    }

    // At the end all lose their lines, come back much later, and count.
    void tell() {
        // Twenty steps may pass without an end. Then nobody has won, and an entry is gone only for
        // those marked as having paid.
        for (int step = 0; step < 20 && !isOver_; ++step) goOn();
        for (std::size_t i = 0; i < friends_.size(); ++i) cut(i);
        // Longer than the 180 seconds after which a fighter loses his part.
        pass(400);
        for (std::size_t i = 0; i < friends_.size(); ++i) come(i);
        for (const Friend& each : friends_) {
            EXPECT_EQ(entries(each), each.entries - (each.hasPaid ? 1 : 0)) << each.name << told_;
            EXPECT_EQ(letters(each), each.letters + (each.isOwed ? 1 : 0)) << each.name << told_;
        }
        if (isRift_)
            EXPECT_EQ(friends_[0].player->theirs().inventory.countMaterial(scroll_),
                      friends_[0].hasPaid || isOpenedInVain_ ? 0 : 1)
                << told_;
    }

private:
    // Somebody is in one of four states: without a line, in an open field, on the way, or in a
    // battle with a course. goOn() asks for them in this order.
    struct Friend {
        std::string name;
        uint64_t account = 0, id = 0;
        std::unique_ptr<TestPlayer> player{}; // null while his line is cut
        int32_t entries = 0;                  // of the day, before
        std::size_t letters = 0;
        bool hasFought = false, hasLeft = false;
        // pass() adds to it while he is away, and sets it to 0 when time passes after he is back.
        int64_t secondsAway = 0;
        bool hasPaid = false, isOwed = false; // what it comes to: an entry, a reward by mail
    };

    void begin(const std::filesystem::path& folder) { game_ = std::make_unique<TestGame>(folder); }
    int32_t entries(const Friend& each) const {
        const FieldData& field = *Data::FieldTable()->Get(isRift_ ? "Rift" : "TrainingGround");
        return game_->server.accounts.character(each.id)->GetTicketRemain(field.GetContentType(),
                                                                          TimeUtil::getGameDay());
    }
    std::size_t letters(const Friend& each) const {
        return mailboxes.of(game_->server, each.id).mails->size();
    }
    // False on the way, when the battle is not there yet, and false without a line, so it may be
    // asked of anybody. isInOpen() needs a player.
    bool isThere(const Friend& each) const {
        return each.player && each.player->there().battle && each.player->there().battle->course;
    }
    static bool isInOpen(const Friend& each) { return each.player->there().inOpenField(); }

    void come(std::size_t who) {
        Friend& each = friends_[who];
        if (each.player) return;
        each.player = std::make_unique<TestPlayer>(*game_, each.name, "Crusader", 20, each.account);
        rewardsOfDay.of(each.player->there()) = {}; // the next line may be lost today, too
        // Too late to go on: his part comes by mail.
        if (isRift_ && who == 0 && each.id != 0 && isInOpen(each) &&
            std::ranges::any_of(friends_,
                                [&](const Friend& other) { return other.player && !isInOpen(other); }))
            each.hasPaid = true;
    }
    void setOut(std::size_t who) {
        if (isRift_) {
            friends_[who].player->ask(ChaosDungeon_StartBattle());
        } else {
            ExpDungeon_StartBattle way;
            way.dungeonId = "TrainingGround";
            friends_[who].player->ask(way);
        }
    }
    void cut(std::size_t who) {
        if (!friends_[who].player) return;
        friends_[who].player->there().setAccount(nullptr);
        friends_[who].player = nullptr;
        TestEngine::frames(2);
    }
    void pass(int64_t seconds) {
        skipSeconds(seconds);
        game_->server.accounts.saveAndRest(); // as it does within ten seconds
        // Somebody away for four steps of 40 seconds has 160 and still his part. One more makes
        // 200, and it is lost.
        for (Friend& each : friends_) each.secondsAway = each.player ? 0 : each.secondsAway + seconds;
        TestEngine::frames(3);
    }
    void leave(Friend& each) {
        const bool isOpener = isRift_ && &each == &friends_[0];
        // Has to be found out before he goes home, as isThere() is false afterwards. Who has left
        // gets nothing more in end().
        each.hasLeft = isThere(each) || !isOpener; // else his friends go on with his ticket
        each.hasPaid = true;
        each.player->there().goHome();
        TestEngine::frames(2);
    }
    // The account is made before the course ends, while it can still be seen who is there. The one
    // given has to be there himself, as the course is reached through him.
    void end(const Friend& one, bool isWon) {
        const bool hasAnyFought = std::ranges::any_of(
            friends_, [&](const Friend& each) { return isThere(each) && each.hasFought; });
        for (Friend& each : friends_) {
            const bool isOpener = isRift_ && &each == &friends_[0];
            if (each.hasLeft) continue;
            // The opener has his part in any case. A fighter keeps his for 180 seconds without a
            // line. If none of those there has fought, they share in it as well: Bob, who only
            // stands there, gets his when Cid has fought and was cut off 40 seconds ago, and so
            // does Cid.
            const bool takesPart =
                isOpener || (each.hasFought && each.secondsAway < 180) || (isThere(each) && !hasAnyFought);
            // A victory costs those who take part, a defeat those who are there. Who had paid
            // before stays marked.
            each.hasPaid |= isWon ? takesPart : isThere(each);
            each.isOwed = isWon && takesPart && !isThere(each);
        }
        one.player->there().battle->course->end(isWon ? BattleRules::characterSide
                                                      : BattleRules::monsterSide);
        isOver_ = isOpenedInVain_ = true;
    }
    void killServer() {
        game_->server.accounts.save();
        // Copied while the old server still runs, so nothing that it writes when it ends gets into
        // the second folder. The players go before the game to which they belong.
        std::filesystem::copy(first_.path, second_.path, std::filesystem::copy_options::recursive);
        for (Friend& each : friends_) each.player = nullptr;
        game_ = nullptr;
        begin(second_.path);
        isOver_ = true;
    }

    // Each step draws two numbers, who and what, so a seed gives the same story again. The limits
    // stand for percent: of those in the dungeon 30 in 100 are cut off, 25 fight, 5 give up, 6 win
    // and 4 lose. What no branch takes falls through to the end, where 98 and 99 kill the server
    // and the rest lets time pass.
    void goOn() {
        const std::size_t who = chance_() % friends_.size();
        Friend& one = friends_[who];
        const auto say = [&](const char* what) { told_ += format("; {0} {1}", one.name, what); };
        const uint32_t what = chance_() % 100;
        if (!one.player) {
            if (what < 50) return say("is back"), come(who);
        } else if (isInOpen(one)) {
            if (what < 20) return say("goes elsewhere"), one.player->there().goTo("WolfMeadow");
            if (what < 40) return say("is cut off"), cut(who);
        } else if (what < 30) {
            return say("is cut off"), cut(who);
        } else if (!isThere(one)) {
            // The cast is needed because a function without a result may return only a void
            // expression.
            if (what < 80) return say("arrives"), void(one.player->ask(EnterBattleState()));
            if (what < 85) return say("turns back"), leave(one);
        } else if (what < 55) {
            say("fights");
            one.hasFought = true;
            Monster& unit = *one.player->there().unit();
            return Strikes::begin(one.player->there(), unit, *unit.findSkill(0));
        } else if (what < 60) {
            return say("gives up"), leave(one);
        } else if (what < 66) {
            return say("wins"), end(one, true);
        } else if (what < 70) {
            return say("loses"), end(one, false);
        }
        if (what > 97) return say("sees the server killed"), killServer();
        // 72 is even and gives 10 seconds, 75 gives 200 and 77 gives 40. Multiples of ten are
        // even, so they give 10 as well.
        const int32_t seconds = what % 2 == 0 ? 10 : what % 5 == 0 ? 200 : 40;
        told_ += format("; {0} seconds", seconds);
        pass(seconds);
    }

    const TestEngine engine_;
    const TempFolder first_, second_;
    // Members are destroyed from the last to the first: the friends with their players before the
    // game, and the game before its folders and the engine.
    std::unique_ptr<TestGame> game_;
    std::mt19937 chance_;
    const bool isRift_;
    int32_t scroll_ = 0;
    bool isOver_ = false, isOpenedInVain_ = false;
    std::string told_;
    std::array<Friend, 3> friends_{Friend{"Ann", 1}, Friend{"Bob", 2}, Friend{"Cid", 3}};
};

TEST(LostLines, CostAndBringWhatTheyShould) {
    constexpr uint32_t stories = 10;
    for (uint32_t seed = 0; seed < stories; ++seed) {
        for (const bool isRift : {true, false}) {
            // Seed and kind are enough to play a story again that has failed.
            SCOPED_TRACE(format("{0} {1}", seed, isRift));
            Story(seed, isRift).tell();
        }
    }
}

} // namespace
} // namespace game
