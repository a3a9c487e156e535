#pragma once

#include <concepts>
#include <memory>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/news/events/EventDataInfoList.h"
#include "state/events/EventDataHandlerList.h"

namespace game {

namespace NetMsg {
class EventAchievementChangeNotify;
class EventGameList;
} // namespace NetMsg

// The events with logic of their own: each has a handler, which hears when it begins and ends. A new kind is
// a class that derives from EventDataHandlerBase, or from WithEventButton (client/events/buttons/) when it
// has a button beside the battle, and says so once in its source file. No list names it:
//
//     const EventGameManager::Handles<BattlePassEventHandler> pass(EventDataType::BattlePass);
//
// Handlers live from the first field in which their event is listed until the log-out, which tells them
// nothing: whoever holds one for longer than a call holds a weak pointer or a Ref. Windows ask for theirs:
//
//     const auto pass = EventGameManager::Instance->FindEventGame<BattlePassEventHandler>(eventId);
class EventGameManager : public ModuleBase<EventGameManager> {
public:
    using Events = EventDataInfoList::Events;
    using Handlers = EventDataHandlerList<EventDataHandlerBase>;

    template <std::derived_from<EventDataHandlerBase> Handler>
    struct Handles {
        explicit Handles(EventDataType type) {
            add(type, []() -> std::shared_ptr<EventDataHandlerBase> { return std::make_shared<Handler>(); });
        }
    };

    // Null for none, and for one of another class.
    template <class T>
    std::shared_ptr<T> FindEventGame(uint64_t eventId) const {
        return handlers_.Get<T>(eventId);
    }
    // Those that are active now, in the server's order. Absent for none.
    List<std::shared_ptr<EventDataInfo>> FindActivatedEventInfoList(EventDataType eventDataType) const;
    // What the handler of a board game goes by. Null for none, and for other kinds.
    std::shared_ptr<EventDataInfo> FindEventDataInfo(uint64_t eventId, EventDataType eventDataType) const;

    // The player's progress in one of these events, as a reply brings it. Open windows are drawn anew.
    void UpdateEventDataSchema(const std::shared_ptr<EventDataSchema>& dataSchema);

    EventGameManager() : handlers_(CreateHandler) {}
    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData& fieldData) override;
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;
    void OnLogOut() override { handlers_.Clear(); }

private:
    using Create = std::shared_ptr<EventDataHandlerBase> (*)();
    static void add(EventDataType type, Create create);
    static std::shared_ptr<EventDataHandlerBase> CreateHandler(EventDataType type); // null for most kinds

    void onList(const NetMsg::EventGameList& news);
    void onProgress(const NetMsg::EventAchievementChangeNotify& news);
    void updateHandlers();
    Routine Refresh();

    EventDataInfoList events_;
    Handlers handlers_;
    Running refresh_; // while the player is in a field
};

} // namespace game
