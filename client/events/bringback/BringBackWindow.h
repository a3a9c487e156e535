#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/events/bringback/BringBackElem.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Parts.h"
#include "messages/events/BringBack.h"

namespace game {

class BringBackConfirmWindow;
class BringBackEventHandler;
class ItemIconWidget;

// A line: a destroyed thing, and the way to have it back.
class BringBackListItem : public WidgetBase {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> label;
    Ref<Button> Btn_BringBack;

    void Set(const BringBackElem& elem, bool available);
    COMPONENT
};

// What comes back, in words: up to which level and strength, or which grade.
class BringBackItemDesc : public WidgetBase {
public:
    Ref<Label> descItemNormal, descItemCash;
    void DoInvalidate() override;
    COMPONENT
};
class BringBackPetDesc : public WidgetBase {
public:
    Ref<Label> grade;
    void DoInvalidate() override;
    COMPONENT
};
class BringBackVehicleDesc : public WidgetBase {
public:
    Ref<Label> grade;
    void DoInvalidate() override;
    COMPONENT
};

// Gives back what the player has destroyed, a few things in each event. It is opened with the event's id, and
// closes when that is over.
class BringBackWindow : public WidgetWindow {
public:
    struct SubTabData : ITabData {
        SubTabData(std::string tabType, int32_t searchClass)
            : tabType(std::move(tabType)), searchClass(searchClass) {}
        std::string tabType; // the key of its text
        int32_t searchClass;
        std::string getText() const override;
    };
    struct MainTabData : ITabData {
        using SubTabs = std::vector<std::shared_ptr<SubTabData>>;
        MainTabData(std::string tabType, NetMsg::BringBackSubType subType, SubTabs subTabDatas)
            : tabType(std::move(tabType)), subType(subType), subTabDatas(std::move(subTabDatas)) {}
        std::string tabType;
        NetMsg::BringBackSubType subType;
        SubTabs subTabDatas;
        std::string getText() const override;
    };

    Ref<TabMenuGroupWidget> mainTabs, subTabs;
    Ref<SceneObject> refreshing; // shown while a page is on its way
    Ref<SmartGrid> grid;         // BringBackListItem
    Ref<Button> Btn_PrevPage, Btn_NextPage;
    Ref<Label> page, remainCount;
    Ref<BringBackItemDesc> itemDesc;
    Ref<BringBackPetDesc> petDesc;
    Ref<BringBackVehicleDesc> vehicleDesc;
    Ref<BringBackConfirmWindow> confirm;

    void ShowBringBackConfirm(const BringBackElem& elem);
    void RefreshList(int32_t newPage);
    void RefreshGrid();
    void OnPrevPage() { turn(-1); } // not while another one is on its way
    void OnNextPage() { turn(1); }

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    std::shared_ptr<BringBackEventHandler> event() const; // null once it is over
    void OnMainTabChanged(const MainTabData& tab);
    void OnSubTabChanged(const SubTabData& tab);
    void turn(int32_t pages);
    void showPage(const NetMsg::BringBackList& list, int32_t newPage);
    void setRefreshing(bool isOnItsWay);
    void restored(uint64_t uid);

    uint64_t eventId_ = 0;
    int32_t page_ = 0; // from 0
    int32_t searchClass_ = 0;
    std::vector<BringBackElem> elems_; // of this page
};

} // namespace game
