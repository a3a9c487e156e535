#include <benchmark/benchmark.h>

#include "core/ids/Uid.h"
#include "core/text/Format.h"
#include "core/values/RaceType.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// With a full bag, as one who has played for weeks.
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

// So many accounts with a character each. They are made once for all that ask for them.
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

// Until the first player has his character.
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

} // namespace
} // namespace game
