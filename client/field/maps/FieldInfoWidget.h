#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/field/maps/MinimapListStore.h"
#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

class FieldData;
class FieldInfoListItem;
class NpcPointData;
class RegionMapWindow;
struct FieldBossInfo;

// What there is in a field: bosses and monsters on one tab, shops and things to gather on the other. A click
// on a row shows it on the map of the RegionMapWindow above, its button sends the hero there.
class FieldInfoWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<Label> tmp_fieldname;
    Ref<Label> title; // the selected tab's text
    Ref<SmartGrid> infoListGrid;
    Ref<TabMenu> Tab_Monster, Tab_Npc; // a click also opens the list
    Ref<Image> pkMark;

    void Set(const FieldData& fieldData);
    void setEntityList(const MinimapListStore::List& list); // of the battle in that field

    // A line of the list: an NPC or a boss, whichever is set.
    struct ListItem {
        std::shared_ptr<const NpcPointData> npcPoint;
        std::shared_ptr<const FieldBossInfo> boss;
    };
    const std::vector<ListItem>& list() const { return _list; }

    int32_t count() const override { return static_cast<int32_t>(_list.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void DoInvalidate() override;
    bool Close() override;
    COMPONENT

private:
    void RefreshList();
    void listMonsters();
    void listOthers();
    void OnTabChanged();
    void OnSelect(const FieldInfoListItem& item);
    void OnMoveTo(const FieldInfoListItem& item);
    void OnInfo(const FieldInfoListItem& item);
    RegionMapWindow* window() const;

    TabMenuGroup tabs_;
    std::vector<ListItem> _list;
    const FieldData* _fieldData = nullptr;
    std::string _bossFieldId; // the field of these bosses
    std::vector<std::shared_ptr<const FieldBossInfo>> _bosses;
};

} // namespace game
