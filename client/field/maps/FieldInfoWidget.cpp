/*
 * Lists what a field holds and lets the player look at it or go there. Set chooses the field and
 * setEntityList brings its bosses; both rebuild _list through RefreshList according to the
 * selected tab, and then invalidate the widget. DoInvalidate writes the texts and refreshes the
 * grid, which asks for each row by its index through the other Set. Clicks come back from the rows
 * as calls to OnSelect, OnMoveTo and OnInfo, which work on the RegionMapWindow above or on the
 * hero.
 */
#include "client/field/maps/FieldInfoWidget.h"

#include <algorithm>
#include <iterator>

#include "battle/entities/BossMark.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/field/maps/FieldInfoListItem.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/field/maps/RegionMapWindow.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FieldInfoWidget, WidgetBase, tmp_fieldname, title, rows<FieldInfoListItem>(infoListGrid),
         Tab_Monster, Tab_Npc, optional(pkMark))

void FieldInfoWidget::Set(const FieldData& fieldData) {
    // Runs once, at the first field. The monster tab is selected before the handler is set, so
    // this first selection doesn't reach OnTabChanged.
    if (tabs_.tabs.empty()) {
        tabs_.init({Tab_Monster, Tab_Npc});
        tabs_.setSelected(Tab_Monster);
        tabs_.OnTabChanged = [this](TabMenu&) { OnTabChanged(); };
    }
    // Compared before _fieldData is replaced. Only another field scrolls the list back to its top;
    // the same one set again keeps the player's place.
    const bool isOther = _fieldData != &fieldData;
    _fieldData = &fieldData;
    RefreshList();
    infoListGrid->SetData(this, false);
    if (isOther) infoListGrid->setPos(0);
    Invalidate();
}

void FieldInfoWidget::setEntityList(const MinimapListStore::List& list) {
    // The bosses are kept together with the field that was set when they came, so that
    // listMonsters can leave them out once another field is shown.
    _bossFieldId = _fieldData ? _fieldData->id.get() : "";
    _bosses.clear();
    for (const Entity* const each : list) {
        const auto* const mark = dynamic_cast<const BossMark*>(each);
        // Copies what the row needs from the mark, so the list doesn't depend on how long the
        // entity lives.
        if (mark) _bosses.push_back(std::make_shared<FieldBossInfo>(*mark));
    }
    RefreshList();
    Invalidate();
}

bool FieldInfoWidget::Close() {
    tabs_.setSelected(nullptr);
    return WidgetBase::Close();
}

// --- The rows ---

void FieldInfoWidget::RefreshList() {
    _list.clear();
    if (!_fieldData) return;
    // With no tab selected, as after Close, the monsters are listed.
    if (Tab_Npc->selected()) {
        listOthers();
    } else {
        listMonsters();
    }
}

void FieldInfoWidget::listMonsters() {
    if (_bossFieldId == _fieldData->id) {
        for (const auto& boss : _bosses) _list.push_back({nullptr, boss});
    }
    auto points = MinimapWidget::pointsOf(*_fieldData);
    std::erase_if(points, [](const auto& point) { return point->npcType != NpcType::MonsterSpawnArea; });
    // Stable, so points of the same level keep their order: levels 5, 3, 5 become 3, then the
    // first 5, then the second. Bosses were added before and stay on top.
    std::ranges::stable_sort(points, {}, [](const auto& point) { return point->level; });
    for (const auto& point : points) _list.push_back({point});
}

void FieldInfoWidget::listOthers() {
    const auto points = MinimapWidget::pointsOf(*_fieldData);
    // Goes through all points once for each kind, which groups the list: shops, then resources,
    // then fishing places.
    const auto add = [&](auto isWanted) {
        for (const auto& point : points) {
            if (isWanted(point->npcType)) _list.push_back({point});
        }
    };
    add(NpcPointDataUtil::IsShop);
    add([](NpcType type) { return type == NpcType::ResourceSpawnArea; });
    add([](NpcType type) { return type == NpcType::FishingSpawnArea; });
}

void FieldInfoWidget::Set(int32_t idx, SceneObject& obj, bool) {
    auto& row = obj.need<FieldInfoListItem>();
    // An index outside _list throws, so the grid has to be refreshed whenever _list has changed.
    // That is why RefreshList is followed by Invalidate.
    const ListItem& item = _list.at(static_cast<std::size_t>(idx));
    if (item.boss) {
        row.SetBoss(item.boss);
    } else {
        row.SetMonster(_fieldData->id, item.npcPoint);
    }
    row.onMoveTo = [this](FieldInfoListItem& each) { OnMoveTo(each); };
    row.onSelect = [this](FieldInfoListItem& each) { OnSelect(each); };
    row.onInfo = [this](FieldInfoListItem& each) { OnInfo(each); };
}

void FieldInfoWidget::DoInvalidate() {
    if (!_fieldData) return;
    GUIHelper::setText(tmp_fieldname, FieldDescTool::buildFieldName(_fieldData->id));
    GUIHelper::setText(title, (Tab_Monster->selected() ? Tab_Monster : Tab_Npc)->getText());
    EngineHelper::setActive(pkMark, _fieldData->pkMode);
    infoListGrid->Refresh(true);
}

// --- What the player does ---

RegionMapWindow* FieldInfoWidget::window() const {
    return getParent<RegionMapWindow>();
}

void FieldInfoWidget::OnTabChanged() {
    RefreshList();
    Invalidate();
    if (!object()->activeSelf()) {
        Show(true);
        for (const auto& effect : window()->widgetFadeInEffects) {
            if (effect) effect->Play();
        }
    }
    infoListGrid->setPos(0);
}

void FieldInfoWidget::OnSelect(const FieldInfoListItem& item) {
    window()->minimap->ShowTmpMark(MinimapMark::MarkType::TmpTarget, item.position(), 5);
}

void FieldInfoWidget::OnMoveTo(const FieldInfoListItem& item) {
    HeroController* const hero = HeroController::current();
    // Without a hero the map gets no target either, as nobody would walk there.
    if (!hero || !_fieldData) return;
    hero->Behave(std::make_shared<MoveToBehaviour>(_fieldData->id, item.position(), -1, false));
    window()->showTarget(item.position());
}

void FieldInfoWidget::OnInfo(const FieldInfoListItem& item) {
    // Empty for shops, for things to gather, and for monsters without spawn data; these get no
    // tooltip.
    const std::string id = item.spawnInfoId();
    if (!id.empty()) RegionMapWindow::ShowMonsterToolTip(id, item.object());
}

} // namespace game
