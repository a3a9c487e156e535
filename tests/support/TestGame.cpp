/*
 * Starts the server over freshly loaded tables and lets one clock, moved by the frame loop, serve
 * both sides. The members' order matters: tables, then clock, then server, because the server's
 * start needs the first two. They go in reverse, after the destructor has unhooked the clock.
 */
#include "tests/support/TestGame.h"

#include "client/net/SyncedClock.h"
#include "core/time/DefaultTickProvider.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "engine/loop/FrameLoop.h"
#include "server/GameServer.h"
#include "server/Work.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

// Not the one that another test has left.
DateTimeOffset dayBasis() {
    return TestClock::local(2017, 1, 4).toUtc();
}

// Gives the number under which the callback is registered; the destructor needs it to remove it.
// The clock is set once a frame, before input is read, so it does not move within the frame.
int startClock() {
    Work::isCounted = false;
    SyncedClock::instance()->Init(DateTimeOffset::ticksOf(2026, 1, 1, 12, 0, 0), 0);
    TimeUtil::Init(SyncedClock::instance(), DateTimeKind::Utc, dayBasis());
    return FrameLoop::readingInput.add([] { SyncedClock::instance()->setRealTime(FrameLoop::realTime()); });
}

// Players grow up to the dungeons. Tests go there with heroes of level 1.
std::unique_ptr<GameServer> begin(const std::filesystem::path& accounts) {
    using enum ContentType;
    for (const ContentType each :
         {Battle_ExpDungeon, Battle_NormalDungeon, Battle_ResourceDungeon, Battle_DailyDungeon,
          Battle_BossDungeon, Battle_ChaosDungeon, Battle_WorldBoss}) {
        // Content without an entry in the table is skipped. The others are edited in the loaded
        // tables, which are loaded anew for the next game.
        const ContentsUnlockData* const door = Data::LoadedTable<ContentsUnlockTable>().Get(each);
        if (door) changeable(*door).param.edit().at(0).val = "1";
    }
    return std::make_unique<GameServer>(uint16_t{0}, accounts);
}

} // namespace

TestGame::TestGame(const std::filesystem::path& accounts)
    : clock_(startClock()), server_(begin(accounts)), server(*server_) {}

TestGame::~TestGame() {
    FrameLoop::readingInput.remove(clock_);
    TimeUtil::Init(std::make_shared<DefaultTickProvider>(), DateTimeKind::Utc, dayBasis());
}

} // namespace game
