/*
 * Looks at the small chat box beside the field: its lines, its emotions, its macros and the editor
 * of a macro. A neighbour's public lines travel as real messages, while the guild, party and world
 * lines are told straight to the chat client. The box is then driven by clicks, with a few frames
 * before each picture.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/assets/text/BadWordChecker.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/social/chat/MacroChatEditor.h"
#include "client/social/chat/MacroChatWidget.h"
#include "messages/chat/Chat.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

TEST(Chat, StandsBesideTheBattle) {
    PlayedField play("Village");
    Neighbour ann(play, "Ann");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    ChatWindowMini& box = *play.ui().mainMenuWindow()->chatMini.made();
    // Ann walks to a point 3.5 and 1 away from the hero, so that the two do not stand in one
    // place.
    const Vector3 aside = play.hero().getPos() + Vector3(3.5f, 0, 1);
    ann.hero.walkTo(SkillTarget(aside), 0.5f);
    TestHero::wait(2);
    NetMsg::ChatPublic said;
    for (const char* msg : {"Hello! Is anybody here?", "<chr>Hunter</chr>, let us hunt wolves."}) {
        said.msg = msg;
        ann.hero.ask(said);
    }
    // No guild or party is set up in this test, so these lines are handed over with a made-up
    // sender, 7.
    const std::pair<ChatType, const char*> lines[] = {{ChatType::Guild, "The castle is ours!"},
                                                      {ChatType::Party, "Follow me."},
                                                      {ChatType::World, "Selling herbs, cheap"}};
    for (const auto& [type, msg] : lines) {
        ChatLog line;
        line.type = type;
        line.msg = msg;
        line.senderId = 7;
        line.senderName = "Robin";
        ChatClient::Instance->tell(ChatLog::Create(line));
    }
    play.client.frames(100);
    window.lookUprightToo("chat-mini");
    play.client.click(box.emotionWidget->Tab_Emoticon);
    play.client.frames(2);
    window.lookUprightToo("chat-emotions");
    // A second click on the same tab leaves the emotions before the macros are opened.
    play.client.click(box.emotionWidget->Tab_Emoticon);
    play.client.click(box.Btn_OpenMacro);
    play.client.frames(2);
    window.lookUprightToo("chat-macros");
    // The grid needs at least one macro entry here, as the first is taken without a check.
    auto* const first = box.macroWidget->itemGrid->Objs()[0]->get<MacroChatItem>();
    play.client.click(first->Btn_Edit);
    play.client.frames(2);
    window.lookUprightToo("chat-macro-editor");
}

} // namespace
} // namespace game
