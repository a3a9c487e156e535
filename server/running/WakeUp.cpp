/*
 * Clears up after the machine has slept or the loop has stood still. makeUp and wakeUpAlone take
 * the gap from MachineSleep, goOn gets it as an argument, and they lead to sendAllHome, which
 * ignores gaps of up to 30 seconds. makeUp sets the clock first and acts a frame later;
 * wakeUpAlone acts at once and hands the gap on as lateness.
 */
#include "server/running/WakeUp.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/MachineSleep.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/GuildDungeons.h"

namespace game {

// The game's clock may still be late by the time of the sleep.
static void sendAllHome(GameServer& server, double slept, double late) {
    constexpr double isLong = 30;
    if (slept <= isLong) return;
    // Without open accounts the contests are left alone, but the connections are still cut, and in
    // both cases last.
    if (server.accounts.isOpen()) {
        Stakes::stop(server);
        Siege::callAll(server);
        GuildDungeons::beginAgain(server, late);
    }
    server.wire.hangUp();
}

void wakeUp(GameServer& server, double slept) {
    sendAllHome(server, slept, 0);
}

// The minutes for which players keep their places begin with the time of that frame.
static void wakeUpInNextFrame(GameServer& server, double slept) {
    // The server is held by reference, so it has to outlive the posted call.
    FrameLoop::post([&server, slept] { wakeUp(server, slept); });
}

void makeUp(GameServer& server, MachineSleep& sleep, const std::function<void(double seconds)>& setClock) {
    sleep.makeUp([&](double seconds) {
        setClock(seconds);
        wakeUpInNextFrame(server, seconds);
    });
}

static void tellStandstill(double seconds) {
    Logger::Warning(
        format("The server has stood still for {0} seconds. Somebody has stopped it, or it has waited "
               "for memory or the disk. After half a minute all players have to come back",
               static_cast<int64_t>(seconds)));
}

void goOn(GameServer& server, double seconds) {
    // A gap of 10 seconds is logged, but the players stay; one of 40 also sends them home.
    constexpr double isNoticed = 5;
    if (seconds >= isNoticed && !server.players.empty()) {
        tellStandstill(seconds);
        wakeUpInNextFrame(server, seconds);
    }
    FrameLoop::step(static_cast<float>(seconds));
}

// Where there are no areas one comes and goes.
static bool isInDungeon(const Player* player) {
    return player->battle && player->battle->course && player->battle->course->hasAreas();
}

void wakeUpAlone(GameServer& own, MachineSleep& sleep) {
    // One player in a course with areas is enough to leave the sleep alone in this call.
    if (std::ranges::any_of(own.playing(), isInDungeon)) return;
    sleep.makeUp([&](double seconds) { sendAllHome(own, seconds, seconds); });
}

} // namespace game
