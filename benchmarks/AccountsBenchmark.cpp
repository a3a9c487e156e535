#include <benchmark/benchmark.h>

#include "core/generic/EnumUtil.h"
#include "core/ids/Uid.h"
#include "core/text/Format.h"
#include "core/values/RaceType.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/exchange/ExchangeSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/team/items/ItemSchema.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/Market.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// Makes a character with a full bag, as one who has played for weeks.
std::shared_ptr<TeamInfo> createHero() {
    auto hero = createCharacter("Hero", RaceType("Crusader"), 20);
    for (const ItemData* const item : Data::ItemTable()->GetAll()) {
        if (item->isStackable()) {
            hero->inventory.addMaterial(item->GetIdNum(), 10);
        } else if (hero->inventory.items.size() < 100) {
            auto one = std::make_shared<ItemSchema>(Uid::genUnique(), hero->Id());
            one->type = item->GetIdNum();
            hero->inventory.addItem(one);
        }
    }
    return hero;
}

// The folder of a server with so many accounts, each with a character. It is made once for all that ask for
// it.
const std::filesystem::path& folderOf(int64_t count) {
    static std::map<int64_t, TempFolder> folders;
    const auto [place, isNew] = folders.try_emplace(count);
    if (!isNew) return place->second.path;
    Accounts accounts(place->second.path);
    const auto hero = createHero();
    for (int64_t id = 1; id <= count; ++id) {
        const auto team = SynchronizerMem::Clone(hero);
        team->team.Id = Uid::genUnique();
        team->team.teamName = "Hero" + toText(id);
        accounts.get(static_cast<uint64_t>(id))->teams.push_back(team);
        if (id % 1000 == 0) accounts.saveAndRest();
    }
    return place->second.path;
}

// How long a server takes to start, until the first player has his character.
void BM_ServerStart(benchmark::State& state) {
    const SampleData data;
    const auto& folder = folderOf(state.range(0));
    for (auto _ : state) benchmark::DoNotOptimize(Accounts(folder).character(Text("Hero500")));
}
BENCHMARK(BM_ServerStart)->Arg(100)->Arg(1000)->Arg(10'000)->Unit(benchmark::kMillisecond);

// What a purchase waits for, while so many of ten thousand play.
void BM_ServerSave(benchmark::State& state) {
    const SampleData data;
    Accounts accounts(folderOf(10'000));
    std::vector<std::shared_ptr<Account>> players;
    for (int64_t id = 1; id <= state.range(0); ++id)
        players.push_back(accounts.find(static_cast<uint64_t>(id)));
    accounts.save();
    for (auto _ : state) {
        ++players[0]->teams[0]->team.gold;
        players[0]->hasChanged = true;
        accounts.saveBeforeReplies();
        accounts.update();
    }
}
BENCHMARK(BM_ServerSave)->Arg(1)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond);

// What a trade waits for, while so much is offered.
void BM_MarketSave(benchmark::State& state) {
    const SampleData data;
    const TempFolder folder;
    GameServer server(0, folder.path);
    for (int64_t i = 0; i < state.range(0); ++i) {
        auto sword = std::make_shared<ItemSchema>(Uid::genUnique(), 1000);
        sword->type = static_cast<int32_t>(EnumUtil<ItemType>::Parse("FineSword_A", false));
        Market::of(server).add(std::make_shared<ExchangeSchema>(0, 1000), sword);
    }
    server.accounts.save();
    server.accounts.update(); // all have a rest
    const uint64_t last = Market::of(server).offers->back()->row->Id;
    for (auto _ : state) {
        ++Market::of(server).find(last)->row->price;
        server.accounts.saveBeforeReplies();
        server.accounts.update();
    }
}
BENCHMARK(BM_MarketSave)->Arg(100)->Arg(20'000)->Unit(benchmark::kMillisecond);

// What a member's request waits for, while there are so many guilds.
void BM_GuildSave(benchmark::State& state) {
    const SampleData data;
    const TempFolder folder;
    GameServer server(0, folder.path);
    for (uint64_t id = 5000; std::cmp_less(id, 5000 + state.range(0)); ++id) {
        const auto guild = std::make_shared<Guild>();
        guild->info.Id = id;
        for (uint64_t i = 0; i < 30; ++i) {
            guild->members.push_back(
                std::make_shared<GuildJoinStateSchema>(guild->info, id * 100 + i, GuildMemberType::Member));
        }
        for (int32_t i = 0; i < 50; ++i)
            guild->news.push_back(GuildNewsSchema::create(id, GuildNewsType::Join, i, 0, 0, "Mira"));
        guilds.of(server).all.push_back(guild);
    }
    server.accounts.save();
    for (auto _ : state) {
        ++guilds.of(server).find(5000)->info.gold;
        server.accounts.saveBeforeReplies();
        server.accounts.update();
    }
}
BENCHMARK(BM_GuildSave)->Arg(10)->Arg(200)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
