/*
 * Checks the signs and buttons that stand over places, characters and gates, and when they can be
 * pressed. The button tests put simple places around the hero, each tied to a button that writes
 * its name into pressed, so the string tells which were pressed and in what order. The other tests
 * play real fields and look up huds in the UI tree, including inactive ones, since a hud may exist
 * long before it is seen.
 */
#include "client/battle/huds/EntityHuds.h"

#include <gtest/gtest.h>

#include "battle/entities/Chaos.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/news/HarvestManager.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// A place with a switch: usable is what isOperatable answers, so a test can open or close it
// between two frames.
struct Place : ClientProxy {
    bool usable = true;
    bool isOperatable() const override { return usable; }
    uint64_t getUid() const override { return 1; }
    Vector3 getPos() const override { return object()->position(); }
    std::string getName() const override { return ""; }
    void destroy() override {}
};

class OperateBtnTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    std::string pressed;

    void SetUp() override { play.keepPeace(); }
    std::pair<Place*, OperateBtn*> add(const char* name, const Vector3& fromHero, NpcType type,
                                       SceneObject* hud = nullptr) {
        auto* const place = SceneObject::create(name)->add<Place>();
        place->object()->setPosition(play.hero().getPos() + fromHero);
        OperateBtn* const button = OperateBtn::create(hud ? hud : play.ui().hudRoot());
        // The action keeps the name as a bare pointer, which is enough because the tests pass
        // string literals.
        button->Set(
            NpcHud::IconPath_Mining, [this, name] { pressed += name; }, *place, type);
        return {place, button};
    }
    // The first condition picks the type and the second asks the place itself, so resources are
    // passed over even when they are nearest.
    bool collect() {
        return OperateBtn::PerformOperations(
            &play.hero(), [](NpcType type) { return type == NpcType::FishingPoint; },
            [](const ClientProxy& place) { return place.isOperatable(); });
    }
};

TEST_F(OperateBtnTest, IsThereWhileTheHeroCanUseIt) {
    const auto [herb, herbButton] = add("herb", {}, NpcType::Resource);
    const auto [pond, pondButton] = add("pond", {}, NpcType::FishingPoint);
    pond->usable = false;
    const auto shows = [](const OperateBtn* button) { return button->operateBtn->object()->activeSelf(); };
    play.client.frames(1);
    EXPECT_TRUE(shows(herbButton));
    EXPECT_FALSE(shows(pondButton));
    herb->usable = false;
    pond->usable = true;
    play.client.frames(1);
    EXPECT_FALSE(shows(herbButton));
    EXPECT_TRUE(shows(pondButton));
    play.client.click(pondButton->operateBtn);
    EXPECT_EQ(pressed, "pond");
    pond->usable = false;
    // Having been shown and clicked, the pond's button no longer hides when the pond becomes
    // unusable, as the herb's did. It is dimmed to 0.7 instead, and the next click adds nothing to
    // pressed.
    play.client.frames(1);
    EXPECT_TRUE(shows(pondButton)) << "from now on it stays";
    EXPECT_FLOAT_EQ(pondButton->operateBtnImg->color.r, 0.7f);
    play.client.click(pondButton->operateBtn);
    EXPECT_EQ(pressed, "pond");
}

TEST_F(OperateBtnTest, TheNearestIsPressedByItself) {
    const auto far = add("far ", {3, 0, 0}, NpcType::FishingPoint);
    const auto near = add("near ", {0, 5, 2}, NpcType::FishingPoint); // height does not count
    // As far away as "near ", 2 on the ground; the one added first wins the tie. Counting the
    // height of 5, "near " would be about 5.4 away and lose even to "far ", which is 3 away.
    add("later ", {0, 0, -2}, NpcType::FishingPoint);
    add("herb ", {1, 0, 0}, NpcType::Resource);
    EXPECT_TRUE(collect());
    near.first->usable = false;
    EXPECT_TRUE(collect());
    // One candidate loses its button and the other its place. Either loss must take it out of the
    // choice, which leaves "later " for the third call.
    near.second->object()->destroyNow();
    far.first->object()->destroyNow();
    EXPECT_TRUE(collect());
    EXPECT_EQ(pressed, "near later later ");
    // Without a hero the answer is false, and neither of the empty conditions is needed.
    EXPECT_FALSE(OperateBtn::PerformOperations(nullptr, {}, {}));
}

// What stands over a thing is inactive until the thing has been on the screen.
TEST_F(OperateBtnTest, ThingsBesideTheScreenArePressedByThemselves) {
    SceneObject* const hud = SceneObject::create("hud", play.ui().hudRoot());
    hud->setActive(false);
    add("beside", {3, 0, 0}, NpcType::FishingPoint, hud);
    EXPECT_TRUE(collect());
    EXPECT_EQ(pressed, "beside");
    // The button goes with its parent while the place remains, so the second call must not reach
    // the old action.
    hud->destroyNow();
    collect();
    EXPECT_EQ(pressed, "beside") << "it is gone";
}

TEST(ChaosHuds, WaitForTheBattleToBegin) {
    PlayedField play("WolfMeadow");
    BattleSimulation& battle = play.world().simul();
    // Paused before the gate is added, so its hud is created but stays hidden until the battle
    // runs again.
    battle.pause(-1);
    const auto gate = std::make_shared<Chaos>(battle.world(), Text("gate"), 60.0f);
    gate->setPos(play.hero().getPos());
    battle.world().addEntity(gate);
    play.client.frames(2);
    const auto* const hud = play.ui().hudRoot()->getInTree<ChaosHud>(true);
    ASSERT_TRUE(hud);
    EXPECT_FALSE(hud->object()->active());
    battle.pauseUntil(0);
    play.client.frames(2);
    EXPECT_TRUE(hud->object()->active());
}

NpcHud* hudOf(const PlayedField& play, const char* name) {
    for (NpcHud* const hud : play.ui().hudRoot()->allInTree<NpcHud>(true)) {
        // A hud may have no proxy, so that is checked before its point is read. A name that is not
        // found gives null.
        if (hud->proxy() && hud->proxy()->npcPoint->id == name) return hud;
    }
    return nullptr;
}

TEST(NpcHuds, SayWhatTheyAreAndWhatCanBeDone) {
    PlayedField play("WolfMeadow");
    const TestTexts texts;
    play.keepPeace();
    play.client.frames(2);
    const NpcHud* const herbs = hudOf(play, "WolfMeadow.HealingHerbs");
    ASSERT_TRUE(herbs);
    EXPECT_EQ(herbs->object()->name, "[NpcHud][" + herbs->tmp_text->text + "]");
    EXPECT_TRUE(herbs->operateBtn);
    // Gates are found by the name of their object, which carries the displayed text in brackets.
    const auto gates = play.ui().hudRoot()->allInTree<NpcHud>(true);
    const auto village =
        std::ranges::find(gates, "[NpcHud][Village]", [](const NpcHud* hud) { return hud->object()->name; });
    ASSERT_NE(village, gates.end()) << "a gate has the name of what lies behind it";
    EXPECT_FALSE((*village)->operateBtn);
}

TEST(NpcHuds, APlaceForFishingShowsThatItRests) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    const LobbyNpc& shoal = *play.world().npcs().findNpc("WolfMeadow.Shoal");
    play.walkTo(shoal.getPos());
    NpcHud& hud = *hudOf(play, "WolfMeadow.Shoal");
    const Button& fish = *hud.operateBtn->operateBtn;
    EXPECT_TRUE(fish.object()->active());
    EXPECT_TRUE(fish.interactable);
    // The rest period is booked under the shoal's uid. The button then stays in sight but cannot
    // be pressed, so the player sees that the place is resting and not gone.
    HarvestManager::AddCooltime(shoal.getUid(), 60);
    play.client.wait(2);
    EXPECT_TRUE(fish.object()->active());
    EXPECT_FALSE(fish.interactable);
}

TEST(NpcHuds, AShopHasItsSignUntilQuestsChange) {
    PlayedField play("Village");
    play.client.frames(2);
    NpcHud& smith = *hudOf(play, "Village.Blacksmith");
    smith.proxy()->setting->shopIconImage = TexturePath("icons/shops/Blacksmith");
    // The icon was put into the settings after the hud had been built, so it has to be drawn
    // again.
    smith.Invalidate();
    const auto sign = [&] { return smith.shopIcon->object()->activeSelf(); };
    EXPECT_TRUE(sign());
    play.player.team->quest.setQuestList({});
    // The list was replaced directly, so the event is fired by hand. With no quests left, neither
    // the quest mark nor the shop's sign is on.
    QuestManager::instance().fireQuestChanged();
    EXPECT_FALSE(smith.questTarget->object()->activeSelf());
    EXPECT_FALSE(sign());
}

} // namespace
} // namespace game
