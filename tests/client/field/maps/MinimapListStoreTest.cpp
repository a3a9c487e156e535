/*
 * Follows the list behind the minimap and the event it fires. A listener notes the size of the
 * list on each event, so the notes show both how often it was told and that the list had already
 * changed by then. The hero is taken out and put back by hand, then a unit leaves the world and
 * the party changes.
 */
#include "client/field/maps/MinimapListStore.h"

#include <gmock/gmock.h>

#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/net/stores/PartyManager.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// Whoever shows a minimap hears who is there, and who comes and goes.
TEST(MinimapListStore, TellsWhenSomebodyComesOrGoes) {
    std::vector<std::size_t> heard;
    PlayedField play("WolfMeadow");
    MinimapListStore& store = BattleScene::instance()->minimapStore_Entity;
    const std::size_t all = store.list().size();
    EXPECT_THAT(store.list(), testing::Contains(&play.hero()));
    play.ui().listen(MinimapListStore::changed, [&] { heard.push_back(store.list().size()); });

    Entity& hero = play.hero();
    const auto isHero = [&](const Entity& each) { return &each == &hero; };
    store.Add(nullptr, true);
    EXPECT_FALSE(store.Remove([](const Entity&) { return false; }, true));
    EXPECT_TRUE(heard.empty());
    EXPECT_TRUE(store.Remove(isHero, true));
    EXPECT_FALSE(store.Remove(&hero, true));
    EXPECT_FALSE(store.Apply(
        isHero, [](Entity&) { FAIL(); }, true));
    store.Add(&hero, false);
    EXPECT_TRUE(store.Apply(
        isHero, [&](Entity& each) { EXPECT_EQ(&each, &hero); }, true));
    // Two events came while the hero was out of the list. Putting him back with false and the
    // Apply after it made just one together.
    EXPECT_THAT(heard, testing::ElementsAre(all - 1, all - 1, all));

    play.world().world().removeEntity(play.nearest("Wolf")->getUid());
    EXPECT_EQ(heard.back(), all - 1);
    PartyManager::instance().SetMembers(0, NetMsg::PartyType::Field, {}); // friends are marked
    EXPECT_EQ(heard.size(), 5u);
}

} // namespace
} // namespace game
