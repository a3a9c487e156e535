/*
 * Brings news about the field guide into the player's state and then onto the screen. DoInit
 * subscribes to network messages and to the change of season; each handler updates the team
 * through GuideProgress first and redraws after that. Without a team the news is dropped.
 */
#include "client/collections/fieldguide/FieldGuideReceiver.h"

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/news/NotifierManager.h"
#include "client/ui/windows/WindowManager.h"
#include "messages/travel/FieldGuide.h"
#include "state/collections/GuideProgress.h"

namespace game {

Routine FieldGuideWindow::GlobalNetReceiver::DoInit(TaskToken) {
    if (GameClient::Instance) GameClient::Instance->addReceiveFilter(this);
    listen(DataStore::FieldguideStateChanged, seasonChanged);
    co_return;
}

static void redraw() {
    NotifierManager::Notify(NotifyType::Fieldguide);
    auto* const window = WindowManager::get<FieldGuideWindow>(false);
    // A window that is missing or inactive is left alone, while the notifier is told in either
    // case.
    if (window && window->isActive()) window->Invalidate();
}

void FieldGuideWindow::GlobalNetReceiver::OnMsg(const NetMsgResult& message) {
    const auto* const news = dynamic_cast<const NetMsg::FieldGuide_UpdateCompletingCount*>(&message);
    TeamInfo* const team = Session::getTeamInfo();
    // count does the work and also tells whether to redraw. It stands last because it needs both
    // the message and the team.
    if (news && team && GuideProgress::count(*team, news->type, news->tid.get(), news->addCount)) redraw();
}

void FieldGuideWindow::GlobalNetReceiver::seasonChanged(int32_t phase) {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    GuideProgress::begin(*team, {phase, DataStore::instance().fieldguidePhaseEndSec});
    redraw();
}

} // namespace game
