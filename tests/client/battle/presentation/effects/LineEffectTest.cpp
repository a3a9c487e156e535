/*
 * Checks how lines are drawn from a holder to a target, how they follow both, end in time and go
 * back to the pool. make() creates a LineEffect on the bow from the fixture's data,
 * client.frames() lets time pass, and ends() reads the outcome from the scene instead of asking
 * the effect. LineEffect2 gets tests of its own because it draws two effects and ends by the tick
 * provider's clock. The last test finds kinds of lines by name and builds renderers from them.
 */
#include "client/battle/presentation/effects/LineEffect.h"

#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/effects/EffectTargetPos.h"
#include "client/battle/presentation/effects/LineEffect2.h"
#include "client/battle/presentation/effects/LineEffectManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/ui/motion/AnimatedUVs.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class LineEffectTest : public testing::Test {
protected:
    using Type = LineEffectData::LineType;

    // It lays the line straight ahead.
    class Archer final : public Object, public IEffectHolder {
    public:
        uint64_t starterId() const override { return 7; }
        Vector3 soundPos() const override { return {}; }
        bool getSpawnArgs(const std::string&, SpawnArgs&) override { return true; }
    };

    TestClient client;
    Archer archer;
    const std::shared_ptr<EffectTargetPos> target =
        std::make_shared<EffectTargetPos>(Vector3(10, 0, 0), false, 7, false);
    Ref<SceneObject> bow;
    LineEffectData data;

    // The pool module and the templates have to be there before the first make(), which borrows
    // its line from them. Only TestedLine carries a Line; TestedGlow is the effect without one.
    void SetUp() override {
        SceneObject::create("modules")->add<Component>()->start(
            ModuleManager::AddModule<BattleResourcePool>());
        Templates::addFile("Effect/TestedLine", "TestedLine: Line\n");
        Templates::addFile("Effect/TestedGlow", "TestedGlow:\n");
        data.eff1 = ResourcePath("Effect/TestedLine.prefab");
        bow = SceneObject::create("bow");
    }
    // The scene is cleared here, while the archer, the target and the data that running effects
    // were given still exist. The fixture's members go only after this.
    void TearDown() override { Scenes::clear(); }
    LineEffect* make(Type type) {
        data.lineType = type;
        return LineEffect::create(bow, {}, data, archer, target);
    }
    // Gives the number of points and the x of the first and the last one. With no line, or with
    // several, the list is empty, so comparing it with three numbers also proves that exactly one
    // line is there.
    static std::vector<float> ends() { // of the one line that is there
        const auto lines = Scenes::all<Line>();
        if (lines.size() != 1) return {};
        const auto& points = lines[0]->points;
        return {static_cast<float>(points.size()), points.front().x, points.back().x};
    }
};

TEST_F(LineEffectTest, AStaticLineStaysAndALinkedOneFollows) {
    for (const Type type : {Type::Static, Type::LinkedStatic}) {
        bow->setPosition({});
        LineEffect* const line = make(type);
        EXPECT_EQ(ends(), (std::vector<float>{21, 0, 10}));
        bow->setPosition({4, 0, 0});
        client.frames(1);
        // The bow has moved to 4. The linked line starts there after a frame, the static one still
        // starts at 0.
        EXPECT_EQ(ends()[1], type == Type::Static ? 0 : 4);
        // The line has to go before the next round, because ends() looks at the whole scene and
        // would find two.
        line->object()->destroyNow();
        EXPECT_TRUE(ends().empty()) << "it is back in the pool";
    }
}

// The unit that the line leads to has left.
TEST_F(LineEffectTest, LeadsToTheOriginWithoutItsTarget) {
    class Prey final : public Object, public IEffectTarget {
    public:
        uint64_t starterId() const override { return 7; }
        bool myChr() const override { return false; }
        bool isHidden() const override { return false; }
        bool cameraShakeOn() const override { return false; }
        bool getEffectTargetPos(const std::string&, Vector3& pos) const override {
            pos = {6, 0, 0};
            return true;
        }
    };
    auto prey = std::make_unique<Prey>();
    data.lineType = Type::LinkedStatic;
    LineEffect::create(bow, {}, data, archer, *prey);
    // The line outlives its target here. Its end was at x = 6 and falls back to 0, while its start
    // goes on following the bow to 1.
    prey = nullptr;
    bow->setPosition({1, 0, 0});
    client.frames(1);
    EXPECT_EQ(ends(), (std::vector<float>{21, 1, 0}));
}

// Effects are used again and again.
TEST_F(LineEffectTest, LeavesNothingOnItsEffect) {
    // The line now hangs on an object that is switched off. It must still leave it within a frame,
    // or the next user of that object would get the line along with it.
    make(Type::Static)->object()->setParent(bow);
    bow->setActive(false);
    client.frames(1);
    EXPECT_TRUE(bow->children().empty());
}

TEST_F(LineEffectTest, ATrailIsTheLastPartOfTheWayItHasCome) {
    data.trailLength = 10;
    data.rateLength = 0.5f;
    LineEffect* const line = make(Type::Trail);
    // Half of 10 is 5, so a trail that has come all the way covers 5 to 10.
    EXPECT_EQ(ends(), (std::vector<float>{11, 5, 10}));
    line->setRate(0.25f);
    client.frames(1);
    // At a quarter of the way the end is at 2.5. The start would be 2.5 - 5 = -2.5 and is held at
    // 0.
    EXPECT_EQ(ends(), (std::vector<float>{11, 0, 2.5f}));
}

TEST_F(LineEffectTest, EndsAfterItsTime) {
    data.duration = 1.5f;
    make(Type::Static);
    // The duration of 1.5 seconds runs out between frame 44 and frame 47.
    client.frames(44);
    EXPECT_FALSE(ends().empty());
    client.frames(3);
    EXPECT_TRUE(ends().empty());
    data.eff1 = ResourcePath("Effect/TestedGlow.prefab");
    EXPECT_FALSE(make(Type::Static)) << "nothing there draws a line";
    // Now eff1 is empty and the glow is in eff2, so neither of the two offers a line.
    data.eff2 = std::exchange(data.eff1, {});
    EXPECT_FALSE(make(Type::Static));
}

TEST_F(LineEffectTest, TheSimpleOneDrawsBothEffectsStraight) {
    EffectData effect;
    effect.pos = {2, 0, 0};
    // Without any line effect in the data nothing is created.
    EXPECT_FALSE(LineEffect2::create(effect, archer, target));
    effect.lineEffectData.eff1 = effect.lineEffectData.eff2 = data.eff1;
    effect.lineEffectData.duration = 1.5f;
    const Ref<LineEffect2> line = LineEffect2::create(effect, archer, target);
    client.frames(1);
    const auto lines = Scenes::all<Line>();
    ASSERT_EQ(lines.size(), 2u);
    for (const Line* const each : lines) {
        EXPECT_EQ(each->object()->position(), Vector3(2, 0, 0));
        // The points are relative to the line's object: that stands at 2 and the target at 10,
        // which leaves 8.
        EXPECT_EQ(each->points, (std::vector<Vector3>{{}, {8, 0, 0}}));
    }
    // Two seconds on this clock are past the duration of 1.5, although hardly a frame has run. The
    // clock is shared, so the extra time is taken off again for whatever runs next.
    TimeUtil::GetTickProvider()->AddTestTick(GameTime::secToTicks(2));
    client.frames(2);
    TimeUtil::GetTickProvider()->ClearTestTick();
    EXPECT_FALSE(line);
    EXPECT_TRUE(Scenes::all<Line>().empty()) << "they are back in the pool";
}

TEST_F(LineEffectTest, ASceneNamesItsKindsOfLines) {
    EXPECT_FALSE(LineEffectManager::Instance().findConfig("beam")) << "it has none";
    // The manager that is there has no kinds of lines. It must go first, so that Instance() then
    // gives the one from the template.
    Scenes::find<LineEffectManager>()->object()->destroyNow();
    Templates::addFile("TestedLines",
                       "TestedLines: LineEffectManager\n  effects name thread\n"
                       "  effects name beam, width 0.5, lineType Trail\n");
    Templates::make("TestedLines", nullptr);
    const LineEffectConfig* const beam = LineEffectManager::Instance().findConfig("beam");
    ASSERT_TRUE(beam);
    EXPECT_EQ(beam->width, 0.5f);
    EXPECT_EQ(beam->lineType, Type::Trail);
    // This kind names no material, so there is nothing to draw a line with. The copy below gets
    // one and then yields a renderer.
    EXPECT_FALSE(LineEffect::doCreateLineRenderer(*beam)) << "of nothing";

    LineEffectConfig light = *beam;
    light.materialPath = MaterialPath("Effect/Light.mat");
    light.uvSpeed = 3;
    const Line* const line = LineEffect::doCreateLineRenderer(light);
    // The single width of the kind reaches the end of the line as well, and a uvSpeed brings an
    // AnimatedUVs with that speed.
    EXPECT_EQ(line->endWidth, 0.5f);
    EXPECT_EQ(line->object()->get<AnimatedUVs>()->speed, 3);
}

} // namespace
} // namespace game
