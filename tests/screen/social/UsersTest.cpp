// Players, what they say and what has happened.
#include "client/news/SystemMsgStore.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/users/InviteWindow.h"
#include "client/ui/windows/Window.h"
#include "messages/friends/Friends.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

TEST(Users, StandInLists) {
    PlayedField play("Village");
    Neighbour ann(play, "Ann"), bob(play, "Bob"), cid(play, "Cid");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // The requests go out through the clients of Ann and Bob with the player as friend, so two of
    // them wait for him. Cid sends none and can turn up only in the other lists.
    NetMsg::FriendListAddRequest request;
    request.friendId = play.player.team->Id();
    NetMsgExtension::Request(request, ann.hero.client);
    NetMsgExtension::Request(request, bob.hero.client);
    play.client.frames(10);
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Request);
    play.client.wait(0.6f);
    window.lookUprightToo("users-requests");
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::NearBy);
    play.client.wait(0.6f);
    window.lookUprightToo("users-near");
    play.client.click(WindowManager::get<ChatWindow>(false)->Btn_Invite);
    play.client.frames(2);
    // The tab is picked by its place, the fourth in the grid, and depends on the order of the
    // tabs.
    play.client.click(WindowManager::getOverlay<InviteWindow>(false)->userTabGrid->Objs()[3]);
    play.client.wait(0.6f);
    window.lookUprightToo("users-invite");
}

TEST(Users, TalkInBubbles) {
    PlayedField play("Village");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // The emotion has a default, so rows without one can leave it out. Only Robin's second row
    // names one, and its message is empty.
    const struct {
        ChatType type;
        const char* sender;
        const char* msg;
        const char* emotion = "";
    } lines[] = {
        {ChatType::Public, "", "Welcome to the village."},
        {ChatType::Public, "Robin", "Hello! Is anybody here?"},
        {ChatType::Public, "Hunter", "Yes, at the well."},
        {ChatType::Guild, "Mira", "The castle is ours! We meet at the gate as soon as the sun is up."},
        {ChatType::Public, "Robin", "", "laugh"},
        {ChatType::World, "Mira", "Selling herbs, cheap"},
        {ChatType::Global, "Wilhelmina", "Greetings from the north"}};
    for (const auto& [type, sender, msg, emotion] : lines) {
        ChatLog line;
        line.type = type;
        // The name decides the id: "Hunter" gets the player's own, any other name gets 7, and an
        // empty name gets 0. Robin, Mira and Wilhelmina therefore share one id and differ only by
        // name.
        line.senderId = std::string(sender) == "Hunter" ? play.player.team->Id() : *sender ? 7 : 0;
        line.senderName = sender;
        line.msg = msg;
        line.emotion = emotion;
        line.worldIdx = 4;
        ChatClient::Instance->tell(ChatLog::Create(line));
    }
    // The window is opened once all the lines have been told, so it shows them from what the
    // client has kept.
    ChatWindow::Show();
    play.client.wait(4); // the name of the field has been told
    window.lookUprightToo("users-chat");
}

TEST(Users, ReadWhatHasHappened) {
    PlayedField play("WolfMeadow");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.fight();
    // The fight goes on until at least nine messages are stored, so that the log has enough rows;
    // after 100 the test goes on with what there is.
    play.client.until([] { return SystemMsgStore::Instance->GetCount() > 8; }, 100);
    play.travel("Village");
    play.client.wait(6); // what he has found is told
    // The log is opened only after the journey, so it covers both the fight and the way back to
    // the village.
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::SystemLog);
    play.client.wait(0.6f);
    window.lookUprightToo("users-log");
}

} // namespace
} // namespace game
