/*
 * Sends the player four kinds of mail through the server's mailbox, then opens the mail window
 * from the main menu and looks at the list, an unfolded mail and the writing of a new one. The
 * mails have to reach the client's stock before the list is pictured. The guild needed for writing
 * is put into the session only afterwards.
 */
#include "client/hud/menu/MenuWindow.h"
#include "client/net/stores/MailStock.h"
#include "client/social/mail/MailWindow.h"
#include "client/social/mail/MailWriteMsgWindow.h"
#include "client/ui/windows/Window.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(Mails, LieInTheirWindow) {
    PlayedField play("Village");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // Mails are written to the team on the server's side, so they reach the client the way real
    // ones do.
    const auto send = [&](MailType type, const char* title, const char* msg, const char* chest) {
        const auto mail = Mailbox::write(play.player.theirs().Id(), type);
        mail->title = title;
        mail->msg = msg;
        mail->chestid = chest;
        Mailbox::send(play.game.server, mail);
    };
    // The four differ in what they leave empty: the first has no chest, the second no message, and
    // the last neither title nor message.
    send(MailType::Normal, "Hello", "Do you come to the den tonight? We need somebody who can heal.;—;T/Ann",
         "");
    send(MailType::DungeonReward, "OgreDen", "", "Dungeon_Clear");
    send(MailType::Notice, "A box from the hunters", "They thank you for your help.", "Box_Hunter");
    send(MailType::OpenSendMailBox, "", "", "Mail_Parcel");
    play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
    play.client.frames(10);
    play.client.click(play.ui().mainMenuWindow()->mainMenu->Btn_Mail);
    // Goes on as soon as four mails are there, or after 5 at the latest; more than four do no
    // harm.
    play.client.until([] { return MailStock::mails().size() >= 4; }, 5);
    play.client.wait(3);
    window.lookUprightToo("mails");
    auto* const list = WindowManager::get<MailWindow>(false)->list.get();
    // Not every mail has more to show, so the first one whose button is active is unfolded and the
    // rest are left alone.
    for (SceneObject* const each : list->grid->Objs()) {
        auto* const more = each->get<MailItemWidget>()->showMore.get();
        if (!more->object()->active()) continue;
        play.client.click(more);
        break;
    }
    play.client.wait(1);
    window.lookUprightToo("mails-more");
    GuildSchema guild; // its master writes to all of it
    guild.Id = 7;
    guild.guildName = "Wanderers";
    // Set before the writing window is opened, so that it finds the player as master of a guild.
    Session::instance()->guildJoinState =
        std::make_shared<GuildJoinStateSchema>(guild, Session::teamId(), GuildMemberType::Master);
    play.client.click(WindowManager::get<MailWindow>(false)->Btn_Write);
    play.client.wait(1);
    window.lookUprightToo("mail-writing");
}

} // namespace
} // namespace game
