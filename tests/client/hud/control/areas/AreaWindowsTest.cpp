/*
 * Drives the windows for choosing areas to fight or gather in through clicks, over a field whose
 * NPC points each test writes itself. The fixture swaps the points of one shared field for its
 * own, opens a window with a callback and lets two frames pass before anything is checked. Ticked
 * rows are read back as a string such as "x-x", and what a confirm hands over lands in the
 * fixture's members.
 */
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/hud/control/areas/AutoCollectWindow.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using Points = AreaWindow::Points;

class AreaWindowsTest : public testing::Test {
protected:
    TestClient client;
    const SampleData data;
    // The table's data outlives the test, so the constructor empties this list and the destructor
    // puts back what before holds. That copy must be declared after meadow and is taken before the
    // constructor's body clears the points.
    FieldData& meadow = changeable(*Data::FieldTable()->Get("WolfMeadow"));
    const Points before = meadow.npcs;
    std::vector<std::string> chosen;
    bool near = false;
    int confirmed = 0;

    AreaWindowsTest() { meadow.npcs.edit().clear(); }
    ~AreaWindowsTest() override { meadow.npcs = before; }

    void add(const char* id, NpcType type, const Vector3& pos, uint64_t uid = 0) {
        const auto point = std::make_shared<NpcPointData>();
        point->id = id;
        point->npcType = type;
        point->pos = pos;
        point->race = RaceType("Wolf");
        point->resourceId = "HealingHerbs";
        point->setUid(uid);
        meadow.npcs.edit().push_back(point);
    }
    // The ids are replaced and not added to, so chosen is that of the last confirm, while
    // confirmed counts through the whole test.
    void keep(const Points& points) {
        chosen.clear();
        for (const auto& each : points) chosen.push_back(each->id);
        ++confirmed;
    }
    AutoBattleWindow& askBattle(const char* field = "WolfMeadow") {
        auto& window = *WindowManager::open<AutoBattleWindow>();
        window.Set(
            field, Vector3(),
            [this](const Points& points, const AutoFeedSetting&, bool stays) {
                keep(points);
                near = stays;
            },
            true);
        client.frames(2);
        return window;
    }
    AutoCollectWindow& askCollect() {
        auto& window = *WindowManager::open<AutoCollectWindow>();
        window.Set(
            "WolfMeadow", [this](const Points& points) { keep(points); }, true);
        client.frames(2);
        return window;
    }
    // Which rows are ticked, as the player sees them.
    static std::string ticks(const AreaWindow& window) {
        // Inactive rows are left out, so the length of the text is the number of rows in view.
        std::string text;
        for (SceneObject* const each : window.m_grid->Objs()) {
            if (!each->active()) continue;
            text += each->get<AreaItem>()->m_selected->activeSelf() ? 'x' : '-';
        }
        return text;
    }
    // The index runs over the grid's objects, inactive ones too, so it matches a place in ticks()
    // as long as no inactive row stands before it.
    void clickRow(const AreaWindow& window, std::size_t row) { client.click(window.m_grid->Objs()[row]); }
};

TEST_F(AreaWindowsTest, AutoBattleGoesWhereThePlayerWants) {
    add("a", NpcType::MonsterSpawnArea, {9, 0, 0}, 1);
    add("b", NpcType::MonsterSpawnArea, {5, 0, 0}, 2);
    add("b2", NpcType::MonsterSpawnArea, {6, 0, 0}, 2); // of one row with the last
    add("c", NpcType::MonsterSpawnArea, {0, 80, -5}, 3);
    // Five points make three rows: b and b2 share uid 2, and a resource area is nothing to fight.
    add("herbs", NpcType::ResourceSpawnArea, {});
    AutoBattleWindow& window = askBattle();
    EXPECT_EQ(ticks(window), "xxx");
    clickRow(window, 0);
    EXPECT_EQ(ticks(window), "-xx");
    client.click(window.m_btnNear);
    client.click(window.m_btnConfirm);
    EXPECT_FALSE(window.isActive());
    EXPECT_EQ(chosen, (std::vector<std::string>{"b", "b2", "c"}));
    EXPECT_TRUE(near);

    // The window from the first call is used on, so opening it again must give the same object.
    askBattle();
    EXPECT_EQ(ticks(window), "-xx") << "the choice stays";
    client.click(window.m_btnSelectedNone);
    EXPECT_FALSE(window.m_btnConfirm->object()->active());
    client.click(window.m_btnSelectedAll);
    EXPECT_EQ(ticks(window), "xxx");
    client.click(window.m_btnClose);
    EXPECT_EQ(confirmed, 1);

    // Without the reset the choice made before would be kept, as it was above.
    window.shouldBeReset = true;
    window.m_selectAll = false;
    askBattle();
    // From the origin, a is 9 away and b is 5. So is c, once its height of 80 is left out, and the
    // earlier row wins the tie.
    EXPECT_EQ(ticks(window), "-x-") << "the nearest on the ground, the first of two";
}

TEST_F(AreaWindowsTest, SaysWhenThereIsNobodyToFight) {
    for (const char* const field : {"WolfMeadow", "Nowhere"}) {
        AutoBattleWindow& window = askBattle(field);
        EXPECT_EQ(ticks(window), "");
        EXPECT_FALSE(window.m_btnConfirm->object()->active());
        ASSERT_TRUE(window.m_grid->nothing->active());
        EXPECT_EQ(window.m_grid->nothing->get<Label>()->text, "No monsters live here.");
        window.shouldBeReset = true;
    }
}

TEST_F(AreaWindowsTest, AutoCollectGathersOrFishes) {
    add("shoal", NpcType::FishingSpawnArea, {}, 1);
    add("herbs", NpcType::ResourceSpawnArea, {}, 2);
    add("ore", NpcType::ResourceSpawnArea, {}, 3);
    AutoCollectWindow& window = askCollect();
    EXPECT_EQ(ticks(window), "xx-") << "what grows comes first";
    // Gathering and fishing exclude each other: ticking the shoal in the last row clears herbs and
    // ore, and ticking ore clears the shoal.
    clickRow(window, 2);
    EXPECT_EQ(ticks(window), "--x");
    clickRow(window, 1);
    EXPECT_EQ(ticks(window), "-x-");
    client.click(window.m_btnSelectedAll);
    EXPECT_EQ(ticks(window), "xx-");
    client.click(window.m_btnConfirm);
    EXPECT_EQ(chosen, (std::vector<std::string>{"herbs", "ore"}));
}

} // namespace
} // namespace game
