// The lists and bars around a battle.
#include <benchmark/benchmark.h>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "benchmarks/support/SignedIn.h"
#include "client/hud/targets/TargetSelectWidget.h"
#include "client/inventory/bag/InventorySort.h"
#include "client/widgets/UIInvalidationQueue.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/SeenBattle.h"

namespace game {
namespace {

// One look around among so many fighters, half of them players.
void BM_RefreshTargets(benchmark::State& state) {
    const SignedIn signedIn;
    BattleSimulation battle(std::make_shared<FieldBattleParam>(), *Data::FieldTable()->Get("WolfMeadow"));
    SeenBattle seen(1, battle);
    BattleWorld& world = battle.world();
    // Runs one time more than the argument, for the hero: 501 fighters for 500, of which 251 are
    // players and 250 are wolves.
    for (int64_t i = 0; i <= state.range(0); ++i) {
        const uint64_t team = static_cast<uint64_t>(i) + 1; // the first one is the hero
        const auto info = i % 2 == 0 ? MonsterGenerator::generatePC(team, RaceType("Crusader"), 3, false)
                                     : MonsterGenerator::generateAI(0, RaceType("Wolf"), 3, false);
        if (i % 2 == 0) info->Id = team;
        // Spreads the fighters over 61 by 47 places. Both numbers are primes, so a place comes
        // again only after 61 * 47 = 2,867 fighters. Number 10 stands at x = 70 % 61 = 9 and z =
        // 130 % 47 = 36.
        const Vector3 place(static_cast<float>(i * 7 % 61), 0, static_cast<float>(i * 13 % 47));
        world.addEntity(world.createMonster(info, i % 2 == 0 ? 0 : 1, place, 0, nullptr));
    }
    SceneObject* const canvas = SceneObject::create("canvas");
    canvas->need<Canvas>().reference = {1280, 720};
    auto* const list = Templates::make<TargetSelectWidget>("Ui/Hud/TargetSelectWidget", canvas);
    for (int i = 0; i < 3; ++i) FrameLoop::step(1 / 60.0f);
    list->Refresh();
    // The list leaves out the hero, so it must hold exactly as many as the argument says. With
    // fewer, the measured time would look too good.
    if (list->count() != state.range(0)) state.SkipWithError("somebody is missing");
    for (auto _ : state) list->Refresh();
    seen.view.Release(false);
    battle.destroy();
}
BENCHMARK(BM_RefreshTargets)->Arg(500)->Unit(benchmark::kMicrosecond);

void BM_SortEquips(benchmark::State& state) {
    const SignedIn signedIn;
    const char* const names[] = {"WornSword_A", "FineShield_B",   "WornBow_C",   "FinePlateCoat",
                                 "CopperRing",  "WornRobeGloves", "HuntersBelt", "FineStaff_A"};
    Inventory::Items items;
    for (uint64_t i = 0; i < 1000; ++i) {
        // Since 5 and 8 have no common factor, steps of 5 visit all the names in turn: 0, 5, 2, 7,
        // 4, 1, 6, 3. So the list starts well mixed.
        items.push_back(makeItem(names[i * 5 % 8], i + 1));
        items.back()->strengthen = static_cast<uint8_t>(i % 13);
    }
    for (auto _ : state) {
        // Sorting works in place, so each round needs a fresh copy in the mixed order. Without it,
        // all rounds but the first would sort a sorted list. The copying is part of the measured
        // time.
        Inventory::Items mixed = items;
        InventorySort::SortEquips(mixed);
    }
}
BENCHMARK(BM_SortEquips)->Unit(benchmark::kMicrosecond);

void BM_SortMaterials(benchmark::State& state) {
    const SignedIn signedIn;
    const char* const names[] = {
        "SmallHealingPotion", "HealingPotion", "StarterBox", "PowerStone",
        "SmallManaPotion",    "OakWood",       "IronOre",    "StrengthenStone_Weapon_01"};
    Inventory::Materials stacks;
    for (std::size_t i = 0; i < 1000; ++i) {
        // The eight types come in turn, which makes 125 stacks of each, so the sort meets many
        // stacks of equal type.
        const auto type = static_cast<int32_t>(itemType(names[i * 5 % 8]));
        stacks.push_back(std::make_shared<MaterialSchema>(0, type, 1));
    }
    for (auto _ : state) {
        Inventory::Materials mixed = stacks;
        InventorySort::SortMaterials(mixed);
    }
}
BENCHMARK(BM_SortMaterials)->Unit(benchmark::kMicrosecond);

// A part that was asked to refresh 10,000 times does it once.
void BM_SkipSupersededRefreshes(benchmark::State& state) {
    Scenes::clear();
    auto* const queue = SceneObject::create("queue")->add<UIInvalidationQueue>();
    // Allows a whole second, so that the queue does not stop for lack of time before it reaches
    // the request that counts.
    queue->allowableTimeInMs = 1000;
    Component& part = Rect::of(*SceneObject::create("part"));
    FrameLoop::step(0);
    int drawn = 0;
    for (auto _ : state) {
        state.PauseTiming();
        // Adds 10,001 requests for one part: the last one draws, and the 10,000 before it are
        // skipped. The adding is not timed.
        for (int i = 0; i <= 10'000; ++i) UIInvalidationQueue::Enqueue(queue, part, [&drawn] { ++drawn; });
        state.ResumeTiming();
        queue->onFrame();
    }
    if (drawn != state.iterations()) state.SkipWithError("it was drawn more often");
    Scenes::clear();
}
BENCHMARK(BM_SkipSupersededRefreshes)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
