// The server stands still just as the player has pressed something, and he presses it again. The line is not
// lost yet, so the server still does what it was asked for.
#include <algorithm>
#include <any>
#include <functional>
#include <typeindex>
#include <utility>

#include "client/social/mail/MailWriteMsgWindow.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "client/upgrade/runes/RuneCreateWindow.h"
#include "data/craft/CraftTable.h"
#include "data/store/StoreTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/craft/CraftItem.h"
#include "messages/login/Ping.h"
#include "server/GameServer.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

// Opens windows for a player with a bag and counts what reached the server. Requests are recorded
// there while their answers still lag, so the tests can tell whether a second press sent anything.
class Standstills : public PlayedBag {
protected:
    template <class Widget>
    Widget& open(std::any param = {}) {
        auto* const window = WindowManager::open<Widget>(false, std::move(param));
        client.frames(3);
        return *window;
    }
    // typeid of the dereferenced pointer gives the real class of a message, so only exact matches
    // count, not classes derived from it.
    std::ptrdiff_t count(std::type_index request) const {
        return std::ranges::count_if(game.server.wire.received,
                                     [=](const auto& each) { return typeid(*each) == request; });
    }
};

TEST_F(Standstills, LetNobodyPayTwice) {
    // The gold is set on the client's and on the server's copy alike. With only one of them
    // changed, the comparisons at the end would fail whatever the windows do.
    for (TeamInfo* const each : bothSides(player)) each->team.gold = 10'000;
    for (const char* const what : {"RuneStone_Might", "IronOre", "OakWood", "WolfPelt"}) giveStack(what, 50);
    // Each case is a function that opens its window and returns the button, not the button itself,
    // because the second press may need the window opened anew.
    const std::pair<const char*, std::function<Component*()>> cases[] = {
        {"goods",
         [&] {
             const StoreData& potions = *Data::LoadedTable<StoreTable>().Get("HealingPotions");
             // The store window is an argument, so it is open before the confirmation appears over
             // it.
             StoreConfirmWindow::Show(potions, &open<StoreWindow>());
             client.frames(3);
             return WindowManager::get<StoreConfirmWindow>(false)->Btn_Confirm;
         }},
        {"a sword",
         [&] { return open<ItemCraftWindow>(Data::CraftTable()->Get(itemType("WornSword_C"))).Btn_Craft; }},
        {"a rune",
         [&] {
             return open<RuneCreateWindow>(mine().inventory.findMaterial(itemNumber("RuneStone_Might"))).btn;
         }},
        {"a letter", [&] {
             // All three fields get a text, so that nothing but the missing answer can hold the
             // letter back.
             auto& letter = open<MailWriteMsgWindow>();
             for (TextInput* const each : {letter.receiver.get(), letter.title.get(), letter.msg.get()})
                 each->setText("Hunter");
             client.frames(3);
             return letter.Btn_Send;
         }}};
    LoopbackServer& server = game.server.wire;
    for (const auto& [what, show] : cases) {
        SCOPED_TRACE(what);
        const Ref<Component> button = show();
        // Forgets the messages of the case before, so that both counts below start at zero.
        server.received.clear();
        // Each case starts just after a ping, so the standstill begins at the same point of the
        // ping's rhythm in every round.
        ASSERT_TRUE(client.until([&] { return count(typeid(NetMsg::Ping)) > 0; }, 15)); // the next in 10 s
        server.lag = 1050;                                                              // frames: 35 seconds
        client.click(button);
        client.frames(3);
        // The type is read from the wire, so the cases need not name their message. This relies on
        // the request being the last message received three frames after the click.
        const std::type_index request = typeid(*server.received.back());
        // 32 seconds are less than the 35 of the lag, so the first answer is still out when he
        // presses again.
        client.wait(32);
        // Removes any toast shown during the wait. The one read below then comes from the second
        // press.
        Toast::SkipToast();
        // The button is pressed again if it is still there. Otherwise the case opens its window
        // once more and gives a new one.
        client.click(button->object()->active() ? button.get() : show());
        client.frames(2);
        EXPECT_EQ(toast(), "The last answer is still on its way.");
        server.lag = 0;
        // 40 seconds outlast the lag of 35. Only when the late answers are in do the count and the
        // gold on both sides mean anything.
        client.wait(40); // the last answers come as late
        EXPECT_EQ(count(request), 1);
        EXPECT_EQ(mine().team.gold, player.theirs().team.gold);
        EXPECT_TRUE(agrees());
        WindowManager::close();
        client.frames(3);
    }
}

// He has put his phone away as nothing came. The line is not lost yet, as the phone heard nothing meanwhile.
TEST_F(Standstills, OfThePhoneDoNotEndTheWait) {
    for (TeamInfo* const each : bothSides(player)) each->team.gold = 10'000;
    for (const char* const what : {"IronOre", "OakWood", "WolfPelt"}) giveStack(what, 50);
    const Ref<Component> button =
        open<ItemCraftWindow>(Data::CraftTable()->Get(itemType("WornSword_C"))).Btn_Craft;
    game.server.wire.lag = 300; // frames
    client.click(button);
    client.frames(3);
    // One long step instead of many short frames: the clock jumps ahead, with no frames in between
    // in which a message could be handled.
    FrameLoop::step(70);
    // The lag counts frames, so the jump uses up hardly any of it. With this second, about 34 of
    // the 300 frames are gone, and the answer is still out.
    client.wait(1);
    Toast::SkipToast();
    client.click(button);
    client.frames(2);
    EXPECT_EQ(toast(), "The last answer is still on its way.");
    game.server.wire.lag = 0;
    // 12 seconds are 360 frames, more than the lag of 300. The one request has been answered by
    // then.
    client.wait(12);
    EXPECT_EQ(game.server.wire.all<NetMsg::CraftItem>().size(), 1u);
    EXPECT_TRUE(agrees());
}

} // namespace
} // namespace game
