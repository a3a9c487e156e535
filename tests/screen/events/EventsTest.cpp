// Events as players see them.
#include <algorithm>

#include "client/app/modules/ModuleManager.h"
#include "client/events/GlobalDropStatusUI.h"
#include "client/events/buttons/MainUIEventButtonGrid.h"
#include "client/hud/pushes/IngamePushItem.h"
#include "client/news/events/GlobalDropManager.h"
#include "client/social/party/PartyWidget.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

// Stands in for an event that owns a button: it answers the grid's questions from the event's own
// record and does nothing when opened.
struct RunningEvent : MainUIEventButton::IOnClick {
    explicit RunningEvent(std::shared_ptr<EventDataInfo> event) : event(std::move(event)) {
        // The grid is handed this very address, so the object must not be moved or copied to
        // another place while its button is in use.
        MainUIEventButtonGrid::Add(this);
    }
    const std::shared_ptr<EventDataInfo> event;
    void OpenUI() override {}
    uint64_t GetEventId() const override { return event->eventId; }
    EventDataType GetEventType() const override { return event->eventType; }
    uint32_t GetSubType() const override { return event->subType; }
    std::string GetTitle() const override { return event->GetTitle(); }
    std::string GetButtonImgUrl() const override { return ""; }
};

TEST(Events, StandBesideTheSlots) {
    PlayedField play("Village");
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<GlobalDropManager>());
    TestWindow window{play.client};
    // Skipping returns from the test at once, so nothing below runs without a window.
    if (!window) GTEST_SKIP() << "no display";
    LiveEvents::begin(play.player.there());
    play.player.there().pushWaiting();
    skipSeconds(7 * 3600); // the forge is hot
    // Held by pointer, because the vector may move its elements as it grows while the grid keeps
    // the old addresses. Being declared after play, the events are also destroyed before it.
    std::vector<std::unique_ptr<RunningEvent>> events;
    for (const auto& event : LiveEvents::all(play.game.server)) {
        // This compares enum values, so it depends on the order in which EventDataType lists its
        // kinds.
        if (event->eventType >= EventDataType::BringBack) // these have buttons
            events.push_back(std::make_unique<RunningEvent>(event));
    }
    const auto lost = std::ranges::find(events, EventDataType::BringBack, &RunningEvent::GetEventType);
    ASSERT_NE(lost, events.end());
    // A copy, so that the new subtype leaves the first event as it was. It must be made before the
    // push_back below, which may invalidate the iterator.
    const auto mounts = std::make_shared<EventDataInfo>(*(*lost)->event);
    mounts->subType = 3;
    events.push_back(std::make_unique<RunningEvent>(mounts)); // the seventh button
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    const auto isHot = [&] { return bar.globalDropStatus->mainIcon->object()->active(); };
    ASSERT_TRUE(play.client.until(isHot, 12));
    play.client.frames(100);                                               // the name of the field is gone
    // The result is not checked: if the notice is still there when the time is up, the test goes
    // on all the same.
    play.client.until([] { return !Scenes::find<IngamePushItem>(); }, 10); // and what begins soon was told
    window.lookUprightToo("event-buttons");
    play.client.click(bar.party->Btn_Create);
    play.client.click(bar.party->createConfirm->Btn_Private);
    play.client.wait(1); // what is raised stands beside the party
    // The same icon that isHot watched is clicked now, so the wait above also makes sure that
    // there is something to click.
    play.client.click(bar.globalDropStatus->mainIcon);
    play.client.frames(2);
    window.lookUprightToo("hot-time");
}

} // namespace
} // namespace game
