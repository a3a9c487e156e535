/*
 * Fills the list of gathering dungeons from the field table and shows what the chosen one yields.
 * A choice goes through the base class first, and then DoSelect acts on it, whether it came from a
 * click, from outside or from opening the window again. DoInvalidate lets the start button and the
 * counts follow the choice and the state of the line.
 */
#include "client/modes/dungeons/ResourceDungeonWindow.h"

#include <algorithm>

#include "data/craft/ResourceTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/points/NpcPointData.h"

namespace game {

AUTHORED(ResourceDungeonWindow, DungeonListWindow, rows<ResourceDungeonStage>(stageList), dungeonStatus,
         dungeonQueueTicket, dungeonCounts, waiting, within(starting, startTimeLabel, startCountImg),
         startCountSprites, Btn_Leave)
AUTHORED(ResourceDungeonStage, DungeonStage)

ContentType ResourceDungeonWindow::content() const {
    return ContentType::Battle_ResourceDungeon;
}

std::vector<const FieldData*> ResourceDungeonWindow::dungeons() const {
    std::vector<const FieldData*> all;
    for (const auto& each : *Data::FieldTable()->resourceDungeons) all.push_back(each.get());
    return all;
}

std::vector<std::string> ResourceDungeonWindow::rewardIds() const {
    std::vector<std::string> ids;
    if (!selected()) return ids;
    // Keeps each reward once, in the order of the points: rewards A, B, A give A, B. Points of
    // other kinds, and resources without a row in the table, add nothing.
    for (const auto& point : selected()->npcs) {
        const bool isResource =
            point->npcType == NpcType::Resource || point->npcType == NpcType::ResourceSpawnArea;
        const ResourceData* const row =
            isResource ? Data::GetTable<ResourceTable>()->Get(point->resourceId.get()) : nullptr;
        if (row && !std::ranges::count(ids, row->reward.get())) ids.push_back(row->reward);
    }
    return ids;
}

void ResourceDungeonWindow::showStages() {
    stageList->SetData<ResourceDungeonStage>(dungeons(),
                                             [this](const FieldData* each, ResourceDungeonStage& row) {
                                                 row.Set(*each, isSelected(*each));
                                                 // The pointer is copied into the handler, because
                                                 // the parameter is gone when the click comes.
                                                 onClick(&row, [this, each] { OnSelect(*each); });
                                             });
}

void ResourceDungeonWindow::Show(bool show) {
    LineWindow::Show(show);
    // The field is already selected, but passing it through OnSelect makes DoSelect run at each
    // opening.
    if (show && selected()) OnSelect(*selected());
}

void ResourceDungeonWindow::OnSelect(const FieldData& field) {
    DungeonListWindow::OnSelect(field);
    DoSelect();
}
void ResourceDungeonWindow::SelectField(const FieldData& field) {
    DungeonListWindow::SelectField(field);
    // The base class decides whether the field is taken, so this asks for the outcome first.
    if (isSelected(field)) DoSelect();
}

void ResourceDungeonWindow::DoInvalidate() {
    LineWindow::DoInvalidate();
    Btn_Start->object()->setActive(selected() && lineState() == State::None);
    if (selected()) showStatus(dungeonCounts);
}

} // namespace game
