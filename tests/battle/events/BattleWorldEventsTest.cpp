/*
 * Makes sure that callbacks of the world are called in the order of their registration, even while
 * the list grows during a call. Each listener writes its name and the arguments into one shared
 * string, so the string shows both the order and the content.
 */
#include "battle/events/BattleWorldEvents.h"

#include <gtest/gtest.h>

#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

TEST(BattleWorldEvents, CallbacksHearInTheirOrderAlsoThoseAddedMeanwhile) {
    struct Listener : IWorldEventCallback {
        Listener(char name, std::string& calls) : name(name), calls(calls) {}
        void onMonsterWarp(MonsterWarpType warpType, Monster&, const Vector3& targetPos, float height,
                           float duration, float speed) override {
            calls += format("{0}:{1} {2} {3} {4} {5};", name, warpType, targetPos, height, duration, speed);
            if (act) act();
        }
        const char name;
        std::string& calls;
        std::function<void()> act;
    };
    const TestRegistry registry;
    TestBattle battle;
    Monster& wolf = battle.add();
    BattleWorldEvents& events = battle.world.events;
    std::string calls;
    const auto first = std::make_shared<Listener>('a', calls);
    // The first call adds b in the middle of the event and clears act, or the second call of the
    // same listener would add another b.
    first->act = [&] {
        events.addEventCallback(std::make_shared<Listener>('b', calls));
        first->act = nullptr;
    };
    events.addEventCallback(first);
    // A listener added twice is kept twice and hears the event twice, which gives a, a, b.
    events.addEventCallback(first);
    events.onMonsterWarp(MonsterWarpType::Pull, wolf, {1, 2, 3}, 4, 5, 6);
    const std::string heard = ":Pull (1.0, 2.0, 3.0) 4 5 6;";
    EXPECT_EQ(calls, 'a' + heard + 'a' + heard + 'b' + heard);
}

} // namespace
} // namespace game
