#include "client/modes/dungeons/ResourceDungeonWindow.h"

#include <algorithm>
#include <cmath>

#include "client/modes/WaitAgain.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/points/NpcPointData.h"

namespace game {

using namespace NetMsg;

AUTHORED(ResourceDungeonWindow, DungeonListWindow, rows<ResourceDungeonStage>(stageList), dungeonStatus,
         dungeonQueueTicket, dungeonCounts, waiting, within(starting, startTimeLabel), Btn_Leave)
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
                                                 onClick(&row, [this, each] { OnSelect(*each); });
                                             });
}

// --- Open and closed ---

void ResourceDungeonWindow::onCreate() {
    DungeonListWindow::onCreate();
    onClick(Btn_Leave, [this] { OnLeave(); });
    listen(GameClient::connectionLost, [this] { backInLine(); });
}

void ResourceDungeonWindow::hear(bool listens) {
    GameClient* const client = GameClient::Instance;
    if (!client) return;
    client->SubscribePacket(this, &ResourceDungeonWindow::onPlace, listens);
    client->SubscribePacket(this, &ResourceDungeonWindow::setStarting, listens);
}

void ResourceDungeonWindow::Show(bool show) {
    counting_.stop();
    hear(show);
    if (show) {
        queueTicketNumber_ = 0;
        dungeonParticipants_ = -1;
        state_ = State::None;
    }
    DungeonListWindow::Show(show);
    if (show && selected()) OnSelect(*selected());
}

bool ResourceDungeonWindow::Close() {
    if (state_ == State::None) return DungeonListWindow::Close();
    DoLeave();
    return false;
}

// --- The chosen one ---

void ResourceDungeonWindow::OnSelect(const FieldData& field) {
    DungeonListWindow::OnSelect(field);
    DoSelect();
}
void ResourceDungeonWindow::SelectField(const FieldData& field) {
    DungeonListWindow::SelectField(field);
    if (isSelected(field)) DoSelect();
}
void ResourceDungeonWindow::DoSelect() {
    ResourceDungeon_GetStatus request;
    request.dungeonId = selected()->id;
    fetch(this, request, [this, asked = selected()](const ResourceDungeon_GetStatus::Result& reply) {
        if (asked != selected()) return;
        dungeonParticipants_ = reply.playingCount;
        if (state_ == State::None) queueTicketNumber_ = reply.waitingCount;
        Invalidate();
    });
}

void ResourceDungeonWindow::DoInvalidate() {
    DungeonListWindow::DoInvalidate();
    waiting->setActive(state_ == State::Waiting);
    starting->setActive(state_ == State::Starting);
    const float left = TimeUtil::GetRemainSeconds(startTime_);
    if (state_ == State::Starting)
        startTimeLabel->setText(toText(std::max(0, static_cast<int32_t>(std::ceil(left)))));
    dungeonStatus->setText(FieldDescTool::buildResourceDungeonStatus(dungeonParticipants_));
    GUIHelper::setInt(dungeonQueueTicket, queueTicketNumber_);
    Btn_Start->object()->setActive(selected() && state_ == State::None);
    Btn_Leave->object()->setActive(state_ != State::None);
    if (selected()) showStatus(dungeonCounts);
}

// --- The line ---

void ResourceDungeonWindow::setState(State state) {
    state_ = state;
    Invalidate();
}

void ResourceDungeonWindow::OnStart() {
    if (!selected() || !ContentLocks::mayEnter(content())) return;
    ResourceDungeon_StartBattle request;
    request.dungeonId = waitsFor_ = selected()->id;
    stayFor(BattleType::ResourceDungeon);
    ask(this, request, [this](const ResourceDungeon_StartBattle::Result&) { // onPlace hears it, too
        if (!isActive()) NetMsgExtension::Request(ResourceDungeon_Leave()); // he has gone away meanwhile
    });
}
void ResourceDungeonWindow::onPlace(const ResourceDungeon_StartBattle::Result& place) {
    queueTicketNumber_ = place.reservationNumber;
    setState(State::Waiting);
}

void ResourceDungeonWindow::setStarting(const ResourceDungeon_StartingNotify& notify) {
    startTime_ = notify.startTime;
    setState(State::Starting);
    counting_.stop();
    counting_ = start(countDown());
}
Routine ResourceDungeonWindow::countDown() {
    for (;; co_await seconds(1)) Invalidate();
}

// The server keeps his place for a while, until he asks for it.
void ResourceDungeonWindow::backInLine() {
    if (!isActive() || state_ == State::None) return;
    waitAgain<ResourceDungeonWindow>([](auto& window) { window.OnStart(); }, waitsFor_);
}

void ResourceDungeonWindow::OnLeave() {
    if (state_ != State::None) DoLeave();
}
void ResourceDungeonWindow::DoLeave() {
    ask(this, ResourceDungeon_Leave(), [this](const ResourceDungeon_Leave::Result&) {
        counting_.stop();
        setState(State::None);
        DoSelect();
    });
}

} // namespace game
