/*
 * Checks the icon that shows items, stacks, rewards, points, pets and vehicles, and what happens
 * when it is tapped or held. One icon is drawn over and over, so marks left from the thing before
 * would show up in the expected texts. The tests read the visible children of the icon or its
 * state, and send touches through the client or the pointer. The last one plays on a field, where
 * a tap opens the details.
 */
#include "client/inventory/icons/ItemIconWidget.h"

#include "client/inventory/details/ItemTooltip.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "data/rewards/RewardItem.h"
#include "data/rewards/RewardType.h"
#include "engine/ui/Shine.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class ItemIconWidgetTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    // Made from the canvas of the client, so it has to be declared after it.
    ItemIconWidget& icon = *Templates::make<ItemIconWidget>("Ui/Widgets/ItemIconWidget", client.canvas());

    ItemIconWidgetTest() {
        // The hero's class and level decide the marks on equipment: a sword for level 15 is too
        // high for him, and a bow is locked.
        Session::getTeamInfo()->team.raceType = "Crusader";
        Session::getTeamInfo()->team.level = 10;
    }
    // The marks and texts that can be seen now: "+12 tmp_num=5 damaged".
    std::string shown() const {
        std::string all;
        // Goes through the direct children in their order, so the expected texts depend on that
        // order too. The background and the picture are left out, and only labels named "tmp..."
        // add their text.
        for (const SceneObject* each : icon.object()->find("normal")->children()) {
            if (!each->active() || each->name == "bg" || each->name == "icon") continue;
            const auto* const label = each->get<Label>();
            all += each->name + (label && each->name.starts_with("tmp") ? "=" + label->text : "") + " ";
        }
        return all;
    }
    // The shine may not have been added yet, which counts as not shining.
    bool shines() const {
        const auto* const shine = icon.icon->object()->get<Shine>();
        return shine && shine->enabled();
    }
    // Keeps the finger down while the client waits, which makes it a hold and not a tap.
    void hold() {
        Pointer::press(Rect::of(*icon.object()).center());
        client.wait(1);
        Pointer::release();
    }
};

TEST_F(ItemIconWidgetTest, TellsTheStateOfAnItem) {
    const auto sword = makeItem("FineSword_A");
    // Changes the same sword and draws it again. The word "shines" is added last, without a space
    // behind it.
    const auto show = [&](uint8_t strengthen, uint8_t tier, ItemFlag flag) {
        sword->strengthen = strengthen;
        sword->tier = tier;
        sword->flag = static_cast<int32_t>(flag);
        icon.Set(sword, true);
        return shown() + (shines() ? "shines" : "");
    };
    // Level 12 or tier 7 is enough for the shine, while level 9 with tier 6 is not. The tier is
    // drawn as a sprite numbered two higher, so 6 gives 8 and 7 gives 9. A level or tier of zero
    // has no text.
    EXPECT_EQ(show(12, 0, ItemFlag::None), "edge optionSlots tmp_strengthen=+12 shines");
    EXPECT_EQ(show(9, 6, ItemFlag::Broken),
              "edge optionSlots tmp_strengthen=+9 tmp_tier=<sprite=8> damaged ");
    EXPECT_EQ(show(0, 7, ItemFlag::Locked), "edge optionSlots tmp_tier=<sprite=9> locked02 shines");
    icon.SetLocked(false);
    EXPECT_EQ(shown(), "edge optionSlots tmp_tier=<sprite=9> ");

    // show() overwrites the flags, and the mark for fixed still appears, so that state is kept
    // apart from them.
    sword->SetFixed(true);
    EXPECT_EQ(show(0, 0, ItemFlag::Unidentified), "edge unidentified optionSlots fixedOn ");
}

// A list may be drawn anew while a finger is on it.
TEST_F(ItemIconWidgetTest, TakesATapForTheThingThatWasPressed) {
    std::vector<uint64_t> tapped;
    // Presses on one item, draws another in its place and then releases. The callback is replaced
    // together with the item, so a tap wrongly taken would be noted under the new id.
    const auto tapWhile = [&](uint64_t before, uint64_t after) {
        const auto show = [&](uint64_t id) {
            icon.Set(makeItem("FineSword_A", id), true);
            icon.callback = [&, id](ItemIconWidget&) { tapped.push_back(id); };
            client.frames(1);
        };
        show(before);
        Pointer::press(Rect::of(*icon.object()).center());
        show(after);
        Pointer::release();
    };
    tapWhile(1, 2);
    EXPECT_TRUE(tapped.empty());
    // makeItem builds a new object for the second drawing, so it is the id that must agree and not
    // the pointer.
    tapWhile(3, 3);
    EXPECT_EQ(tapped, std::vector<uint64_t>{3});
}

TEST_F(ItemIconWidgetTest, ShowsWhatCanBeGot) {
    RewardItem reward;
    reward.type = RewardItem::Type::Exp;
    reward.min = 300;
    // The cases run in this order on one icon, and an empty text means that the marks of the case
    // before are gone. A count of zero hides the number of an item type, but marks an item given
    // by number as disabled. Three thousand million is more than 32 signed bits hold, so points
    // need a wider type.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { icon.Set(itemType("OakWood"), 5, true); }, "tmp_num=5 "},
        {[&] { icon.Set(itemType("OakWood"), 0, true); }, ""},
        {[&] { icon.Set(reward); }, "tmp_num=300 "},
        {[&] { icon.SetPoint(RewardType::Gold, 3'000'000'000); }, "tmp_num=3000000000 "},
        {[&] { icon.SetPoint(RewardType::Gold, 0); }, ""},
        {[&] { icon.SetPet("Fox", 1'200, 0); }, "edge tmp_num=1,200 "},
        {[&] { icon.SetVehicle("Nobody", 0, 0); }, ""},
        {[&] { icon.Set(itemNumber("OakWood"), 3, true); }, "tmp_num=3 minus "},
        {[&] { icon.Set(itemNumber("OakWood"), 0, true); }, "disabled "},
        {[&] { icon.Set(itemNumber("OakWood"), 3, 3); }, "tmp_num=3 plus "},
    };
    int32_t number = 0;
    for (const auto& [show, expected] : cases) {
        show();
        EXPECT_EQ(shown(), expected) << "case " << number++;
    }
}

TEST_F(ItemIconWidgetTest, ComparesAnItemOfTheBagWithTheWornOne) {
    Inventory& bag = Session::getTeamInfo()->inventory;
    // The worn sword of grade B is what the items below are measured against.
    bag.equip(addItem("WornSword_B", 1), ItemSlotType::Equip_Weapon);
    // Returns the name of the comparison mark, with " locked" added if the lock is shown. The item
    // gets id 2 to differ from the worn one.
    const auto markOf = [&](const char* name, ItemFlag flag = ItemFlag::None) {
        const auto item = makeItem(name, 2);
        item->flag = static_cast<int32_t>(flag);
        icon.SetInventory(item, false);
        return EnumUtil<ItemIconWidget::AddIcon>::ToString(ItemIconWidget::AddIcon{icon.addIcon.state()}) +
               (icon.locked->activeSelf() ? " locked" : "");
    };
    EXPECT_EQ(markOf("WornSword_A"), "Up");
    // An unidentified item must not give away that it is better.
    EXPECT_EQ(markOf("WornSword_A", ItemFlag::Unidentified), "None");
    EXPECT_EQ(markOf("WornSword_B"), "None");
    EXPECT_EQ(markOf("WornSword_C"), "Down");
    // The higher grade would earn "Up", but the level that is lacking comes first.
    EXPECT_EQ(markOf("FineSword_A"), "NeedLevelUp") << "for level 15";
    EXPECT_EQ(markOf("WornBow_A"), "None locked");

    const auto same = icon.item();
    // The icon holds this very object. Without the second argument it sees the same item and does
    // not draw, so the new level stays hidden until drawing is forced.
    same->strengthen = 3;
    icon.SetInventory(same, false);
    EXPECT_FALSE(icon.tmp_strengthen->object()->active()) << "drawn once";
    icon.SetInventory(same, true);
    EXPECT_TRUE(icon.tmp_strengthen->object()->active());
}

TEST_F(ItemIconWidgetTest, ForgetsAllWhenItIsCleared) {
    int32_t taps = 0;
    icon.callback = [&](ItemIconWidget&) { ++taps; };
    const auto pet = std::make_shared<PetSchema>(7, 1, "Fox");
    // Four ways to replace a pet by something without an id. After each, the pet and both ids must
    // be gone, or the icon would still answer for the old pet.
    const std::function<void()> others[] = {
        [&] { icon.Clear(ItemIconWidget::State::Empty1); }, [&] { icon.Set(itemType("WornSword_C"), true); },
        [&] { icon.SetCustom(itemType("OakWood"), TexturePath("icons/Wood")); },
        [&] { icon.SetPoint(RewardType::Gold, 5); }};
    for (const auto& other : others) {
        icon.Set(pet);
        EXPECT_EQ(icon.ID(), 7U);
        other();
        EXPECT_EQ(icon.pet(), nullptr);
        EXPECT_EQ(icon.ID() + icon.teamId(), 0U);
    }
    icon.Set(itemNumber("OakWood"), 0, false);
    client.click(&icon);
    EXPECT_EQ(taps, 0) << "there is no wood";
    icon.Set(pet);
    client.click(&icon);
    // The callback was set once at the top and has outlived all the changes since.
    EXPECT_EQ(taps, 1);
    icon.dragHandler = icon.object()->add<DragHandler>();
    // Clearing must end the dragging too, or an empty icon could be carried around.
    icon.SetDraggable(nullptr, &Rect::of(*client.canvas()));
    icon.Clear(ItemIconWidget::State::Empty1);
    EXPECT_FALSE(icon.dragHandler->drags());
    client.click(&icon);
    EXPECT_EQ(taps, 1) << "there is nothing";
}

TEST_F(ItemIconWidgetTest, HidesTheFrameOfGradesWithoutAPicture) {
    auto& row = changeable(*Data::GetItemData(itemType("CopperRing")));
    for (const GradeType grade : {GradeType::None, GradeType::CashAcc1_Ring_1}) {
        // Drawing the stew first turns the frame on, so a hidden frame afterwards is the ring's
        // doing and not a leftover.
        icon.Set(itemType("WolfStew"), 1, true);
        EXPECT_TRUE(icon.edge->object()->active()) << "that of its buff";
        row.grade = grade;
        // Drawn twice because a repeated grade may be skipped, and that must not bring the frame
        // back.
        for (int32_t times = 0; times < 2; ++times) {
            icon.Set(makeItem("CopperRing"), true);
            EXPECT_FALSE(icon.edge->object()->active()) << toText(grade) << ", drawn " << times + 1;
        }
    }
}

TEST_F(ItemIconWidgetTest, OnlyEquipmentHasStrengthenLevelAndTier) {
    const auto ring = makeItem("CopperRing");
    ring->strengthen = ring->tier = 2;
    // The ring keeps its level and tier of 2 and only its category changes, so the category alone
    // must hide both texts.
    changeable(*ring->data()).kindCategory = ItemKindCategory::Material;
    icon.Set(ring, true);
    EXPECT_FALSE(icon.tmp_strengthen->object()->active() || icon.tmp_tier->object()->active());
}

TEST_F(ItemIconWidgetTest, AHoldKeepsTheSecretsOfOthers) {
    icon.Set(std::make_shared<PetSchema>(7, 1, "Fox"));
    icon.SetNotAllowCheckStat();
    hold();
    EXPECT_EQ(toast(), "") << "a pet has none";
    icon.Set(makeItem("WornSword_C"), true);
    // A hold on equipment now gives a message in place of its values.
    icon.SetNotAllowCheckStat();
    hold();
    EXPECT_EQ(toast(), "This player keeps the equipment private.");
}

TEST(ItemIcon, ATapTellsWhatItIs) {
    PlayedField play("WolfMeadow");
    SceneObject* const windows = WindowManager::instance()->root->object();
    auto* const icon = Templates::make<ItemIconWidget>("Ui/Widgets/ItemIconWidget", windows);
    icon->Set(itemType("WolfStew"), 2, true);
    play.client.frames(1);
    play.client.click(icon);
    play.client.frames(1);
    ItemTooltip* const details = play.ui().itemTooltip.Get(false);
    EXPECT_EQ(details->wndItem->tmp_name->text, "<color=#ffffff>Wolf stew</color>");
    EXPECT_TRUE(details->wndItem->isActive());
    play.client.click(details->wndItem->Btn_Close);
    // The button belongs to the item's part, but it closes the details as a whole.
    EXPECT_FALSE(details->object()->active());

    const auto pet = std::make_shared<PetSchema>(7, Session::teamId(), "Fox");
    // The name given by the player is shown in place of "Fox". Only the beginning is compared, as
    // more text may follow it.
    pet->customName = "Rusty";
    icon->Set(pet);
    play.client.frames(1);
    play.client.click(icon);
    play.client.frames(1);
    EXPECT_TRUE(details->wndPet->tmp_name->text.starts_with("Rusty")) << details->wndPet->tmp_name->text;
    EXPECT_EQ(pet->level, 1) << "the row stays as it is";
}

} // namespace
} // namespace game
