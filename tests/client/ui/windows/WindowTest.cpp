// A window as all are written: a list whose rows ask the server.
#include "client/ui/windows/Window.h"

#include "client/ui/lock/CustomRaycaster.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "messages/base/ServerError.h"
#include "messages/inventory/Equipment.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/client/ServedClient.h"
#include "tests/support/client/Told.h"

namespace game {

using namespace NetMsg;

class WornRow : public Component {
public:
    Ref<Label> tmp_name;
    Ref<Button> Btn_TakeOff;
    COMPONENT
};
// Lists what the character wears, a row for each item, and writes each redraw and each answer to
// log, so that the tests can read in which order they came.
class WornWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;
    std::string log;
    void DoInvalidate() override;
    COMPONENT

private:
    void takeOff(ItemSlotType slot);
};
AUTHORED(WornRow, Component, tmp_name, Btn_TakeOff)
AUTHORED(WornWindow, WidgetWindow, grid)

void WornWindow::DoInvalidate() {
    log += "drawn ";
    std::vector<std::shared_ptr<ItemSchema>> items;
    mine().inventory.foreachEquipItems([&](const auto& item) { items.push_back(item); });
    // The grid calls this to fill a row, and may do so again for the same row. onClick therefore
    // has to replace the former handler, or one click would send several requests.
    grid->SetData<WornRow>(items, [this](const auto& item, WornRow& row) {
        row.tmp_name->setText(textOf("itemnames", item->data()->strId));
        // The slot is copied, because the click comes long after the item reference has ended.
        onClick(row.Btn_TakeOff, [this, slot = item->data()->slot] { takeOff(slot); });
    });
}

void WornWindow::takeOff(ItemSlotType slot) {
    UnequipItem request;
    request.slotType = static_cast<int32_t>(slot);
    // The inventory must already have changed when this runs. If the weapon were still worn, the
    // log would say "too early ".
    const auto done = [this](const UnequipItem::Result&) {
        log += mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon) ? "too early " : "done ";
    };
    // Tied to this window, so that neither handler runs once the window has been destroyed.
    ask(this, request, done, [this](const ReqError&) { log += "refused "; });
}

namespace {

class WindowTest : public testing::Test {
protected:
    WindowTest() {
        const auto sword = std::make_shared<ItemSchema>(7, 0);
        sword->type = static_cast<int32_t>(EnumUtil<ItemType>::Parse("WornSword_C", false));
        // Added before it is equipped, and both before the window opens, so that its first redraw
        // already has a row.
        mine().inventory.addItem(sword);
        mine().inventory.equip(sword, ItemSlotType::Equip_Weapon);
        client.texts.set("windownames", "WornWindow", "Worn");
        window = WindowManager::open<WornWindow>();
        client.frames(2);
        // Drops what opening has logged, so each test starts with an empty log.
        window->log.clear();
    }
    // Looks the row up anew on each call, so that no test holds on to one across a redraw.
    WornRow& row() { return *window->grid->getFirst()->get<WornRow>(); }
    // Has the server answer what it was asked last.
    void answer() { client.tell(UnequipItem::Result(client.server.all<UnequipItem>().back())); }

    // Declared first, so the data is there before the client is built and outlives it.
    const SampleData data;
    ServedClient client;
    Ref<WornWindow> window;
};

TEST_F(WindowTest, AsksOnceAndShowsWhatBecameOfTheCharacter) {
    EXPECT_EQ(row().tmp_name->text, "Worn sword");
    window->InvalidateNow(); // a row does one thing, however often it was set
    client.click(row().Btn_TakeOff);
    EXPECT_TRUE(CustomRaycaster::IsLocked());
    // Calls the handler past the lock that would stop a real click. Nothing may come of it, not
    // even a toast.
    row().Btn_TakeOff->clicked();
    EXPECT_EQ(toast(), "");
    // Lifts the lock by hand while the request is still open. The next click reaches the button,
    // but the open request stops it with a toast, and the server has still been asked once.
    LockUI::Clear();
    client.click(row().Btn_TakeOff); // it has not been answered yet
    EXPECT_EQ(toast(), "The last answer is still on its way.");
    EXPECT_EQ(client.asked<UnequipItem>(1).size(), 1u);
    EXPECT_EQ(window->log, "drawn ");
    answer();
    // The handler runs with the answer itself; the redraw it causes follows in the next frame.
    EXPECT_EQ(window->log, "drawn done ");
    client.frames(1);
    EXPECT_EQ(window->log, "drawn done drawn ");
    // Nothing is worn any more, so the grid has switched off its row.
    EXPECT_FALSE(row().object()->active());
    EXPECT_FALSE(CustomRaycaster::IsLocked());
}

TEST_F(WindowTest, ARefusalChangesNothing) {
    client.server.answer<UnequipItem>([](const UnequipItem& asked) {
        auto error = std::make_shared<ServerError>();
        error->msg = "item.notworn";
        // Names the request that the error belongs to, which is how the client finds who asked.
        error->reqPacketIdx = asked.packetIdx;
        return error;
    });
    for (int i = 0; i < 2; ++i) { // it may be tried again
        client.click(row().Btn_TakeOff);
        EXPECT_TRUE(client.soon([&] { return !window->log.empty(); }));
        // Empties the log as well, otherwise the second round would not wait for its own refusal.
        EXPECT_EQ(std::exchange(window->log, ""), "refused ");
    }
    EXPECT_EQ(toast(), "You do not wear that.");
    EXPECT_TRUE(mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon));
}

// After 5 seconds without an answer the player goes on.
TEST_F(WindowTest, ALateAnswerFindsOnlyWhoStillShowsWhatItIsAbout) {
    // Each case has a name, what happens between question and answer, what the window then logs,
    // and whether a toast tells the player. A window that was closed or covered still hears "done
    // "; one that was opened anew or turned to something else hears "refused ". The toast is
    // missing just where the same window still shows the matter.
    const std::tuple<const char*, std::function<void()>, const char*, bool> cases[] = {
        {"closed", [&] { window->Close(); }, "done ", true},
        {"opened anew", [&] { window->Close(), WindowManager::open<WornWindow>(); }, "refused ", true},
        {"led to again", [&] { WindowManager::open<WornWindow>(false, 1); }, "refused ", true},
        {"shows another thing", [&] { Asker::turnAway(*window); }, "refused ", true},
        {"covered for a while", [&] { window->Show(false), window->Show(true); }, "done ", false}};
    std::size_t count = 0;
    for (const auto& [name, meanwhile, heard, told] : cases) {
        const auto sword = mine().inventory.findItem(7);
        // The answer of the case before has taken the sword off, so it is put on again, and the
        // window is opened again since it may have been closed.
        mine().inventory.equip(sword, ItemSlotType::Equip_Weapon);
        WindowManager::open<WornWindow>();
        client.frames(2);
        client.click(row().Btn_TakeOff);
        // The server keeps all requests of the test, so the number to wait for grows by one in
        // each case.
        client.asked<UnequipItem>(++count);
        LockUI::Clear();
        meanwhile();
        // Cleared after the event and before the answer, so that redraws from reopening do not
        // count and what is compared came with the answer.
        window->log.clear();
        Toast::SkipToast();
        answer();
        EXPECT_EQ(window->log, heard) << name;
        EXPECT_EQ(Toast::isShown(), told) << name << ": else he would do it again";
        // The change belongs to the character, not to the window, so it takes place in all five
        // cases.
        EXPECT_FALSE(mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon)) << name;
    }
}

TEST_F(WindowTest, WhoWaitsHearsOfALostConnectionOnce) {
    client.click(row().Btn_TakeOff);
    client.asked<UnequipItem>(1);
    client.server.hangUp();
    EXPECT_TRUE(client.soon([&] { return window->log == "refused "; })) << window->log;
    EXPECT_FALSE(CustomRaycaster::IsLocked());
    client.wait(35); // as long as it would have waited
    // The lost connection has already ended the request, so running out of time later must not
    // report it again.
    EXPECT_EQ(window->log, "refused ");
}

TEST_F(WindowTest, WhoHasGoneHearsNothing) {
    client.click(row().Btn_TakeOff);
    client.asked<UnequipItem>(1);
    // The handlers hold a pointer to the window, so calling one after this would reach a destroyed
    // object.
    window->object()->destroyNow();
    answer();
    EXPECT_FALSE(mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon))
        << "the character has changed all the same";

    // Another character plays by the time of the answer.
    Session::instance()->teamInfo = std::make_shared<TeamInfo>();
    // Keeps this TeamInfo alive after the session lets go of it, so the next one cannot get the
    // same address and be taken for it.
    const auto before = Session::instance()->teamInfo;
    const auto sword = std::make_shared<ItemSchema>(8, 0);
    sword->type = static_cast<int32_t>(EnumUtil<ItemType>::Parse("WornSword_C", false));
    window = WindowManager::open<WornWindow>();
    UnequipItem request;
    request.slotType = static_cast<int32_t>(ItemSlotType::Equip_Weapon);
    // Without handlers: what matters here is what the answer does to the inventory.
    ask(window, request);
    client.asked<UnequipItem>(2);
    Session::instance()->teamInfo = std::make_shared<TeamInfo>();
    mine().inventory.addItem(sword);
    mine().inventory.equip(sword, ItemSlotType::Equip_Weapon);
    answer();
    // The answer is about the character who asked. The new one wears a sword in the same slot and
    // must keep it.
    EXPECT_TRUE(mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon));
}

TEST_F(WindowTest, OnlyTheLastAnswerOfAFetchCounts) {
    std::string heard;
    // The name makes it a second window of the same class, so the two count as separate askers.
    Ref<WornWindow> other = WindowManager::open<WornWindow>("Other");
    const auto fetchFor = [&](WornWindow* who, const char* name) {
        // The name is copied because the handler runs after fetchFor has returned; heard outlives
        // it and is taken by reference.
        fetch(who, LockItem(), [&heard, name](const LockItem::Result&) { heard += name; });
    };
    fetchFor(window, "first ");
    fetchFor(other, "other ");
    fetchFor(window, "second ");
    EXPECT_FALSE(CustomRaycaster::IsLocked());
    for (const LockItem* each : client.asked<LockItem>(3)) client.tell(LockItem::Result(each));
    // Answers come in the order of the requests. "first " is dropped because the same window has
    // asked again since, while "other " is untouched by that.
    EXPECT_EQ(heard, "other second ");

    fetchFor(other, "gone ");
    other->object()->destroyNow();
    client.tell(LockItem::Result(client.asked<LockItem>(4).back()));
    EXPECT_EQ(heard, "other second ");
}

// Both while the line goes and while it is gone. Changes wait for the player.
TEST_F(WindowTest, WhatIsShownIsAskedForAgainOnceThePlayerIsBack) {
    std::string heard;
    // Takes any component, so that a label within a row can ask beside its window.
    const auto fetchFor = [&](Component* who, const std::string& name) {
        fetch(
            who, LockItem(), [&heard, name](const LockItem::Result&) { heard += name; },
            [&](const ReqError&) { heard += "refused "; });
    };
    client.click(row().Btn_TakeOff);
    fetchFor(window, "window ");
    client.asked<LockItem>(1);
    client.server.hangUp();
    ASSERT_TRUE(client.soon([&] { return !client.client.IsConnected(false); }));
    // Asked while there is no connection, so it has to be kept until there is one.
    fetchFor(row().tmp_name, "row ");
    client.client.Connect(false, client.server.address());
    ASSERT_TRUE(client.soon([&] { return client.server.connections() == 1; }));
    client.frames(5);
    EXPECT_EQ(client.asked<LockItem>(1).size(), 1u) << "he has not signed in yet";
    // A new TeamInfo is the sign that the player is signed in. Until then nothing is sent again,
    // though the line is up.
    Session::instance()->teamInfo = std::make_shared<TeamInfo>();
    // Three in all: the one lost with the line, its repetition, and the label's, sent for the
    // first time. All are answered, yet each asker hears one answer.
    for (const LockItem* each : client.asked<LockItem>(3)) client.tell(LockItem::Result(each));
    client.frames(5);
    EXPECT_EQ(heard, "window row ");
    EXPECT_EQ(client.asked<LockItem>(3).size(), 3u);
    // Taking off the weapon was a change, so it is not repeated by itself.
    EXPECT_EQ(client.asked<UnequipItem>(1).size(), 1u);
}

// The line has not broken: his phone has no signal, and the game notices that later than that no answer came.
TEST_F(WindowTest, WhatIsShownIsAskedForAgainAfterALineThatFellSilent) {
    std::string heard;
    fetch(
        window, LockItem(), [&](const LockItem::Result&) { heard += "shown "; },
        [&](const ReqError&) { heard += "refused "; });
    // The connection stays open but nothing is answered. The client needs up to 45 seconds to give
    // it up, and the request must not be refused to the window in that time.
    client.server.silent = true;
    ASSERT_TRUE(client.until([&] { return !client.client.IsConnected(false); }, 45));
    client.server.silent = false;
    client.client.Connect(false, client.server.address());
    ASSERT_TRUE(client.soon([&] { return client.server.connections() == 1; }));
    client.frames(5);
    EXPECT_EQ(client.asked<LockItem>(1).size(), 1u) << "he has not signed in yet";
    Session::instance()->teamInfo = std::make_shared<TeamInfo>();
    // The second request is the repetition; the first was swallowed by the silence.
    client.tell(LockItem::Result(client.asked<LockItem>(2)[1]));
    client.frames(5);
    EXPECT_EQ(heard, "shown ");
}

TEST_F(WindowTest, AButtonSaysWhyItRefuses) {
    int opened = 0;
    // Replaces what the row did on a click, so the test counts its own handler.
    onClick(row().Btn_TakeOff, [&] { ++opened; });
    const std::pair<ButtonHandler::Checker, const char*> cases[] = {
        {need(false, "contents.locked.bylevel", {10}), "You need level 10."},
        {ButtonHandler::Checker(RewardType::Crystal, 5), "You are short of Crystals."}};
    for (const auto& [check, text] : cases) {
        // The first check is met, so its text must not appear; the toast has to come from the
        // second, which fails.
        offer(row().Btn_TakeOff, true, need(true, "unknown"), check);
        client.click(row().Btn_TakeOff);
        EXPECT_EQ(toast(), text);
    }
    EXPECT_EQ(opened, 0);
    // Offering without checks also removes those of the loop, so the click goes through.
    offer(row().Btn_TakeOff, true);
    client.click(row().Btn_TakeOff);
    EXPECT_EQ(opened, 1);
    // False takes the button off the screen altogether, rather than making it explain itself.
    offer(row().Btn_TakeOff, false);
    EXPECT_FALSE(row().Btn_TakeOff->object()->active());
}

class CountWindow : public ModalWindow {
public:
    Ref<Button> Btn_Ok;
    COMPONENT
};
AUTHORED(CountWindow, ModalWindow, Btn_Ok)

TEST_F(WindowTest, AModalWindowCoversTheOneBelow) {
    opens<CountWindow>(row().Btn_TakeOff);
    client.click(row().Btn_TakeOff);
    client.frames(2);
    auto* count = WindowManager::get<CountWindow>(false);
    EXPECT_TRUE(count->isOpened() && window->isOpened());
    // Asks what a pointer would meet at the centre of the button. The modal window has to come
    // first, although the window below still counts as open.
    const auto hits = Pointer::hits(Rect::of(*row().Btn_TakeOff->object()).center());
    EXPECT_FALSE(hits[0]->object() == row().Btn_TakeOff->object());
    client.click(count->Btn_Ok);
    count->Close();
    client.frames(1);
    client.click(row().Btn_TakeOff);
    EXPECT_TRUE(count->isOpened());
}

} // namespace
} // namespace game
