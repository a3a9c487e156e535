// The whole window of chat, and the panels beside the field.
#include "client/social/chat/ChatWindow.h"

#include "client/net/stores/DataStore.h"
#include "client/social/chat/ChatTab.h"
#include "client/social/chat/WhisperManager.h"
#include "client/social/panels/SocialWidget.h"
#include "client/ui/toasts/Toast.h"
#include "messages/chat/Chat.h"
#include "messages/guildbattles/GuildUnions.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/GameServer.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

using namespace NetMsg;

// A guild that is united with another one.
void joinGuild(PlayedField& play) {
    // The store is initialised before the union is put into it, not after. Both tests call init()
    // once more at their end, so that this guild is not left to a later test.
    DataStore::init();
    GuildSchema own;
    own.Id = 7;
    own.guildName = "Owls";
    own.mark = 1;
    // The membership is written into the client's session only; the player is a plain member of
    // guild 7.
    Session::instance()->guildJoinState =
        std::make_shared<GuildJoinStateSchema>(own, play.player.team->Id(), GuildMemberType::Member);
    // The key in the store is the row's own unionUid, 100. The union runs from the player's guild
    // 7 to guild 8, and the answer about unions further down must name the same guild 8.
    auto row = std::make_shared<GuildUnionSchema>();
    row->unionUid = 100;
    row->fromGuildId = 7;
    row->toGuildId = 8;
    row->UnionComplete(GuildUnionSchema::UnionType::Complete, 1);
    DataStore::instance().guildUnions[100] = row;
    // This function makes no guild on the server, so three kinds of request get fixed answers on
    // the wire. Each reply is built from the request it belongs to. The history holds a single
    // line, from sender 99.
    play.game.server.wire.answer<GuildChatHistory>([](const GuildChatHistory& request) {
        auto reply = std::make_shared<GuildChatHistory::Result>(&request);
        auto line = std::make_shared<GuildChatItem>();
        line->senderId = 99;
        line->senderName = "Mira";
        line->msg = "The castle is ours!";
        reply->chatmsgs.edit().push_back(line);
        return reply;
    });
    // The reply is guild 7 whatever the request asks for, matching the session above. The notice
    // is long, to show how the window copes with more than a few words.
    play.game.server.wire.answer<GuildGetBasicInfo>([](const GuildGetBasicInfo& request) {
        auto reply = std::make_shared<GuildGetBasicInfo::Result>(&request);
        reply->guildInfo = std::make_shared<GuildSchema>();
        reply->guildInfo->Id = 7;
        reply->chatNotice =
            "We meet at the gate of the castle as soon as the sun is up. Bring potions and friends.";
        return reply;
    });
    // Gives the other side of the union its name and mark; id 8 ties it to the row's toGuildId.
    play.game.server.wire.answer<GuildUnionReuqestInfo>([](const GuildUnionReuqestInfo& request) {
        auto reply = std::make_shared<GuildUnionReuqestInfo::Result>(&request);
        auto guild = std::make_shared<GuildSchema>();
        guild->Id = 8;
        guild->mark = 2;
        guild->guildName = "Night Watch";
        reply->guilds.edit().push_back(guild);
        return reply;
    });
}

// Hands a line to the chat client as if it had just arrived, without a message through the server.
// The receiver is the player in every case, even for his own lines, so it is the sender's id that
// tells his lines from those of others.
void say(PlayedField& play, ChatType type, uint64_t senderId, const char* name, const char* msg) {
    ChatLog line;
    line.type = type;
    line.msg = msg;
    line.senderId = senderId;
    line.senderName = name;
    line.receiver = play.player.team->Id();
    ChatClient::Instance->tell(ChatLog::Create(line));
}

TEST(ChatWindow, StandsBesideTheField) {
    PlayedField play("Village");
    Neighbour ann(play, "Ann"), bob(play, "Bob");
    joinGuild(play);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // Lines sent with this id count as the player's own; "Hunter" is only the name shown with
    // them.
    const uint64_t own = play.player.team->Id();
    say(play, ChatType::Public, ann.id(), "Ann", "Hello! Is anybody going to the wolves?");
    say(play, ChatType::Public, own, "Hunter", "I am. Wait at the gate, I still need some potions.");
    say(play, ChatType::World, bob.id(), "Bob", "Selling herbs, cheap");
    say(play, ChatType::Public, ann.id(), "Ann", "Good, hurry up!");
    say(play, ChatType::Whisper, bob.id(), "Bob", "Do you want some herbs for free?");
    Session::getTeamInfo()->inventory.addMaterial(7911, 3);
    // The window opens after the lines have been told, so it has to show what the client has kept.
    ChatWindow::Show();
    play.client.wait(0.6f);
    window.lookUprightToo("chat-window");
    auto& chat = *WindowManager::get<ChatWindow>(false);
    // Bob's whisper is the only one told here, and the grid needs it to have a first tab to click.
    play.client.click(chat.whisperTabGrid->getFirst());
    play.client.frames(5);
    window.lookUprightToo("chat-whispers");
    // The tabs are picked by their place in the grid, index 2 for the guild and 3 for the union,
    // so another order of tabs would change what these pictures show.
    play.client.click(chat.chatTabGrid->Objs()[2]);
    play.client.frames(5);
    window.lookUprightToo("chat-guild");
    play.client.click(chat.chatTabGrid->Objs()[3]);
    play.client.frames(5);
    play.client.click(chat.Btn_GuildUnionFilter);
    play.client.wait(0.6f);
    window.lookUprightToo("chat-union");
    play.client.click(chat.Btn_UserList);
    play.client.frames(5);
    play.client.click(chat.Btn_FindUser);
    play.client.wait(0.6f);
    window.lookUprightToo("chat-players");
    // The same button is clicked again to put the search for players away before the log is shown.
    play.client.click(chat.Btn_FindUser);
    play.client.frames(2);
    play.client.click(chat.Btn_SystemLog);
    play.client.frames(5);
    window.lookUprightToo("chat-log");
    // Both are reached through shared instances that outlive this test, so whispers and guild data
    // are cleared here for the next one.
    WhisperManager::instance().clear();
    DataStore::init();
}

TEST(SidePanels, StandBesideTheField) {
    PlayedField play("Village");
    Neighbour ann(play, "Ann"), bob(play, "Bob");
    joinGuild(play);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(3);
    MainMenuWindow& menu = *play.ui().mainMenuWindow();
    // The guild was written into the session after the field had been made, so the menu is told by
    // hand to draw itself anew.
    menu.Invalidate();
    ann.befriend();
    play.client.wait(0.5f);
    if (auto* const toast = Scenes::find<Toast>()) toast->object()->setActive(false); // it only passes by
    window.lookUprightToo("friend-arrives");
    // Bob follows after the first picture, so that one shows Ann's arrival alone.
    bob.befriend();
    play.client.click(menu.tabSocial);
    play.client.wait(4);
    window.lookUprightToo("friends-panel");
    // The second click on the tab folds the friends away before the union takes their place.
    play.client.click(menu.tabSocial);
    play.client.click(menu.tabUnion);
    play.client.wait(0.6f);
    window.lookUprightToo("union-panel");
    DataStore::init();
}

} // namespace
} // namespace game
