/*
 * Checks a table that ties the states of an enum to the objects shown in them. Entering a state
 * shows its objects and hides those of the state before, whereas tabs stay visible and are told
 * whether they are selected. The tests fill the table by code or from a template and compare the
 * names of the visible children of root. A window among the objects leads back to the state before
 * when it is closed.
 */
#include "client/ui/states/EnumTable.h"

#include <gtest/gtest.h>

#include "client/ui/windows/WidgetWindow.h"
#include "core/generic/Enum.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

GAME_ENUM(Look, Open, Locked, Sold)

class SlotTab : public UI::IStateTab {
public:
    UI::EnumTable* enumTable = nullptr;
    int32_t key = -1;
    bool selected = false;

    void init(UI::EnumTable* enumTable, int32_t key) override {
        this->enumTable = enumTable;
        this->key = key;
    }
    void setSelected(bool selected) override { this->selected = selected; }
    COMPONENT
};
AUTHORED(SlotTab, UI::IStateTab)

class Slot : public Component {
public:
    UI::EnumTable look{EnumUtil<Look>::table()};
    COMPONENT
};
AUTHORED(Slot, Component, look)

class EnumTableTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* root = SceneObject::create("slot", engine.canvas());
    SceneObject* chain = SceneObject::create("chain", root);
    SceneObject* price = SceneObject::create("price", root);
    UI::EnumTable& look = root->add<Slot>()->look;

    std::string shown() const {
        std::string names;
        // Names come in the order of the children, not in the order of the lists given to Set.
        for (const SceneObject* child : root->children()) {
            if (child->activeSelf()) names += child->name + " ";
        }
        return names;
    }
};

TEST_F(EnumTableTest, ShowsWhatBelongsToAState) {
    look.Set(Look::Open, {price});
    look.Set(Look::Locked, {chain});
    look.SetState(Look::Locked);
    EXPECT_EQ(shown(), "chain ");
    chain->destroyNow();
    // This has to hide what Locked showed, although its one object no longer exists.
    look.SetState(Look::Open);
    EXPECT_EQ(shown(), "price ");
    look.SetState(Look::Sold); // has nothing to show
    EXPECT_EQ(shown(), "");
    look.SetState(Look::Open);
    // Hides the objects but keeps the state, so state() still gives Open.
    look.SetDiable();
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(look.state(), int32_t(Look::Open));
    EXPECT_EQ(look.Get(Look::Sold), nullptr);
}

TEST_F(EnumTableTest, ATemplateNamesTheStates) {
    Templates::addFile("Ui/Slot", R"(
slot: Slot
  look key Open, objs price, objs sign
  look key Locked, objs chain, tab lock
  look key Open, objs ribbon
  price:
  sign:
  ribbon:
  chain:
  lock: SlotTab
)");
    // The copy's table has to refer to the copy's own children and tab, not to those it was copied
    // from. root now points to the copy, so shown() reads that one.
    root = Templates::copy(*Templates::make("Ui/Slot", engine.canvas()), engine.canvas());
    auto& table = root->get<Slot>()->look;
    auto* tab = root->child("lock")->get<SlotTab>();
    table.SetState(Look::Open); // both parts
    EXPECT_EQ(shown(), "price sign ribbon lock ");
    EXPECT_FALSE(tab->selected);
    table.SetState(Look::Locked);
    EXPECT_EQ(shown(), "chain lock ");
    EXPECT_TRUE(tab->selected);
    // The key of the tab is Locked, for which the function gives false, so lock is hidden. chain
    // is no tab and stays.
    table.SetTabActive([](const auto& elem) { return elem.key != int32_t(Look::Locked); });
    EXPECT_EQ(shown(), "chain ");
    EXPECT_EQ(tab->enumTable, &table);
    EXPECT_EQ(tab->key, int32_t(Look::Locked));

    // Lost is no member of Look, hence the exception.
    Templates::addFile("Ui/Faulty", "slot: Slot\n  look key Lost\n");
    EXPECT_THROW(Templates::missingParts("Ui/Faulty"), FormatException);
}

TEST_F(EnumTableTest, AClosedWindowBringsBackTheStateBefore) {
    auto* window = SceneObject::create("window", root)->add<WidgetWindow>();
    look.Set(Look::Open, {price});
    look.Set(Look::Locked, {chain});
    look.Set(Look::Sold, {window->object()});
    look.SetState(Look::Open);
    // Open is remembered as the state before, and Close returns to it.
    look.SetState(Look::Sold);
    EXPECT_EQ(shown(), "window ");
    window->Close();
    EXPECT_EQ(shown(), "price ");

    look.SetState(Look::Sold);
    look.SetState(Look::Sold); // again: nothing is remembered
    // With nothing to return to, closing just hides the window, and the state stays Sold.
    window->Close();
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(look.state(), int32_t(Look::Sold));

    look.SetState(Look::Open);
    look.SetState(Look::Sold);
    // Outside root the window outlives the table, which goes with root, so Close must cope without
    // it.
    window->object()->setParent(engine.canvas());
    root->destroyNow();
    window->Close(); // its table is gone
}

} // namespace
} // namespace game
