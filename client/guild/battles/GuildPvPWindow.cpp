/*
 * Shows the player's guild its standing in the season together with the rooms of one selected
 * field, and leads into a room by creating one, queueing for one or picking one from the list.
 * load() asks for the ranking and for the rooms; each reply redraws its own part of the window.
 * The ranking lies in a static pointer, so a window opened later starts with the last one that
 * arrived. The three ways into a room meet in enter(), which needs a selected field and an
 * unlocked content.
 */
#include "client/guild/battles/GuildPvPWindow.h"

#include "client/modes/rooms/DungeonRoomListItem.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "messages/rooms/DungeonRoomList.h"

namespace game {

using namespace NetMsg;
using Phase = GuildPvPSeasonPhase;

AUTHORED(GuildPvPWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), guildNameRanking,
         phaseTxt, remainTimeToSeasonEnd, win, draw, lose, points, rows<DungeonRoomListItem>(roomList),
         Btn_Create, Btn_Join)

void GuildPvPWindow::Set(const GuildPvPWidget::Ranking& result) {
    // Keeps a copy, so the reply may go away afterwards. Being static, it redraws nothing: the
    // caller has to invalidate the window, as load() does.
    result_ = std::make_shared<GuildPvPWidget::Ranking>(result);
}

void GuildPvPWindow::onCreate() {
    BattleWindow::onCreate();
    // Both buttons send a request that names no dungeon; enter() fills in the selected field.
    onClick(Btn_Create, [this] { enter(DungeonRoomCreate()); });
    onClick(Btn_Join, [this] { enter(DungeonQueue_Enqueue()); });
    nameWaysToRooms(*Btn_Create, *Btn_Join);
}
void GuildPvPWindow::onEnable() {
    BattleWindow::onEnable();
    listen(DataStore::GuildPvPStateChanged, [this](Phase phase) { OnStateChanged(phase); });
    start(watchRooms());
    Logger::Debug("subscribeGuildPvPState True");
}
void GuildPvPWindow::onDisable() {
    BattleWindow::onDisable();
    Logger::Debug("subscribeGuildPvPState False");
}

void GuildPvPWindow::SelectField(const FieldData& field) {
    // Fields of another battle type leave the selection as it was.
    if (field.type != BattleType::GuildPvP) return;
    selected_ = &field;
    load();
}

void GuildPvPWindow::Show(bool show) {
    if (show && !selected_) { // at the game's end it closes after the tables
        const auto& fields = *Data::FieldTable()->guildPvPs;
        // Without an earlier choice the first field of the table is taken. If the table is empty,
        // selected_ stays null, nothing is loaded and enter() returns at once.
        if (!fields.empty()) selected_ = fields.front().get();
    }
    if (show && selected_) load();
    BattleWindow::Show(show);
}

void GuildPvPWindow::load() {
    fetch(this, GetGuildPvPRanking(), [this](const GuildPvPWidget::Ranking& reply) {
        // Has to come before Invalidate(), since DoInvalidate() reads result_.
        Set(reply);
        GuildPvPWidget::keep(reply);
        Invalidate();
    });
    loadRooms();
}

Routine GuildPvPWindow::watchRooms() {
    for (;;) {
        // The wait stands before the request, so the first one from here goes out five seconds
        // after the start. Until then the list comes from load().
        co_await seconds(5);
        loadRooms();
    }
}
void GuildPvPWindow::loadRooms() {
    if (!selected_) return;
    DungeonRoomGetList request;
    request.dungeonId = selected_->id;
    fetch(this, request, [this](const DungeonRoomGetList::Result& reply) {
        std::vector<std::shared_ptr<DungeonRoomInfo>> rooms(reply.rooms.begin(), reply.rooms.end());
        // The row callback dereferences its room, so null entries have to go first.
        std::erase(rooms, nullptr);
        roomList->SetData<DungeonRoomListItem>(
            rooms, [this](const std::shared_ptr<DungeonRoomInfo>& room, DungeonRoomListItem& row) {
                row.Set(*room, [this](const DungeonRoomInfo& chosen) { OnRoomListClicked(chosen); });
            });
    });
}

void GuildPvPWindow::OnStateChanged(Phase phase) {
    // A change to the battle phase loads ranking and rooms again. A change to another phase closes
    // the window; the message captures nothing of it and so can appear later.
    if (phase == Phase::InBattle) return load();
    askWhenFree([] { MessageWindow::ShowOk("guildpvp.notbattlephase"); });
    OnCloseClicked();
}

// --- What is shown ---

void GuildPvPWindow::DoInvalidate() {
    const auto guild = DataStore::instance().getMyGuild();
    const std::string name = guild ? *guild->info->guildName : std::string();
    // A rank of 0 or less counts as none: rank 3 is shown as "3", rank 0 as "-".
    const bool hasRank = result_ && result_->myGuildRank > 0;
    guildNameRanking->setText(
        textOf("flagseason", "guildrank", {name, hasRank ? toText(result_->myGuildRank) : "-"}));
    showSeason();
    if (!selected_) return;
    setTitle(selected_->id);
    setRule(selected_->id);
}

void GuildPvPWindow::showSeason() {
    // Until a ranking is there the phase is unknown, so the figures are dashes and both buttons
    // are disabled.
    if (!result_) {
        for (Label* const each :
             {win.get(), draw.get(), lose.get(), points.get(), remainTimeToSeasonEnd.get()})
            each->setText("-");
        phaseTxt->setText("");
        for (Button* const each : {Btn_Create.get(), Btn_Join.get()})
            GUIHelper::SetInteractable(each, false, ToastKey());
        return;
    }
    GUIHelper::setInt(win, result_->myGuildPvPWin, true);
    GUIHelper::setInt(draw, result_->myGuildPvPDraw, true);
    GUIHelper::setInt(lose, result_->myGuildPvPLose, true);
    GUIHelper::setInt(points, result_->myGuildPoint, true);
    phaseTxt->setText(textOf("guildpvpphases", result_->phase));
    UITimeUpdater::SetRemainTime(remainTimeToSeasonEnd, result_->phaseEndSec, false, false);
    for (Button* const each : {Btn_Create.get(), Btn_Join.get()})
        offer(each, true, need(result_->phase == Phase::InBattle, "guildpvp.notinbattlephase"));
}

// --- Into a room ---

template <class Request>
void GuildPvPWindow::enter(Request request) {
    if (!selected_ || ContentLocks::get().isLock_Battle(ContentType::Battle_GuildPvP, true)) return;
    // A room from the list brings its own dungeon, which is kept; the buttons bring none.
    if (request.dungeonId.empty()) request.dungeonId = selected_->id;
    // The callback holds a copy of the field id and no pointer to the window, so neither a new
    // selection nor a closed window disturbs it.
    const auto answered = [field = *request.dungeonId](const DungeonQueue_Enqueue::Result& room) {
        showRoom(room, field);
    };
    ask(WindowManager::instance(), request, answered); // the room is there in any case
}

// Joining a listed room is the same queue request as Btn_Join sends, only with the room named.
// Dungeon and difficulty are taken from the room, so that they agree with its id.
void GuildPvPWindow::OnRoomListClicked(const DungeonRoomInfo& room) {
    DungeonQueue_Enqueue request;
    request.dungeonId = room.dungeonId;
    request.difficulty = room.difficulty;
    request.roomId = room.roomId;
    enter(request);
}

} // namespace game
