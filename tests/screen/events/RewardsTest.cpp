/*
 * Shows the windows that tell a player what was won, met or summoned, and looks at each in turn.
 * RewardScreens fills them straight from records made in the test, on a client without a played
 * field, while the summoning runs in a played one because it takes time to unfold. Widgets made by
 * hand from templates hang below the root of the WindowManager, and what is open is closed before
 * the next one is shown.
 */
#include "client/hud/targets/MonsterToolTip.h"
#include "client/inventory/rewards/OpenAllItemBox.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/inventory/rewards/SimpleRewardWindow.h"
#include "client/inventory/rewards/SummonWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/monsters/MonsterDescWindow.h"
#include "client/widgets/skills/SkillDescWindow.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/skills/SkillTable.h"
#include "records/team/pets/PetSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// The order of the members matters: the window is built from the client, so the client has to be
// declared before it.
class RewardScreens : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    TestWindow window{client};

    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        mine().team.raceType = "Crusader";
    }
    // Two frames pass first, so that changes made just before the call are drawn.
    void look(const char* name) {
        client.frames(2);
        window.look(name);
    }
    // Each call builds a new reward, so a window that alters its own cannot spoil the next one. It
    // has one or more entries of every kind used here, and two belts of the same name to show how
    // equal items are laid out.
    static std::shared_ptr<RewardInfo> reward() {
        const auto made = std::make_shared<RewardInfo>();
        made->points.edit().vals.edit() = {{RewardType::Gold, 45'000}, {RewardType::Topaz, 5}};
        made->items.edit() = {makeItem("HuntersBelt"), makeItem("HuntersBelt"), makeItem("FineSword_A")};
        made->materials.edit() = {std::make_shared<MaterialSchema>(0, itemNumber("WolfPelt"), 6)};
        made->pets.edit() = {std::make_shared<PetSchema>(1, 1, "Fox")};
        return made;
    }
};

TEST_F(RewardScreens, Boxes) {
    // The boxes must be in the inventory before the panel is asked to add them by number.
    addMaterial("StarterBox", 240);
    addMaterial("HuntersBox", 3);
    auto* const panel = Templates::make<OpenAllItemBox>("Ui/Widgets/OpenAllItemBox",
                                                        WindowManager::instance()->root->object());
    panel->Show();
    look("boxes-none");
    panel->Add(itemNumber("StarterBox"));
    panel->Add(itemNumber("HuntersBox"));
    look("boxes-chosen");
    auto* const result = WindowManager::open<OpenBoxResultWindow>(false, reward());
    look("boxes-result");
    // The first look has the result without a box id. Setting one of which 240 were put in shows
    // the same window with its box known.
    result->SetBoxId(itemNumber("StarterBox"));
    look("boxes-more");
    result->Close();
    // This panel was made from a template and not opened through the WindowManager, so it is
    // destroyed by hand.
    panel->object()->destroy();
    WindowManager::get<SimpleRewardWindow>(true)->Show(reward(), "windownames", "OpenBoxResultWindow", {},
                                                       true);
    look("reward-simple");
}

TEST_F(RewardScreens, MonstersAndSkills) {
    SceneObject* const windows = WindowManager::instance()->root->object();
    auto* const tooltip = Templates::make<MonsterToolTip>("Ui/MonsterTooltip", windows);
    tooltip->Show(RaceType("Ogre"), windows);
    look("monster-tooltip");
    tooltip->OnShowAttribute();
    look("monster-attributes");
    // The tooltip and its attributes are cleared away, or they might cover the next window.
    Modal::instance()->AllClose();
    const auto ogre = std::make_shared<MonsterInfo>();
    ogre->raceType = RaceType("Ogre");
    ogre->level = 7;
    // The table must have an entry for this race, since the result of find() is used unchecked.
    ogre->spawnInfoId = Data::SpawnInfoTable()->find(ogre->raceType)->id;
    WidgetWindow* const known = leadTo({.window = "MonsterInfoWindow", .overlay = true}, ogre);
    look("monster-info");
    known->Close();
    MonsterDescWindow::Show()->Set(RaceType("Wolf"));
    look("monster-desc");
    MonsterDescWindow::Hide();
    const auto hero = std::make_shared<MonsterInfo>();
    hero->raceType = RaceType("Crusader");
    // The last skill of the race is taken, so its list must not be empty.
    SkillDescWindow::Show()->Set(hero, *Data::SkillTable()->GetSkills(hero->raceType).back());
    look("skill-desc");
}

TEST(SummonScreen, ShowsANewCreature) {
    PlayedField play("Village");
    const TestTexts texts;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    MonsterInfo fox;
    fox.raceType = RaceType("Fox");
    WindowManager::open<SummonWindow>()->Set(fox);
    // The two waits add up: the first look comes after 3, the second after 9 in all.
    play.client.wait(3);
    window.look("summon-begins");
    play.client.wait(6);
    window.look("summon-end");
}

} // namespace
} // namespace game
