// What a battle costs beside the drawing: its simulation and the views that follow it.
#include <benchmark/benchmark.h>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/ClientMonsterList.h"
#include "battle/world/NavPath.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/huds/CombatantHudPool.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/effects/EffectSpawner.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/presentation/pools/UITemplatePool.h"
#include "client/battle/view/BattleSimulationUpdator.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/net/SyncedClock.h"
#include "core/random/MersenneTwister.h"
#include "core/time/GameTime.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/SeenBattle.h"

namespace game {
namespace {

// Wolves all over the meadow, most of them on their way.
class Pack {
public:
    // The seed and the start of the clock are fixed, so each run draws the same places. The frame
    // controller is started and the monster list set before the first wolf is added.
    explicit Pack(int64_t count) {
        Folders::program = sampleDataDir().parent_path();
        TimeUtil::Init(SyncedClock::instance(), DateTimeKind::Utc, TimeUtil::timebasis());
        SyncedClock::instance()->Init(DateTimeOffset::ticksOf(2026, 1, 1, 12, 0, 0), 0);
        random_.Initialize(7);
        battle.frameController = std::make_unique<TimeFrameController>(GameTime::GetGameTick(), 1.0f);
        battle.frameController->start();
        world().setMonsterList(std::make_shared<ClientMonsterList>(world()));
        while (std::ssize(wolves) < count) add();
    }
    ~Pack() {
        battle.destroy();
        // FrameLoop keeps the handler, not the pack, so it has to be removed here by its number.
        FrameLoop::readingInput.remove(clock_);
    }

    BattleWorld& world() const { return battle.world(); }
    void add() {
        const auto info = MonsterGenerator::generateAI(0, RaceType("Wolf"), 3, true);
        // somewhere halves the range: 40 gives up to 20 m either way, so x from 12 to 52 and z
        // from 4 to 44, before the point is moved to walkable ground.
        const auto wolf = world().createMonster(info, 1, somewhere({32, 0, 24}, 40), 0, nullptr);
        world().addEntity(wolf);
        wolves.push_back(wolf.get());
    }
    // Gives a few wolves a turn on each call: 2 of 60 or 11 of 500. next_ goes on where the last
    // call stopped, so with 500 a full round takes 46 calls. A wolf still on its way uses up its
    // turn, and one without a path waits for its next. The pack must not be empty, as the index is
    // taken modulo its size.
    void walk() {
        for (std::size_t i = 0; i < wolves.size() / 50 + 1; ++i) { // some choose another way
            Monster& wolf = *wolves[next_++ % wolves.size()];
            if (wolf.isMoving()) continue;
            const Vector3 to = somewhere(wolf.getPos(), 12);
            const NavPath path = NavPath::buildPath(world(), wolf.getPos(), to);
            if (!path.isNull()) wolf.selectMoveToTarget(SkillTarget(to), 0, &path);
        }
    }

private:
    // Stands first because members are constructed in this order: battle looks up its field in the
    // table, which needs the sample data.
    const SampleData data_;
    const int clock_ =
        FrameLoop::readingInput.add([] { SyncedClock::instance()->setRealTime(FrameLoop::realTime()); });

    Vector3 somewhere(const Vector3& near, float range) {
        const Vector3 to = near + Vector3(random_.Next(-range, range), 0, random_.Next(-range, range)) / 2;
        return world().getNearestMovablePosFromImmovable(to, near);
    }

    MersenneTwister random_;
    std::size_t next_ = 0;

public:
    BattleSimulation battle{std::make_shared<FieldBattleParam>(), *Data::FieldTable()->Get("WolfMeadow")};
    std::vector<Monster*> wolves;
};

// The client around them.
class Views {
public:
    // Works on a battle that it does not own, so the benchmarks declare it after the pack and it
    // is destroyed first. The resource pool is started before the views that borrow from it.
    explicit Views(BattleSimulation& battle) {
        SceneObject::create("modules")->add<Component>()->start(
            ModuleManager::AddModule<BattleResourcePool>());
        seen_ = std::make_unique<SeenBattle>(1, battle);
        BattleSimulationUpdator::create(&battle);
    }
    // The view goes first, then the scene objects, and the modules last, after a frame of no
    // length.
    ~Views() {
        seen_->view.Release(false);
        Scenes::clear();
        FrameLoop::step(0);
        ModuleManager::Release();
    }

private:
    std::unique_ptr<SeenBattle> seen_;
};

// One frame of a battle with so many fighters.
void BM_FollowFighters(benchmark::State& state) {
    // The pack starts empty, so the wolves come in while the views are already there.
    Pack pack(0);
    const Views views(pack.battle);
    while (std::ssize(pack.wolves) < state.range(0)) pack.add();
    const auto frame = [&] {
        pack.walk();
        FrameLoop::step(1 / 60.0f);
    };
    // Two seconds of game time off the clock, so that the measured frames find the pack already
    // walking.
    for (int i = 0; i < 120; ++i) frame();
    for (auto _ : state) frame();
}
BENCHMARK(BM_FollowFighters)->Arg(60)->Arg(500)->Unit(benchmark::kMicrosecond);

// Places all marks of a minimap anew, when everybody has moved.
void BM_RefreshMinimap(benchmark::State& state) {
    Pack pack(state.range(0));
    const Views views(pack.battle);
    SceneObject::create("pool")->add<Component>()->start(ModuleManager::AddModule<UITemplatePool>());
    auto* const minimap = Templates::make<MinimapWidget>("Ui/Hud/MinimapWidget", nullptr);
    minimap->UpdateInterval = 0;
    minimap->init(pack.world().fieldData, false);
    MinimapWidget::Mark last;
    for (Monster* const wolf : pack.wolves) last = minimap->AddEntity(*wolf, MinimapMark::MarkType::Enemy);
    for (auto _ : state) {
        state.PauseTiming();
        // A small step for each wolf, off the clock, so that no mark can keep its place.
        for (Monster* const wolf : pack.wolves) wolf->setPos(wolf->getPos() + Vector3(0.01f, 0, 0));
        state.ResumeTiming();
        minimap->onFrame();
    }
    const Vector3 place = pack.world().fieldData.calcMinimapPosition(pack.wolves.back()->getPos(), 1);
    // last is the mark of the last wolf added, which is wolves.back(); this one mark is checked
    // for all.
    if (!last || last->object()->localPosition() != place) state.SkipWithError("a mark is elsewhere");
}
BENCHMARK(BM_RefreshMinimap)->Arg(500)->Unit(benchmark::kMicrosecond);
// Stands in for the battle's interface and offers its own object, the canvas, as the root under
// which the benchmark then looks for the huds.
struct HudRoot : Component, IBattleUI {
    SceneObject* hudRoot() override { return object(); }
};

// Moves only the names and bars over the fighters, while they walk.
void BM_HudsOfFighters(benchmark::State& state) {
    Pack pack(0);
    const Views views(pack.battle);
    auto* const modules = SceneObject::create("modules")->add<Component>();
    modules->start(ModuleManager::AddModule<UITemplatePool>());
    modules->start(ModuleManager::AddModule<CombatantHudPool>());
    modules->start(ModuleManager::AddModule<UIFollowTarget>());
    SceneObject* const eye = SceneObject::create("eye");
    eye->setPosition({32, 90, 24});
    // One metre beside the point straight below: looking exactly down would leave the turn of the
    // camera undefined.
    eye->lookAt({32, 0, 25});
    eye->add<Camera>();
    BattleCamera::SetInstance(eye->add<BattleCamera>());
    SceneObject* const canvas = SceneObject::create("canvas");
    canvas->need<Canvas>().reference = {1280, 720};
    IBattleUI::instance = canvas->add<HudRoot>();
    while (std::ssize(pack.wolves) < state.range(0)) pack.add();
    for (int i = 0; i < 30; ++i) FrameLoop::step(1 / 60.0f);
    const auto huds = canvas->allInTree<CombatantHud>();
    // For 200 fighters at least 180 huds must exist; with fewer, the loop below does not run.
    if (std::ssize(huds) < state.range(0) * 9 / 10) state.SkipWithError("they are not on the screen");
    for (auto _ : state) {
        // The whole frame runs off the clock. Then the huds and the follower are called once more
        // by hand, so that just their share is timed.
        state.PauseTiming();
        pack.walk();
        FrameLoop::step(1 / 60.0f);
        state.ResumeTiming();
        for (CombatantHud* const each : huds) each->onFrame();
        UIFollowTarget::Instance->onLateFrame();
    }
}
BENCHMARK(BM_HudsOfFighters)->Arg(200)->Unit(benchmark::kMicrosecond);

// Shows the fighters whom one message brings.
void BM_ShowNewFighters(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        {
            Pack pack(0);
            const Views views(pack.battle);
            state.ResumeTiming();
            while (std::ssize(pack.wolves) < state.range(0)) pack.add();
            FrameLoop::step(1 / 60.0f);
            // The block closes with the clock stopped, so taking down the views and the pack is
            // not counted. The clock has to run again before the iteration ends, since the next
            // one begins by pausing it.
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}
BENCHMARK(BM_ShowNewFighters)->Arg(200)->Unit(benchmark::kMillisecond);

void BM_FindNearestEnemy(benchmark::State& state) {
    Pack pack(state.range(0));
    Monster& hero = *pack.wolves[0];
    // The others were created with 1, so this makes them enemies of the hero.
    hero.teamFlag = 0;
    for (auto _ : state) benchmark::DoNotOptimize(pack.world().monsterList().getNearestEnemy(hero, 1000, {}));
}
BENCHMARK(BM_FindNearestEnemy)->Arg(500);

// --- What views borrow ---

void BM_LendAndTakeBack(benchmark::State& state) {
    Folders::program = sampleDataDir().parent_path();
    SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<BattleResourcePool>());
    const ResourcePath path("Effect/Hit");
    for (auto _ : state) {
        // The loan goes back before the next is asked for, so this loop never has more than one
        // out.
        Pooled lent = BattleResourcePool::getAvailableInstance(path, 1);
        BattleResourcePool::poolResource(lent);
    }
    ModuleManager::Release();
    Scenes::clear();
}
BENCHMARK(BM_LendAndTakeBack);

class Stone : public Object, public IEffectHolder {
public:
    uint64_t starterId() const override { return 1; }
    Vector3 soundPos() const override { return {}; }
    bool getSpawnArgs(const std::string&, SpawnArgs&) override { return true; }
};

// A frame of the effects of so many fighters, three on each.
void BM_EffectsOfFighters(benchmark::State& state) {
    Folders::program = sampleDataDir().parent_path();
    SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<BattleResourcePool>());
    FrameLoop::step(1 / 60.0f);
    Stone stone;
    EffectData data;
    data.eff = ResourcePath("Effect/Flames");
    std::vector<std::unique_ptr<EffectSpawner>> fighters;
    for (int64_t i = 0; i < state.range(0); ++i) {
        EffectSpawner& fighter = *fighters.emplace_back(std::make_unique<EffectSpawner>(true, false));
        for (int each = 0; each < 3; ++each) fighter.Play(stone, nullptr, 1, &data);
    }
    for (auto _ : state) {
        for (const auto& each : fighters) each->update();
    }
    // The spawners go before the module that lends their effects; stone and data, whose addresses
    // they were given, still exist here.
    fighters.clear();
    ModuleManager::Release();
    Scenes::clear();
}
BENCHMARK(BM_EffectsOfFighters)->Arg(200)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
