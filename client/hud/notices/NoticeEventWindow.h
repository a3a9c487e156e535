#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "client/news/NoticeDataManager.h"
#include "client/ui/windows/Parts.h"

namespace game {

// The notices and the events of now. A tap on an event leads to what it is about.
class NoticeEventWindow : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    using NoticeDataType = NoticeDataManager::NoticeDataType;

    Ref<TabMenu> Tab_Notice, Tab_Event;
    Ref<SmartGrid> gridBtns;
    Ref<Button> noticeEventBody; // what the chosen one says
    Ref<Label> noDataMsg;
    Ref<Label> noticeMsg;      // of a text,
    Ref<ScrollView> noticeImg; // of a picture, which is its content
    Ref<SceneObject> loadingMark;
    Ref<Button> closeBtn;

    // Asks the server for the news, then opens on that tab, for as long as the linked window is shown.
    static void open(NoticeDataType type, const WidgetBase& linked);
    // Shows the first notice, if there is any, in the first field after the start. Closing it begins the
    // quest.
    static void showFirstNotice();
    static bool isFirstComing() { return isFirstComing_; } // the server is asked for it
    void selectTab(NoticeDataType type);
    void processSelect(uint64_t selectId); // 0 for none

    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    int32_t count() const override { return static_cast<int32_t>(curInfoList.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override;
    COMPONENT

private:
    static void show(NoticeDataType type, const WidgetBase& linked);
    static Routine awaitFirstNotice();
    void tabChanged();
    void fitPicture();
    void noticeAction();

    inline static bool isFirstComing_ = false;
    TabMenuGroup tabs_;
    uint64_t selectedId = 0;
    std::vector<std::shared_ptr<NoticeInfoScheme>> curInfoList;
};

// A notice in the list of NoticeEventWindow.
class NoticeEventBtn : public Component {
public:
    Ref<SceneObject> newMark; // the player has not read it

    void Set(const NoticeInfoScheme* data, uint64_t curSelectId, std::function<void(uint64_t)> callback);
    COMPONENT
};

} // namespace game
