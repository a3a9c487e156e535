/*
 * Times the opening of the guild window with a large guild. joinLargeGuild puts 30 members and 50
 * news into the client's data as if the server had told them; the benchmark then opens the window,
 * runs a frame and closes it again outside the measured time. The sign-in comes first, as the
 * guild goes into the session.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/SignedIn.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {
namespace {

// The player's guild, with as many members and news as it may have.
void joinLargeGuild() {
    NetMsg::GuildGetBasicInfo::Result told;
    told.guildInfo = std::make_shared<GuildSchema>();
    told.guildInfo->Id = 77;
    told.guildInfo->guildName = "Owls";
    told.guildInfo->mark = 7;
    for (uint64_t i = 1; i <= 30; ++i) {
        const GuildJoinStateSchema state(*told.guildInfo, i, GuildMemberType::Member);
        told.members.edit().push_back(std::make_shared<GuildMemberInfo>(&state, nullptr));
    }
    for (int32_t i = 0; i < 50; ++i)
        told.news.edit().push_back(GuildNewsSchema::create(77, GuildNewsType::Join, i, 0, 0, "Mira"));
    // The player himself is number 1 of the members listed above.
    const auto own = std::make_shared<GuildJoinStateSchema>(*told.guildInfo, 1, GuildMemberType::Member);
    own->attendanceTime = TimeUtil::GetCurrentUSec();
    Session::instance()->guildJoinState = own;
    DataStore::init().onGuildInfo(told);
}

// Opens the window: from the menu's button to the picture. The first time it is made.
void BM_GuildWindowOpened(benchmark::State& state) {
    const SignedIn signedIn;
    joinLargeGuild();
    for (auto _ : state) {
        GuildWindow* const window = WindowManager::open<GuildWindow>();
        FrameLoop::step(1 / 60.0f);
        if (!window->info->shownPage()) state.SkipWithError("the guild is not shown");
        state.PauseTiming();
        WindowManager::instance()->root->closeChildAll();
        // With the argument 1 the window is destroyed, so each round has to build it anew; with 0
        // it is just closed, and the next round can use it again.
        if (state.range(0)) window->Destroy();
        FrameLoop::step(1 / 60.0f);
        state.ResumeTiming();
    }
}
BENCHMARK(BM_GuildWindowOpened)->ArgName("first")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
