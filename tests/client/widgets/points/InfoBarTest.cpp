/*
 * Drives the bar of points at the top level through its static calls, Set, Refresh and SetActive,
 * through windows with an OpenInfoBar, and by clicking. The numbers come from the team of the
 * session, which the tests change through mine; the bar shows them after a Refresh() and a frame,
 * or as soon as it is switched on again. The tests also cover the tap on an item, which goes to a
 * store or opens a description, and the panel that lists the points.
 */
#include "client/widgets/points/InfoBar.h"

#include <gtest/gtest.h>

#include "client/net/stores/IStore.h"
#include "client/ui/motion/ScaleTween.h"
#include "client/ui/toasts/Toast.h"
#include "client/widgets/points/OpenInfoBar.h"
#include "client/widgets/points/PointInfoItem.h"
#include "data/locks/ContentLockType.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using ValueType = InfoBarItem::ValueType;

class InfoBarTest : public testing::Test {
protected:
    // The order counts: bar is built under the canvas of client, which therefore has to exist
    // first.
    const SampleData data;
    TestClient client;
    InfoBar& bar = *Templates::make<InfoBar>("Ui/Hud/InfoBar", client.canvas());
    TeamInfo& mine = *Session::getTeamInfo();

    InfoBarItem& item(ValueType type) {
        // The result is used without a check for the end, so ask only for types that have an item
        // in the bar.
        return **std::ranges::find_if(bar.items, [=](const auto& each) { return each->valueType == type; });
    }
    std::string shown() {
        std::string all;
        for (const auto& each : bar.items) {
            if (each->object()->active()) all += toText(each->valueType) + " ";
        }
        return all;
    }
};

// A window over another one wants other points.
TEST_F(InfoBarTest, ShowsWhatTheLastWindowWants) {
    const auto makeWindow = [&](bool coin, bool cash, bool topaz) {
        // Made inactive, so that its wishes are set before it opens and the bar reads them.
        auto* const window = new SceneObject("window", client.canvas(), false);
        auto* const wants = window->add<OpenInfoBar>();
        wants->coin = coin;
        wants->cash = cash;
        wants->topaz = topaz;
        return window;
    };
    SceneObject* const first = makeWindow(true, true, false);
    SceneObject* const second = makeWindow(false, false, true);
    SceneObject* const third = makeWindow(false, false, false);
    // Three windows open and close like a stack. The third wants no points and empties the bar;
    // closing it brings back what the second wanted, and closing that one what the first did.
    const std::tuple<SceneObject*, bool, const char*> steps[] = {
        {first, true, "Gold Crystal "}, {second, true, "Topaz "},         {third, true, ""},
        {third, false, "Topaz "},       {second, false, "Gold Crystal "}, {first, false, ""}};
    for (const auto& [window, active, expected] : steps) {
        window->setActive(active);
        EXPECT_EQ(shown(), expected);
    }
    // With the last window gone the bar itself is off, not just its items.
    EXPECT_FALSE(bar.object()->activeSelf());
}

TEST_F(InfoBarTest, ANewNumberPulses) {
    InfoBar::Set({ValueType::Gold});
    const Label& label = *item(ValueType::Gold).tmp_label;
    // The pulse is seen by its scale, which is above 1 while it runs.
    const auto pulses = [&] { return label.object()->localScale().x > 1; };
    client.frames(1);
    EXPECT_EQ(label.text, "0");
    EXPECT_FALSE(pulses()) << "the first one only stands there";
    mine.team.gold = 1501;
    InfoBar::Refresh();
    client.frames(1);
    EXPECT_EQ(label.text, "1,501");
    EXPECT_TRUE(pulses());
    EXPECT_TRUE(client.until([&] { return !pulses(); }, 1));

    InfoBar::SetActive(false);
    mine.team.gold = 7;
    // A hidden bar leaves its text alone on Refresh(). Switching it on has to read the number at
    // once, since no frame runs before the last check.
    InfoBar::Refresh();
    EXPECT_EQ(label.text, "1,501") << "nobody sees it";
    InfoBar::SetActive(true);
    EXPECT_EQ(label.text, "7");
}

struct Store : IStore {
    std::string opened;
    bool open(StoreMenuCategory menu, const StoreData*) override {
        // Returning true tells the bar that the store took the tap, so no description is opened.
        opened += toText(menu) + " ";
        return true;
    }
};

TEST_F(InfoBarTest, ATapLeadsToTheStoreOrExplains) {
    // A store that overrides nothing and so sells nothing. Neither this nor the Store below is
    // handed to the bar: creating one is enough for it to be asked.
    const struct : IStore {
    } nobodySells;
    InfoBar::Set({ValueType::Gold, ValueType::Topaz});
    client.frames(1);
    client.click(&item(ValueType::Gold));
    EXPECT_TRUE(bar.desc->activeSelf()) << "nothing is for sale";
    Store store;
    // Long enough for the description to run out; the 10 frames further down are not.
    client.frames(200);
    EXPECT_FALSE(bar.desc->activeSelf()) << "it goes by itself";
    client.click(&item(ValueType::Topaz));
    EXPECT_TRUE(bar.tmp_desc->text.starts_with("Pays for ")) << bar.tmp_desc->text;
    client.frames(10);
    EXPECT_TRUE(bar.desc->activeSelf());
    InfoBar::SetActive(false);
    InfoBar::SetActive(true);
    EXPECT_FALSE(bar.desc->activeSelf()) << "the next window has nothing to do with it";
    client.click(&item(ValueType::Topaz));
    client.click(&item(ValueType::Gold));
    pressKey(Key::pointer);
    EXPECT_FALSE(bar.desc->activeSelf()) << "or with the next press";
    // Gold was tapped twice, but the first time before this store existed. The taps on Topaz never
    // ask the store and always explain.
    EXPECT_EQ(store.opened, "Gold ");
}

TEST_F(InfoBarTest, ListsAllPoints) {
    mine.team.level = 12;
    mine.team.topaz = 4;
    mine.team.characterCrystal = 9;
    InfoBar::Set({ValueType::Gold});
    client.frames(1);
    client.click(bar.btn_showAll);
    client.frames(1);
    ASSERT_TRUE(bar.pointPanel->activeSelf() && bar.pointPanelActiveEff->activeSelf());
    std::string topazes;
    for (const PointInfoItem* const each : bar.pointPanel->allInTree<PointInfoItem>()) {
        // Gathers name and number of every Topaz entry in the tree, so a second one would spoil
        // the comparison.
        if (each->valueType == ValueType::Topaz) topazes = each->tmp_name->text + " " + each->amount->text;
    }
    EXPECT_EQ(topazes, "Topazes 4");
    const Rect& content = Rect::of(*bar.pointPanel->children().front());
    // The content has to end at least 14 before the right edge of the panel.
    EXPECT_LE(content.max().x, Rect::of(*bar.pointPanel).max().x - 14);
    InfoBar::SetActive(false);
    EXPECT_FALSE(bar.pointPanel->activeSelf() || bar.pointPanelActiveEff->activeSelf());

    // Level 12 gives 12 skill points, 2 mastery points and no job points, in the bar as in the
    // list. The crystals differ: the bar has no value for them and says 0, the list reads the 9
    // from the team.
    const std::tuple<ValueType, int64_t, int64_t> values[] = {{ValueType::SkillPoint, 12, 12},
                                                              {ValueType::MasteryPoint, 2, 2},
                                                              {ValueType::JobPoint, 0, 0},
                                                              {ValueType::CharacterCrystal, 0, 9}};
    for (const auto& [type, inBar, inList] : values) {
        EXPECT_EQ(InfoBarItem::getValue(type), inBar) << toText(type);
        EXPECT_EQ(PointInfoItem::getValue(type), inList) << toText(type);
    }
}

} // namespace
} // namespace game
