#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class EventDataInfo;
class EventDataSchema;
class EventPage;
enum class NotifyType : int32_t;

// The running events of some kinds that the player takes part in: a tab for each, the newest first, and the
// page of the selected one. A derived class says which, and what a page looks like.
class EventPagesWindow : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> tabGrid; // EventDataTab
    Ref<SceneObject> rwdWindowParent;
    Ref<SceneObject> noeventMsg;
    Ref<Button> Btn_AllRewardGet; // may be absent

    uint64_t selectedEventId() const { return selectedEventId_; } // 0 for none
    void selectEventData(uint64_t eventId);
    void refreshList();                                   // selects the first one
    void requestEventDataReward(int32_t dayOrStep) const; // of the selected event, up to that
    void requestEventDataRewardAll();

    int32_t count() const override { return static_cast<int32_t>(rows_.size()); }
    void Set(int32_t idx, SceneObject& cell, bool force) override;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

protected:
    using Row = std::shared_ptr<EventDataSchema>;

    virtual bool lists(EventDataInfo& event) const = 0;
    virtual std::string pageOf(EventDataInfo& event) const = 0; // its template, empty for none
    virtual int32_t lastDue(const Row& row) const = 0; // the day or step up to which all is due, -1 for none
    virtual NotifyType badge() const = 0;
    virtual bool beginsAnewEachHour() const { return false; } // with the first event

private:
    std::vector<Row> running() const;
    bool isOutOfDate() const;
    EventPage* createRewardWindow(uint64_t eventId);
    void refreshAllRewardBtn();

    std::vector<Row> rows_;
    std::map<uint64_t, Ref<EventPage>> pages_;
    uint64_t selectedEventId_ = 0;
    int32_t listedHour_ = 0; // of the game's day, when the list was made
};

// The page of an event, which its window makes when it is first selected.
class EventPage : public WidgetBase {
public:
    Ref<Image> bgLink; // the event's picture; may be absent

    // Prepares the window for an event: called once, before it is shown.
    virtual void initRewardWindow(uint64_t eventId);
    COMPONENT

protected:
    uint64_t eventId() const { return eventId_; }
    // Null once the event is over.
    std::shared_ptr<EventDataInfo> event() const;
    std::shared_ptr<EventDataSchema> row() const;

private:
    uint64_t eventId_ = 0;
};

} // namespace game
