/*
 * Fills one row of an area list and passes clicks on to whoever set it. Set stores the point and
 * callback, then calls showPoint, where each kind of row looks up its own tables by race or
 * resource id.
 */
#include "client/hud/control/areas/AreaItem.h"

#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/spawns/SpawnInfoTable.h"

namespace game {

AUTHORED(AreaItem, Component, m_itemIcon, m_itemName, m_selected)
AUTHORED(AutoBattleItem, AreaItem, m_itemLevel)
AUTHORED(AutoCollectItem, AreaItem)

void AreaItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        // The callback's answer sets the tick, so it can refuse a choice; without one a click
        // changes nothing.
        if (m_onSelect) m_selected->setActive(m_onSelect(*this));
    });
}

void AreaItem::Set(int32_t newIndex, std::shared_ptr<NpcPointData> newPoint, bool selected,
                   OnSelect onSelect) {
    index = newIndex;
    point = std::move(newPoint);
    m_onSelect = std::move(onSelect);
    m_selected->setActive(selected);
    showPoint();
}

static void showIcon(Image* icon, const TexturePath* path) {
    // Without a path the icon is hidden, so a reused row does not keep an old picture.
    EngineHelper::setActive(icon, path);
    if (path) GUIHelper::setSprite(icon, *path);
}

// Reads fieldId, which therefore has to be set before Set is called.
void AutoBattleItem::showPoint() {
    m_itemName->setText(MonsterDescTool::BuildName(point->race));
    const auto* const spawns = Data::GetTable<SpawnInfoTable>();
    const SpawnInfoData* const spawn = spawns ? spawns->find(fieldId, point->race) : nullptr;
    const ChrData* const character = Data::GetTable<ChrTable>()->Get(point->race);
    showIcon(m_itemIcon, character ? &character->chricon() : nullptr);
    if (!spawn && point->level < 1) return m_itemLevel->setText("??");
    GUIHelper::setLevel(m_itemLevel, spawn ? spawn->level : point->level);
}

void AutoCollectItem::showPoint() {
    const auto* const resources = Data::GetTable<ResourceTable>();
    const ResourceData* const resource = resources ? resources->Get(point->resourceId) : nullptr;
    showIcon(m_itemIcon, resource ? &resource->icon : nullptr);
    m_itemName->setText(ItemDescTool::BuildName(std::string_view(point->resourceId)));
}

} // namespace game
