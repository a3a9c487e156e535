// The way into the field that all servers share, and back.
#include "client/modes/globalfield/GlobalFieldWindow.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/hud/MainUI.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/modes/BattleMenu.h"
#include "client/news/SystemMsgStore.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/SharedField.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/BattleMenuTest.h"
#include "tests/support/client/OtherPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

// Drives the window of the shared field against the sample game's server: paying the way in with a
// ticket, waiting in line, and the opening hours from 10 to 23 o'clock. A test first prepares the
// state, such as a ticket on both sides, the time of day or another player in the only place, and
// then clicks; results are read from the window's texts and from the number of messages on the
// wire. The field's data outlives a test, so the destructor takes back the limit that goesFirst
// sets.
class GlobalField : public BattleMenuTest {
protected:
    GlobalField() : BattleMenuTest("Crusader", 30) { ClientSaveData::SelectedGameServerIdx.set(1); }
    ~GlobalField() override { changeable(SharedField::data()).SetMaxUser(0); }

    GlobalFieldWindow& open() { return openBy<GlobalFieldWindow>(&BattleMenu::Btn_GlobalField); }
    void giveTicket() {
        // Client and server keep an inventory each, and the tests count the ticket in both, so it
        // has to be added twice.
        for (TeamInfo* const each : bothSides(play.player)) each->inventory.addMaterial(ticket, 1);
    }
    template <class Message>
    std::size_t asked() const {
        return play.game.server.wire.all<Message>().size();
    }
    void wait(int32_t secondOfDay) {
        // The difference to the present second of the day: at 9:00:00, wait(35940) skips 3540
        // seconds and lands on 9:59:00. A second that has passed would give a negative number, so
        // the calls in a test go forwards. The frames let the client notice the new time.
        const int32_t seconds = secondOfDay - TimeUtil::getSecsOfDay().first;
        skipSeconds(seconds);
        play.client.frames(10);
    }
    // Who has the only place there.
    void goesFirst(OtherPlayer& other) {
        // With room for one, the first to ask gets the place at once, with a waitingNum of 0; the
        // hero who asks after him is told "1 before you". So this has to run before he clicks.
        changeable(SharedField::data()).SetMaxUser(1);
        GlobalField_EnterWaitingLine place;
        place.dungeonId = "Borderland";
        other.theirs().inventory.addMaterial(ticket, 1);
        EXPECT_EQ(other.ask(place).waitingNum, 0);
    }
    const int32_t ticket = itemNumber("BorderTicket");
};

TEST_F(GlobalField, TakesATicketForItsHours) {
    GlobalFieldWindow* window = &open();
    EXPECT_EQ(window->tmp_state->text, "Open");
    EXPECT_EQ(window->tmp_currentPlayers->text, "0/30");
    play.client.click(window->m_enterPlay);
    EXPECT_TRUE(tells("You are short of Borderland pass."));
    giveTicket();
    // The ticket was put into the inventory behind the window's back, so the open window has to be
    // told to read it again.
    window->Invalidate();
    play.client.frames(2);
    play.client.click(window->m_enterPlay);
    play.arrive("Borderland");
    EXPECT_EQ(asked<GlobalField_Enter>(), 1u);
    EXPECT_EQ(mine().inventory.countMaterial(ticket), 0);
    EXPECT_EQ(play.player.theirs().inventory.countMaterial(ticket), 0);
    play.scene().getUI()->OnExit();
    play.client.frames(2);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    play.arrive("Village");
    // Fetched anew after two journeys. He has no ticket left, so getting in again shows that the
    // one payment still holds.
    window = &open();
    EXPECT_FALSE(window->priceWidget->object()->activeSelf()) << "he has paid";
    play.client.click(window->m_enterPlay);
    play.arrive("Borderland");
}

// Otherwise the player stands before a closed gate until he opens the window again.
TEST_F(GlobalField, OpensWhileSomebodyLooks) {
    wait(10 * 3600 - 60);
    const GlobalFieldWindow& window = open();
    EXPECT_EQ(window.tmp_state->text, "Closed");
    EXPECT_TRUE(window.tmp_time->text.starts_with("opens in ")) << window.tmp_time->text;
    wait(10 * 3600 + 60);
    EXPECT_TRUE(play.client.until([&] { return window.tmp_state->text == "Open"; }, 3));
    EXPECT_TRUE(window.tmp_time->text.starts_with("ends in ")) << window.tmp_time->text;
}

// The player would hardly have arrived when the field closes.
TEST_F(GlobalField, TakesNoTicketInItsLastMinute) {
    // This is 22:59:20, when the field has less than a minute left before it closes. The refusal
    // has to come before the ticket is taken.
    wait(23 * 3600 - 40);
    giveTicket();
    play.client.click(open().m_enterPlay);
    EXPECT_TRUE(tells("You cannot enter now."));
    EXPECT_EQ(play.player.theirs().inventory.countMaterial(ticket), 1);
}

// Without a word the player would stand in his old field again.
TEST_F(GlobalField, SaysThatItCloses) {
    const auto warnings = [] {
        const SystemMsgStore& log = *SystemMsgStore::Instance;
        int32_t found = 0;
        for (int32_t i = 0; i < log.GetCount(); ++i)
            found += log.GetAt(i)->BuildString().starts_with("Borderland closes within a minute.");
        return found;
    };
    constexpr int32_t end = 23 * 3600;
    play.enter(BattleType::GlobalField);
    // The three times stand around the one-minute mark: 70 seconds before the end there is no
    // warning, at 55 there is one, and it must not have been repeated by the time he is sent home.
    wait(end - 70);
    EXPECT_EQ(warnings(), 0);
    wait(end - 55);
    EXPECT_EQ(warnings(), 1);
    wait(end - 3);
    play.arrive("Village");
    EXPECT_EQ(warnings(), 1);
}

// Somebody is before him, until he has had enough.
TEST_F(GlobalField, HasALineThatHeCanLeave) {
    OtherPlayer first(play, "First", "Crusader");
    goesFirst(first);
    giveTicket();
    GlobalFieldWindow& window = open();
    play.client.click(window.m_enterPlay);
    ASSERT_TRUE(play.client.until([&] { return window.tmp_waiting->text == "1 before you"; }, 3));
    const std::size_t before = asked<GlobalField_LeaveWaitingLine>();
    play.client.click(window.m_cancel);
    play.client.frames(2);
    EXPECT_EQ(asked<GlobalField_LeaveWaitingLine>(), before + 1);

    play.client.click(window.m_enterPlay);
    ASSERT_TRUE(play.client.until([&] { return window.tmp_waiting->text == "1 before you"; }, 3));
    window.Show(false); // whatever hides it
    play.client.frames(2);
    EXPECT_EQ(asked<GlobalField_LeaveWaitingLine>(), before + 2);
    // The place is free now, so a window that still asked for one would get him in; 7 seconds pass
    // to show that it has stopped asking.
    GlobalField_LeaveWaitingLine leave;
    first.tell(leave);
    const std::size_t askedForPlace = asked<GlobalField_EnterWaitingLine>();
    play.client.wait(7);
    EXPECT_EQ(asked<GlobalField_EnterWaitingLine>(), askedForPlace) << "nobody stands there any more";
    EXPECT_EQ(asked<GlobalField_Enter>(), 0u);
    EXPECT_EQ(play.player.there().fieldId, "Village");
}

// The player would wait for nothing, and be refused at last.
TEST_F(GlobalField, SendsTheLineHomeWhenItCloses) {
    OtherPlayer first(play, "First", "Crusader");
    goesFirst(first);
    giveTicket();
    wait(23 * 3600 - 20);
    GlobalFieldWindow& window = open();
    play.client.click(window.m_enterPlay);
    ASSERT_TRUE(play.client.until([&] { return window.isInLine(); }, 3));
    wait(23 * 3600 + 5);
    ASSERT_TRUE(play.client.until([&] { return window.tmp_state->text == "Closed"; }, 3));
    EXPECT_FALSE(window.isInLine() || window.entering->activeSelf());
    play.client.frames(2);
    EXPECT_EQ(asked<GlobalField_LeaveWaitingLine>(), 1u);
}

// Each answer comes only when he has asked again.
TEST_F(GlobalField, LetsHimInOverASlowLine) {
    giveTicket();
    GlobalFieldWindow& window = open();
    play.game.server.wire.lag = 110;
    play.client.click(window.m_enterPlay);
    EXPECT_TRUE(play.client.until([this] { return play.player.there().fieldId == "Borderland"; }, 10));
}

// Two answers may come late: they cost one ticket.
TEST_F(GlobalField, IsEnteredOnce) {
    // The first answer lets him through at once, and the second says that the field is closed.
    // After that the window must neither ask for a place again nor enter twice, although it still
    // shows that it is entering; 7 seconds give it time to try.
    int32_t answers = 0;
    play.game.server.wire.answer<GlobalField_EnterWaitingLine>([&](const GlobalField_EnterWaitingLine& ask) {
        ++answers;
        return std::make_shared<GlobalField_EnterWaitingLine::Result>(&ask);
    });
    play.game.server.wire.answer<GlobalField_Enter>([](const GlobalField_Enter& ask) {
        auto reply = std::make_shared<GlobalField_Enter::Result>(&ask);
        reply->resultCode = GlobalField_Enter::ResultCode::Closed;
        return reply;
    });
    giveTicket();
    GlobalFieldWindow& window = open();
    play.client.click(window.m_enterPlay);
    EXPECT_TRUE(tells("You cannot enter now."));
    EXPECT_TRUE(window.entering->activeSelf());
    play.client.wait(7);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(asked<GlobalField_Enter>(), 1u);
    EXPECT_EQ(mine().inventory.countMaterial(ticket), 1);
}

} // namespace
} // namespace game
