/*
 * Shows the mail window with three kinds of mail, one of them unfolded, then the window for
 * writing, and in a second test the entry to a dungeon. The mails are written on the server's side
 * and have to travel to the client, so the test waits for the client's stock before it looks.
 */
#include "client/modes/BattleMenu.h"
#include "client/net/stores/MailStock.h"
#include "client/social/mail/MailWindow.h"
#include "client/social/mail/MailWriteMsgWindow.h"
#include "client/ui/windows/Window.h"
#include "records/mail/MailSchema.h"
#include "server/Mailbox.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

TEST(Mails, LieInTheirWindow) {
    PlayedField play("Village");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // The mail is addressed to the player's team by its id, and is filled before it is sent.
    const auto send = [&](MailType type, const char* title, const char* msg, const char* chest) {
        const auto mail = Mailbox::write(play.player.theirs().Id(), type);
        mail->title = title;
        mail->msg = msg;
        mail->chestid = chest;
        Mailbox::send(play.game.server, mail);
    };
    send(MailType::Normal, "Hello", "Do you come to the den tonight? We need somebody who can heal.", "");
    send(MailType::DungeonReward, "OgreDen", "", "Dungeon_Clear");
    send(MailType::Gift, "", "", "Box_Hunter");
    WindowManager::open<MailWindow>();
    // Goes on as soon as four mails have come, one more than were sent above, or after 5 seconds.
    play.client.until([] { return MailStock::mails().size() >= 4; }, 5);
    play.client.until([] { return false; }, 3);
    window.look("mails");
    auto* const list = WindowManager::get<MailWindow>(false)->list.get();
    // Unfolds the second entry of the list.
    play.client.click(list->grid->Objs().at(1)->get<MailItemWidget>()->showMore);
    play.client.until([] { return false; }, 1);
    window.look("mails-more");
    WindowManager::open<MailWriteMsgWindow>();
    play.client.until([] { return false; }, 1);
    window.lookUprightToo("mail-writing");
}

TEST(BattleEntries, ShowTheExperienceDungeon) {
    PlayedBattle play;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // Opened straight through the menu's code, without a click on the way.
    BattleMenu::Open(BattleType::ExpDungeon, {});
    play.client.until([] { return false; }, 1);
    window.look("entry-exp");
}

} // namespace
} // namespace game
