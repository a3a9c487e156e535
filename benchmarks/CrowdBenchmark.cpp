// One frame of a full server, whatever all who are there do at once. There are 30 in a second.
#include <benchmark/benchmark.h>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/combat/DamageInfo.h"
#include "engine/loop/FrameLoop.h"
#include "messages/arena/Arena.h"
#include "messages/castle/CastleBattle.h"
#include "messages/chat/Mailbox.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/friends/SocialMembers.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Work.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/Crowd.h"
#include "tests/support/SkipTime.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

using namespace NetMsg;

// Servers of tests do not count what clients cost them, those of other benchmarks do.
class FullGame : public TestGame {
public:
    // The switch is not a member of the game, so it would keep its value after the game is gone.
    ~FullGame() { Work::isCounted = true; }
};

// Lets 30 frames of 1/30 s pass untimed, which is one second of the game, and then times one frame
// in each round. The crowd and its requests must be in place before the call, because nothing is
// added to them here.
void frames(benchmark::State& state) {
    const auto frame = [] { FrameLoop::step(1 / 30.0f); };
    for (int i = 0; i < 30; ++i) frame(); // what only happens once
    for (auto _ : state) frame();
}

// 200 with 30 members each.
void foundGuilds(GameServer& server) {
    auto& all = guilds.of(server).all;
    for (uint64_t id = 5000; id < 5200; ++id) {
        all.push_back(std::make_shared<Guild>());
        all.back()->info.Id = id;
        for (uint64_t i = 0; i < 30; ++i) {
            // Ids of members cannot meet between guilds, as 30 is less than the step of 100: guild
            // 5000 has 500000 to 500029, and guild 5001 starts at 500100.
            all.back()->members.push_back(std::make_shared<GuildJoinStateSchema>(
                all.back()->info, id * 100 + i, GuildMemberType::Member));
        }
    }
}

// What the others are compared with.
void BM_CrowdsMayStandInTheVillage(benchmark::State& state) {
    FullGame game;
    // The size of the crowd is the benchmark's argument, so the two results show how the cost of a
    // frame grows from 200 players to 500.
    const Crowd crowd(game, static_cast<uint64_t>(state.range(0)), 10);
    frames(state);
}
BENCHMARK(BM_CrowdsMayStandInTheVillage)->Arg(200)->Arg(500)->Unit(benchmark::kMicrosecond);

// Each has all the friends that he may have.
void BM_CrowdsMayBeFriends(benchmark::State& state) {
    FullGame game;
    const Crowd crowd(game, 200);
    for (std::size_t i = 0; i < crowd.all.size(); ++i) {
        auto& list = friends.of(*crowd.all[i]).list.edit();
        for (std::size_t other = 1; other <= 30; ++other) {
            list.push_back(std::make_shared<FriendInfo>());
            // The friends are the next 30 in a ring: player 0 has 1 to 30, and player 199 has 0 to
            // 29. With 200 players nobody reaches himself. The lists are one-sided, since player 1
            // has 2 to 31 and not player 0.
            list.back()->id = crowd.all[(i + other) % crowd.all.size()]->team->Id();
            list.back()->type = FriendType::Friend;
        }
    }
    // Asked after the lists are filled, so that each request finds 30 friends.
    crowd.ask(SocialMembers());
    frames(state);
}
BENCHMARK(BM_CrowdsMayBeFriends)->Unit(benchmark::kMicrosecond);

// All that guilds have is compared with what was saved, but not in each frame.
void BM_CrowdsMayBelongToGuilds(benchmark::State& state) {
    FullGame game;
    const Crowd crowd(game, 200, 10);
    // No player of the crowd is added to these guilds. What this costs more than the plain crowd
    // comes from 200 guilds and their 6,000 members being there.
    foundGuilds(game.server);
    frames(state);
}
BENCHMARK(BM_CrowdsMayBelongToGuilds)->Unit(benchmark::kMicrosecond);

// All 500 ask for the same dungeon once, before the timing begins. The rounds therefore measure
// the frames after the request and not the sending of it.
void BM_CrowdsMayStandInLine(benchmark::State& state) {
    FullGame game;
    const Crowd crowd(game, 500, 10);
    ResourceDungeon_StartBattle request;
    request.dungeonId = "CrystalCave";
    crowd.ask(request);
    frames(state);
}
BENCHMARK(BM_CrowdsMayStandInLine)->Unit(benchmark::kMicrosecond);

// The frame in which a wolf falls that all of them have struck.
void BM_CrowdsMayHuntTheSameWolf(benchmark::State& state) {
    FullGame game;
    const Crowd crowd(game, 400, 3);
    FieldBattle& meadow = game.server.battle("WolfMeadow");
    for (Player* const each : crowd.all) {
        // Moves the player by hand: he leaves his old battle while he still belongs to it, and
        // only then gets the new field and enters it. The reply is not looked at.
        each->battle->leave(*each);
        each->fieldId = "WolfMeadow";
        EnterBattleState::Result reply;
        meadow.enter(*each, reply);
    }
    // Accepts a living monster that is neither a player nor a boss and for which the field's rules
    // know a point. The check for null comes first because the search below hands over the result
    // of asMonster() for every entity.
    const auto isWolf = [&](const Monster* unit) {
        return unit && !unit->isPlayer() && !unit->boss() && !unit->IsDead() && meadow.rules.pointOf(*unit);
    };
    DamageInfo scratch(AttributeType::System, 0.01f, false, false);
    scratch.realDmg = 0.01f;
    for (auto _ : state) {
        state.PauseTiming();
        Monster* wolf = nullptr;
        while (!wolf) {
            // Steps of a whole second, untimed, bring the next wolf sooner. The search goes on
            // until one is there, and if there are several the last one found is taken.
            FrameLoop::step(1);
            for (Entity& each : meadow.world().getEntities()) {
                if (isWolf(each.asMonster())) wolf = each.asMonster();
            }
        }
        wolf->setCurHp(wolf->getMaxHp() / 2);
        // Reports a tiny hit by every player to the battle's events, so that 400 of them have a
        // part in this wolf without 400 real attacks.
        for (const Player* const each : crowd.all)
            meadow.world().events.onDotDamage(*wolf, each->team->Id(), 1, scratch);
        // The first player deals the last blow while the clock is still paused. Only the frame
        // that follows is timed.
        strikeDead(*wolf, *crowd.all[0]->unit());
        state.ResumeTiming();
        FrameLoop::step(1 / 30.0f);
    }
}
// The number of rounds is fixed because the library would choose it by the timed part alone, which
// is small beside the untimed seconds that each round may need.
BENCHMARK(BM_CrowdsMayHuntTheSameWolf)->Iterations(20)->Unit(benchmark::kMicrosecond);

// Each duel waits for two who never come.
void BM_CrowdsMayStayAwayFromTheirDuels(benchmark::State& state) {
    FullGame game;
    const Crowd crowd(game, 500, 10);
    // Sent once by all 500. Nothing in the benchmark answers for them afterwards.
    crowd.ask(ArenaQueue_Enqueue());
    frames(state);
}
BENCHMARK(BM_CrowdsMayStayAwayFromTheirDuels)->Unit(benchmark::kMicrosecond);

// Who has a place there is asked among all guilds.
void BM_CrowdsMayGoToASiegeTogether(benchmark::State& state) {
    FullGame game;
    const Crowd crowd(game, 200, 10);
    foundGuilds(game.server);
    // All 200 join the last guild, which then has 230 members. A search from the front has to pass
    // 199 other guilds before it gets there.
    Guild& guild = *guilds.of(game.server).all.back();
    for (const Player* const each : crowd.all) {
        guild.members.push_back(
            std::make_shared<GuildJoinStateSchema>(guild.info, each->team->Id(), GuildMemberType::Member));
    }
    skipDays(1);
    skipToHour(19);
    Siege::take(game.server, "OldCastle", guild.Id());
    CastleBattle_Enter request;
    request.castleId = "OldCastle";
    crowd.ask(request);
    frames(state);
    // The clock is shared, so the time skipped above would carry over into later benchmarks.
    SyncedClock::instance()->ClearTestTick();
}
BENCHMARK(BM_CrowdsMayGoToASiegeTogether)->Unit(benchmark::kMicrosecond);

// One letter more, and a request to delete thousands that are not there.
void BM_ThousandsOfLettersHaltNobody(benchmark::State& state) {
    FullGame game;
    const Crowd crowd(game, 1);
    const uint64_t reader = crowd.all[0]->team->Id();
    const auto letter = [&] { return Mailbox::write(reader, MailType::QuestReward); };
    auto& mails = mailboxes.of(*crowd.all[0]).mails.edit();
    for (uint32_t i = 0; i < 5000; ++i) {
        mails.push_back(letter());
        // Spreads the letters over about 83 minutes, as the last one gets 4,999 seconds more than
        // its own time.
        mails.back()->createSec += i;
    }
    Mail_Delete strangers;
    for (uint64_t id = 1; id <= 7000; ++id) strangers.mailUids.edit().push_back(id);
    for (auto _ : state) {
        Mailbox::send(game.server, letter());
        crowd.ask(strangers);
    }
}
BENCHMARK(BM_ThousandsOfLettersHaltNobody)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
