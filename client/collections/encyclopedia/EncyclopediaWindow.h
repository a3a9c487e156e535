#pragma once

#include <string>

#include "client/inventory/sources/AcquirableListWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/encyclopedia/IEncyclopediaTable.h"

namespace game {

class EncyclopediaDetailWidget_Equip;
class EncyclopediaDetailWidget_Item;
class EncyclopediaDetailWidget_PVC;
class TabMenuGroupWidget;
enum class ItemType : int32_t;

// Where to get a thing, over the window. It goes with the player.
class EncyclopediaSources : public AcquirableListWidget {
public:
    void onMessage(std::string_view name, const std::any&) override { // "Hide", from the line that was tapped
        if (name == "Hide") object()->setActive(false);
    }
    COMPONENT
};

// All that there is in the game: pets, vehicles, costumes, equipment and other things, and where to get them.
class EncyclopediaWindow : public WidgetWindow {
public:
    class MainTabData; // one kind of things
    class SubTabData;  // a category of them

    Ref<TabMenuGroupWidget> tabs, subtabs;
    Ref<Button> Btn_Filter; // names the chosen part of the category, and offers the others
    Ref<SceneObject> filterPanel;
    Ref<SmartGrid> subfilters; // in it, over the list until one is chosen
    Ref<SmartGrid> itemListGrid;
    Ref<EncyclopediaDetailWidget_PVC> detailPVC;
    Ref<EncyclopediaDetailWidget_Equip> detailEquip;
    Ref<EncyclopediaDetailWidget_Item> detailItem;
    Ref<SceneObject> empty; // in place of these when there is nothing
    Ref<EncyclopediaSources> acquirableList;

    const IEncyclopediaData* selectedData() const { return selectedData_; } // null for none
    const std::string& selectedFilter() const { return selectedFilter_; }   // empty for none

    void OnSubFilterChanged(const std::string& filter);
    void OnSelected(const IEncyclopediaData& entry);

    // Shows where players get the item: a list over the window, or a toast when there is no way.
    void ShowAcquirablesItem(ItemType itemType);
    void ShowAcquirablesPet(const std::string& petType);
    void ShowAcquirablesVehicle(const std::string& vehicleType);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnMainTabChanged(const MainTabData& mainTab);
    void OnSubTabChanged(const SubTabData& subTab);
    void buildFilteredDatas();
    void showFilters(const std::vector<std::string>& filters);
    void showAcquirables(bool hasAny);

    const MainTabData* lastSelectedMainTab_ = nullptr;
    IEncyclopediaTable::Entries entries_;
    std::string selectedFilter_;
    const IEncyclopediaData* selectedData_ = nullptr;
};

} // namespace game
