/*
 * Starts the client's event modules and the server's live events for one player, then lets tests
 * find and press the event buttons. The constructor's order matters: the modules come first, as
 * EventGameManager::Instance is used right after, and the server's waiting messages are pushed
 * before the last wait, which gives the client time to take them in.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "client/app/modules/ModuleManager.h"
#include "client/events/buttons/MainUIEventButtonGrid.h"
#include "client/hud/MainMenuWindow.h"
#include "client/news/events/EventDataManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/toasts/Toast.h"
#include "data/field/FieldData.h"
#include "engine/objects/Scenes.h"
#include "records/events/EventUserInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {

// A player in the village, with the buttons of the events that run.
class PlayedEvents : public testing::Test {
protected:
    PlayedField play{"Village", "Crusader", 12};

    PlayedEvents() {
        auto* const starter = play.client.canvas()->add<Component>();
        starter->start(ModuleManager::AddModule<EventDataManager>());
        starter->start(ModuleManager::AddModule<EventGameManager>());
        Session::instance()->eventUserInfo = std::make_shared<EventUserInfo>();
        EventGameManager::Instance->OnBattleStageInit({});
        LiveEvents::begin(play.player.there());
        play.player.there().pushWaiting();
        wait(1);
    }

    void wait(float seconds = 0.4f) { play.client.wait(seconds); }
    void tap(Component* control) {
        // Takes the null that button returns when there is no match, and reports it as a failure.
        ASSERT_TRUE(control && control->object()->active());
        // Clears older toasts, so that one read afterwards comes from this click.
        Toast::SkipToast();
        play.client.click(control);
        wait();
    }
    MainUIEventButton* button(EventDataType type, int32_t subType = 0) {
        // The first button that matches both type and subtype is taken.
        for (auto* const each :
             play.ui().mainMenuWindow()->eventButtons.object()->allInTree<MainUIEventButton>(false))
            if (each->eventType == type && each->subType == subType) return each;
        return nullptr;
    }
    // The client's copy of the team; theirs is the server's, so a test can compare the two.
    TeamInfo& mine() const { return *play.player.team; }
    TeamInfo& theirs() const { return play.player.theirs(); }
};

} // namespace game
