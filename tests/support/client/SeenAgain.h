#pragma once

#include "client/battle/control/quests/QuestManager.h"
#include "client/net/session/Session.h"
#include "messages/friends/SocialMembers.h"
#include "tests/support/PlayedField.h"

namespace game {

// After somebody else has signed in: the client of the PlayedField is the one that is seen again.
inline void seeAgain(PlayedField& play) {
    GameClient::Instance = &play.player.client;
    Session::init().setTeamInfo(play.player.team, nullptr, nullptr, {}, nullptr);
    Session::instance()->setSocialGroup(play.player.ask(NetMsg::SocialMembers()).data);
    QuestManager::instance().DeactivateQuest(); // whoever came was taken for a new hero, whose story begins
}

} // namespace game
