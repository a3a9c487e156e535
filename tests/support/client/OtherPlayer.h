#pragma once

#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "tests/support/TestHero.h"
#include "tests/support/client/SeenAgain.h"

namespace game {

// Somebody else with a client of his own, beside the player whose windows a test shows. He goes wherever the
// server sends him, and is ready for each battle:
//
//     PlayedBattle play;
//     OtherPlayer mira(play, "Mira", "DarkWizard");
//     mira.ask(ArenaQueue_Enqueue());
class OtherPlayer : public TestHero {
public:
    OtherPlayer(PlayedField& beside, const std::string& name, const char* race, int32_t level = 10)
        : TestHero(beside.game, name, race, level) {
        seeAgain(beside);
    }

    // What nobody answers.
    template <class Message>
    void tell(const Message& request) {
        NetMsgExtension::Request(request, client);
    }

    void OnMsg(const NetMsgResult& message) override {
        TestHero::OnMsg(message);
        if (dynamic_cast<const NetMsg::BattleStateNotifyToClient::Result*>(&message)) {
            tell(NetMsg::EnterBattleState());
        } else if (dynamic_cast<const NetMsg::AreaPreparedNotify*>(&message)) {
            tell(NetMsg::StartArea());
        } else if (dynamic_cast<const NetMsg::DungeonRoomStart::WillBeStartedNotify*>(&message)) {
            tell(NetMsg::DungeonRoomReady());
        }
    }
};

} // namespace game
