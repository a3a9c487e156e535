#include "client/battle/presentation/effects/EffectSpawner.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/effects/EffectMgr.h"
#include "client/battle/presentation/effects/EffectTargetPos.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/net/stores/PartyManager.h"
#include "tests/support/Finish.h"
#include "tests/support/TestClient.h"
#include "tests/support/battle/TestEffects.h"

namespace game {
namespace {

using Stop = EffectSpawner::Stop;

// A holder with fixed answers that records the looks it is asked to wear. Its radius of 2 and
// effect size of 3 differ, so a result shows which of them was used.
class Totem : public Object, public IEffectHolder {
public:
    const Ref<SceneObject> body = SceneObject::create("totem");
    float timeRate = 1;
    std::vector<std::string> looks;

    uint64_t starterId() const override { return 7; }
    float radius() const override { return 2; }
    float effectSize() const override { return 3; }
    Vector3 soundPos() const override { return {}; }
    float GetTimeRate() const override { return timeRate; }
    // The data below write "Top" and still get the raised place, so the name arrives here in lower
    // case. False means that there is no such place.
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override {
        args = {.parent = body};
        if (attachto == "top") args.localAddPos = {0, 2, 0};
        return attachto != "nowhere";
    }
    void playRendererEffect(const std::string& name) override { looks.push_back(name); }
    // Removes all entries of that name, so one stop undoes several plays of the same look.
    void stopRendererEffect(const std::string& name) override { std::erase(looks, name); }
};

class EffectSpawnerTest : public testing::Test {
protected:
    EffectSpawnerTest() {
        finish(client, ModuleManager::AddModule<BattleResourcePool>());
        finish(client, ModuleManager::AddModule<EffectAutoDestroyModule>());
        finish(client, ModuleManager::AddModule<StayOnGround>());
        // Loop runs until something ends it. Once emits for 0.3 seconds and its last particles
        // live 0.2 more, so it is over after about 0.5.
        Templates::addFile("Effect/Loop", "Loop: Particles\n  life 0.2\n  startSize 1 1 1\n  startSpeed 2\n");
        Templates::addFile("Effect/Once", "Once: Particles\n  life 0.2\n  duration 0.3\n  loop false\n");
    }
    ~EffectSpawnerTest() override {
        AssetLoader::isMemoryLow = EffectSpawner::disableEffect = false;
        // Ending effects lowers the counter, so it is set to zero afterwards; a test may also have
        // left a made-up number in it.
        spawner.destroyAll(Stop::Immeidiate);
        EffectCounter::curEffectCount = 0;
    }

    int32_t play(const std::vector<std::string>& fields) {
        // A new number for each call keeps the data of one test apart, so an earlier effect does
        // not change when a later one is added.
        const EffectData& data = effects.add("_etc", "tested" + std::to_string(++count_) + "#0", fields);
        return spawner.Play(totem, nullptr, 7, &data);
    }
    void wait(float seconds) {
        // Thirty frames make a second. The small subtraction keeps float rounding from adding a
        // frame: 0.1 seconds must be three frames, not four.
        for (int i = 0; i < seconds * 30 - 0.01f; ++i) {
            client.frames(1);
            spawner.update();
        }
    }
    // The effects that are to be seen, wherever they hang.
    static std::vector<SceneObject*> shown() {
        std::vector<SceneObject*> all;
        for (const auto* each : Scenes::all<BattleResource>()) all.push_back(each->object());
        return all;
    }

    // Members are destroyed in reverse order, so the spawner goes first and the client, which the
    // others need, goes last.
    TestClient client;
    TestEffects effects;
    Totem totem;
    EffectSpawner spawner{false, false};

private:
    int count_ = 0;
};

TEST_F(EffectSpawnerTest, PlacesAnEffectAsItsDataSay) {
    totem.body->setPosition({10, 0, 0});
    totem.body->setLocalScale({2, 2, 2});
    const int32_t id = play({"eff Effect/Loop", "attachto Top", "pos 1 0 0", "rot 0 90 0", "scale 3 1 1",
                             "scaleAppliedByChrSize true", "shouldBeDestroyed true"});
    const SceneObject* const first = spawner.getEffObj(id);
    ASSERT_TRUE(first) << "one without a delay is there at once";
    EXPECT_EQ(first->parent(), totem.body);
    // The holder's scale of 2 applies to both offsets: 10 + 2 * 1 gives x 12, and the 2 of "top"
    // gives y 4.
    EXPECT_LT(Vector3::Distance(first->position(), {12, 4, 0}), 0.001f);
    EXPECT_EQ(first->scale(), Vector3(3, 1, 1));
    EXPECT_LT(Vector3::Distance(first->forward(), Vector3(1, 0, 0)), 0.001f);
    // The template's speed of 2 times the data's scale of 3 times the holder's effect size of 3,
    // which makes 18.
    EXPECT_EQ(first->get<Particles>()->startSpeed, 2 * 3 * 3);

    StayOnGround::groundHeight = 1;
    // Left to the world, it keeps x 10 when the holder moves away, and the ground sets y to 1.
    // Here the holder's scale counts: 3 * 2 gives 6.
    const int32_t next = play({"eff Effect/Loop", "ground true", "scale 3 1 1", "scaleAppliedByParent true",
                               "leaveToWorld true", "shouldBeDestroyed true"});
    totem.body->setPosition({0, 5, 0});
    client.frames(1);
    EXPECT_EQ(spawner.getEffObj(next)->position(), Vector3(10, 1, 0));
    EXPECT_EQ(spawner.getEffObj(next)->scale(), Vector3(6, 2, 2));
    StayOnGround::groundHeight = 0;
    // An unknown place still yields an id, but no object: the count stays at the two from before.
    EXPECT_GE(play({"eff Effect/Loop", "attachto nowhere"}), 0);
    EXPECT_EQ(shown().size(), 2u);
}

TEST_F(EffectSpawnerTest, ComesAsOftenAsItIsTo) {
    // At double rate the delay of 1 passes in 0.5 seconds and the interval does too, so the three
    // appear at about 0.5, 1.0 and 1.5. The checks fall in between, at 0.4, 0.6, 1.1 and 1.6.
    totem.timeRate = 2;
    const int32_t id =
        play({"eff Effect/Loop", "delay 1", "count 3", "interval 1", "lifetime 9", "rendererEffect glow"});
    wait(0.4f);
    EXPECT_TRUE(shown().empty());
    wait(0.2f);
    EXPECT_EQ(shown().size(), 1u);
    EXPECT_EQ(totem.looks, std::vector<std::string>{"glow"});
    wait(0.5f);
    EXPECT_EQ(shown().size(), 2u);
    // The id stands for the first object; those still to come are not called off, so the third one
    // appears later.
    spawner.destroy(id, Stop::Immeidiate);
    EXPECT_EQ(shown().size(), 1u) << "only the first one";
    wait(0.5f);
    EXPECT_EQ(shown().size(), 2u);
    EXPECT_EQ(EffectCounter::curEffectCount, 2);
    spawner.destroyAll(Stop::Immeidiate);
    EXPECT_EQ(EffectCounter::curEffectCount, 0);
}

// Until when an effect is seen that ends by itself, or is stopped after half a second.
TEST_F(EffectSpawnerTest, EndsInItsOwnWay) {
    // The end is counted in seconds from the start, also for those that are stopped at 0.5.
    struct Case {
        std::vector<std::string> fields;
        bool stopped;
        float end;
        bool stays = false; // with its holder
    };
    // Stopping a plain loop leaves it 3 more seconds with its holder, hence 3.5. A postDestroyTime
    // of 2 gives 2.5 and takes it off the holder, and shouldBeDestroyed ends it at the stop
    // itself.
    const Case cases[] = {
        {{"eff Effect/Loop", "lifetime 1"}, false, 1},
        {{"eff Effect/Once"}, false, 0.5f},
        {{"eff Effect/Loop", "shouldBeDestroyed true"}, true, 0.5f},
        {{"eff Effect/Loop"}, true, 3.5f, true},
        {{"eff Effect/Loop", "postDestroyTime 2"}, true, 2.5f},
    };
    for (const auto& [fields, stopped, end, stays] : cases) {
        const int32_t id = play(fields);
        wait(0.4f);
        EXPECT_EQ(shown().size(), 1u) << fields.back();
        wait(0.1f);
        if (stopped) spawner.destroy(id, Stop::Stop);
        if (end > 0.5f) {
            wait(0.1f);
            // A stopped effect no longer counts, although its particles can still be seen.
            EXPECT_EQ(EffectCounter::curEffectCount, stopped ? 0 : 1) << fields.back();
            // 0.6 seconds have passed, so this leads to 0.1 before the end, and the wait after it
            // to 0.1 past it. With an end of 3.5 the checks are at 3.4 and 3.6.
            wait(end - 0.7f);
            ASSERT_EQ(shown().size(), 1u) << fields.back();
            EXPECT_EQ(shown()[0]->parent() == totem.body, stays || !stopped) << fields.back();
        }
        wait(0.2f);
        EXPECT_TRUE(shown().empty()) << fields.back();
    }
}

// When an effect ends after its delay, its object may already serve another one.
TEST_F(EffectSpawnerTest, NeverEndsAnotherOne) {
    const int32_t old = play({"eff Effect/Loop", "postDestroyTime 0.5"});
    wait(0.1f);
    spawner.destroy(old, Stop::Stop);
    // The first call leaves the object half a second more; the second, for the same id, cuts that
    // short and frees the object for the next effect.
    spawner.destroy(old, Stop::Immeidiate);
    EXPECT_TRUE(shown().empty());
    play({"eff Effect/Loop"});
    // Well past the half second of the old effect, whose pending end must not reach the new one.
    wait(2);
    EXPECT_EQ(shown().size(), 1u);
}

// One whose particles stay for a while leaves its look to its holder.
TEST_F(EffectSpawnerTest, TakesItsLookAlongWhenItGoesAtOnce) {
    // With shouldBeDestroyed even a plain Stop takes effect at once, so the look goes just as it
    // does with an immediate one.
    spawner.destroy(play({"eff Effect/Loop", "rendererEffect glow", "shouldBeDestroyed true"}), Stop::Stop);
    spawner.destroy(play({"eff Effect/Loop", "rendererEffect heat"}), Stop::Immeidiate);
    EXPECT_TRUE(totem.looks.empty());
    spawner.destroy(play({"eff Effect/Loop", "rendererEffect glow"}), Stop::Stop);
    EXPECT_EQ(totem.looks.size(), 1u);
}

// Another one shows in the same object from the frame on in which this one has ended.
TEST_F(EffectSpawnerTest, TakesItsLookAlongWhenItsObjectIsNeededAtOnce) {
    play({"eff Effect/Once", "rendererEffect glow"});
    // A second spawner takes over the object while the first has not yet noticed that its effect
    // is over.
    EffectSpawner others{false, false};
    const EffectData& next = effects.add("_etc", "next#0", {"eff Effect/Once"});
    while (!shown().empty()) client.frames(1);
    // Only frames have run since the first effect began, without spawner.update. The update after
    // this call must still take the old look off, yet leave the object to its new user.
    others.Play(totem, nullptr, 7, &next);
    spawner.update();
    EXPECT_TRUE(totem.looks.empty());
    EXPECT_EQ(shown().size(), 1u);
}

// The first part of this effect is only seen with better graphics.
TEST_F(EffectSpawnerTest, LastsAsLongAsThePartsThatAreSeen) {
    Templates::addFile("Effect/Rich", "Rich:\n  #3Glow: Particles\n  Sparks: Particles\n");
    play({"eff Effect/Rich"});
    // The hidden part plays nothing, which must not be taken for the end of the whole effect while
    // the sparks go on.
    wait(1);
    EXPECT_EQ(shown().size(), 1u);
    spawner.SetEffectLOD(); // the player has chosen other graphics
    wait(6);
    EXPECT_EQ(shown().size(), 1u);
}

TEST_F(EffectSpawnerTest, IsThereAgainWithItsHolder) {
    const int32_t id = play({"eff Effect/Loop", "ground true", "shouldBeDestroyed true"});
    play({"eff Effect/Once"});
    // The single one would last about 0.5 seconds, so it is over within this second, while the
    // loop has to come back with the holder.
    totem.body->setActive(false);
    wait(1);
    totem.body->setActive(true);
    EXPECT_EQ(shown().size(), 1u) << "what is over stays away";
    totem.body->setPosition({0, 5, 0});
    client.frames(1);
    // The holder now stands at 5, so a y of 0 shows that the effect is tied to the ground again
    // after its return.
    EXPECT_EQ(spawner.getEffObj(id)->position().y, 0) << "still on the ground";
    EXPECT_EQ(EffectCounter::curEffectCount, 1);
}

TEST_F(EffectSpawnerTest, OneThatSwitchesItselfOffIsOver) {
    // The particles loop, so it is the sprite animation, which runs once and shows no last frame,
    // that ends this effect.
    Templates::addFile("Effect/Page",
                       "Page: EffectCtrl, Particles\n"
                       "  UseSpriteAnimation true\n"
                       "  uvsprite_FrameSpeed 10\n"
                       "  uvsprite_Loop false\n"
                       "  uvsprite_LastFrameView false\n");
    // The pool holds one object after either round, so the second round reuses the first one's.
    // Without a reset the animation would already be at its end.
    for (int i = 0; i < 2; ++i) {
        play({"eff Effect/Page"});
        wait(0.3f);
        EXPECT_EQ(shown().size(), 1u) << "each time from the first picture on";
        wait(0.3f);
        EXPECT_TRUE(shown().empty());
        EXPECT_EQ(BattleResourcePool::GetPooledCount().totalObj, 1);
    }
}

// The same object, which went back and came in one frame.
TEST_F(EffectSpawnerTest, IsNotHeldWhereAnotherOneWas) {
    totem.body->setPosition({0, 5, 0});
    // Ended at once, it hands its object to the next effect within the same frame. If the ground
    // still held that object, y would be 0 instead of the holder's 5.
    spawner.destroy(play({"eff Effect/Loop", "ground true"}), Stop::Immeidiate);
    const int32_t high = play({"eff Effect/Loop", "shouldBeDestroyed true"});
    client.frames(1);
    EXPECT_EQ(spawner.getEffObj(high)->position().y, 5);
}

// --- Who sees which ---

TEST_F(EffectSpawnerTest, KeepsWhatMattersMostWhenThereAreMany) {
    const EffectData usual;
    EffectData always, least;
    always.ignoreEffectCounter = true;
    least.lowPriority = true;
    struct Case {
        int32_t count;
        const EffectData* effect;
        bool mine, others;
    };
    // The limits lie at 20 for low priority and at 50 for the rest. At 50 one's own still pass,
    // and ignoreEffectCounter lets others' pass too.
    const Case cases[] = {{19, &least, true, true},  {20, &least, false, false}, {49, &usual, true, true},
                          {50, &usual, true, false}, {50, nullptr, true, false}, {50, &always, true, true}};
    for (const auto& [count, effect, mine, others] : cases) {
        EffectCounter::curEffectCount = count;
        EXPECT_EQ(EffectCounter::IsAvailable(true, effect), mine) << count;
        EXPECT_EQ(EffectCounter::IsAvailable(false, effect), others) << count;
    }
}

TEST_F(EffectSpawnerTest, ShowsWhatThePlayerWantsToSee) {
    SystemOption& whose = OptionManager::options.myEffectOnly;
    constexpr uint64_t me = 5, friendly = 6, stranger = 7, nobody = IEffectStarter::nobody;
    // Team and party are what tell the starters apart: 5 is the player, 6 a party member, and 7
    // belongs to neither.
    Session::getTeamInfo()->team.Id = me;
    const auto member = std::make_shared<NetMsg::PartyMember>();
    member->teamId = friendly;
    member->state = std::make_shared<NetMsg::PartyMemberState>();
    PartyManager::instance().SetMembers(1, NetMsg::PartyType::Field, {member});
    const auto skips = [](uint64_t starter, bool mine = false) {
        return EffectSpawner::effectSkip(starter, mine, nullptr);
    };
    EXPECT_FALSE(skips(stranger));
    // At 0 even party members are hidden. What is flagged as the player's own passes whoever
    // started it, and so does what nobody started.
    whose.set(0);
    EXPECT_TRUE(skips(stranger));
    EXPECT_TRUE(skips(friendly));
    EXPECT_FALSE(skips(stranger, true) || skips(me) || skips(nobody));
    // At 1 the party is let in as well, while strangers stay hidden.
    whose.set(1);
    EXPECT_TRUE(skips(stranger));
    EXPECT_FALSE(skips(friendly) || skips(me));
    PartyManager::instance().ClearFieldPartyMember();
    whose.set(2);
    // Low memory hides even what nobody started, which passed before; only the player's own is
    // still shown.
    AssetLoader::isMemoryLow = true;
    EXPECT_TRUE(skips(nobody));
    EXPECT_FALSE(skips(nobody, true));
}

TEST_F(EffectSpawnerTest, PlaysNothingForNobody) {
    // The two targets differ only in the last flag, which alone makes Play refuse with -1.
    EffectTargetPos open({}, false, 7, false), hidden({}, false, 7, true);
    EXPECT_GE(spawner.Play(totem, std::make_shared<EffectTargetPos>(open), 7, EtcEffId::levelup), 0);
    EXPECT_EQ(spawner.Play(totem, std::make_shared<EffectTargetPos>(hidden), 7, EtcEffId::levelup), -1);
    // Played by its id, an effect needs a target, and an empty id is refused even with one.
    // PlayAll below does accept a null target.
    EXPECT_EQ(spawner.Play(totem, nullptr, 7, EtcEffId::levelup), -1);
    EXPECT_EQ(spawner.Play(totem, std::make_shared<EffectTargetPos>(open), 7, EffectId()), -1);
    effects.add("_etc", "levelup#1", {"eff Effect/Loop"});
    // All numbered entries under the path are played, #0 and the #1 just added. Upper and lower
    // case matter, so "LevelUp" finds none.
    EXPECT_EQ(spawner.PlayAll(totem, nullptr, 7, EffectPath::createEtc(Text("levelup"))).size(), 2u);
    EXPECT_TRUE(spawner.PlayAll(totem, nullptr, 7, EffectPath::createEtc(Text("LevelUp"))).empty());
    EffectSpawner::disableEffect = true;
    EXPECT_EQ(EffectMgr::SpawnEffect(EtcEffId::levelup, Vector3(), nullptr, 7, true), -1);
}

// --- At a place ---

TEST_F(EffectSpawnerTest, EffectsAtAPlaceStayThere) {
    const EffectId id(EffectPath::createEtc(Text("place")), Text("0"));
    effects.add("_etc", "place#0", {"eff Effect/Loop", "attachto _top", "shouldBeDestroyed true"});
    const int32_t still = EffectMgr::SpawnEffect(id, Vector3(3, 0, 4), nullptr, 7, true);
    // Given an object instead of a point, the effect moves with it to x 8. Both are raised by the
    // 2 of "_top".
    const int32_t follows = EffectMgr::SpawnEffect(id, totem.body, nullptr, 7, true);
    totem.body->setPosition({8, 0, 0});
    client.frames(1);
    EXPECT_EQ(EffectMgr::getEffObj(still)->position(), Vector3(3, 2, 4));
    EXPECT_EQ(EffectMgr::getEffObj(follows)->position(), Vector3(8, 2, 0));
    OptionManager::options.myEffectOnly.set(0);
    // Starter 7 is neither the player nor flagged as the player's own, so the option refuses it
    // before anything is shown.
    EXPECT_EQ(EffectMgr::SpawnEffect(id, Vector3(), nullptr, 7, false), -1);
    // These were played through EffectMgr and not the fixture's spawner, so they are ended there
    // too.
    EffectMgr::DestroyAllEffects();
    EXPECT_TRUE(shown().empty());
}

} // namespace
} // namespace game
