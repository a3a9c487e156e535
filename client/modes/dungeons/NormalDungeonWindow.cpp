/*
 * Fills the list of normal dungeons and the details of the selected one, and sends the request to
 * start it. The base class works with the content type, dungeons and reward ids given here. A
 * change of selection shows in DoInvalidate, which compares the player's level with the one the
 * dungeon needs and may switch the start button off; OnStart then asks the server with the id of
 * the selected field.
 */
#include "client/modes/dungeons/NormalDungeonWindow.h"

#include <algorithm>

#include "client/hud/guides/GameGuideMgr.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/parameters/GameParameters.h"
#include "messages/dungeons/NormalDungeon.h"

namespace game {

AUTHORED(NormalDungeonWindow, DungeonListWindow, rows<NormalDungeonStage>(stageList), recommendedLevel,
         tmp_reqLv, maxMemberCount, limitTime, enableColor, disableColor)
AUTHORED(NormalDungeonStage, DungeonStage, tmp_limitTime, pkMode)

ContentType NormalDungeonWindow::content() const {
    return ContentType::Battle_NormalDungeon;
}

std::vector<const FieldData*> NormalDungeonWindow::dungeons() const {
    std::vector<const FieldData*> all;
    for (const auto& each : *Data::FieldTable()->normalDungeons) all.push_back(each.get());
    return all;
}

// Gathers the rewards of all spawn points in the order in which they are first met, each id once.
// Points with A, B and then B, C give A, B, C. Without a selection the list is empty, and points
// without spawn data add nothing.
std::vector<std::string> NormalDungeonWindow::rewardIds() const {
    std::vector<std::string> ids;
    if (!selected()) return ids;
    for (const auto& point : selected()->spawns) {
        const SpawnInfoData* const spawn = point->spawnInfoData();
        if (!spawn) continue;
        for (const std::string& id : spawn->rewardIds) {
            if (!std::ranges::count(ids, id)) ids.push_back(id);
        }
    }
    return ids;
}

void NormalDungeonWindow::Show(bool show) {
    DungeonListWindow::Show(show);
    if (show) GameGuideMgr::judge(GameGuideType::Party);
}

void NormalDungeonWindow::showStages() {
    // The remaining time is asked for the content and the game day, not for a dungeon, so one text
    // serves all rows.
    const int32_t left = mine().GetTicketRemain(content(), TimeUtil::getGameDay());
    const std::string time = TimeStringUtil::GetTimeString(left, TimeStringUtil::fmtStr.plain);
    stageList->SetData<NormalDungeonStage>(dungeons(),
                                           [time, this](const FieldData* each, NormalDungeonStage& row) {
                                               row.Set(*each, isSelected(*each));
                                               row.tmp_limitTime->setText(time);
                                               row.pkMode->setActive(each->isPKArea());
                                               // The handler keeps the pointer to the field data,
                                               // so the table's entry must live as long as the row
                                               // can be clicked.
                                               onClick(&row, [this, each] { OnSelect(*each); });
                                           });
}

void NormalDungeonWindow::DoInvalidate() {
    DungeonListWindow::DoInvalidate();
    // A cast of null gives null, so the one check below covers both no selection and a field of
    // another kind.
    const auto* const dungeon = dynamic_cast<const NormalDungeonData*>(selected());
    if (!dungeon) return;
    GUIHelper::setLevel(recommendedLevel, dungeon->recommendedLevel);
    GUIHelper::setInt(maxMemberCount, Data::GameParameters()->dungeonMaxMember);
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(dungeon->id);
    // No entry in the table means no requirement, which is shown as a dash. With a needed level of
    // 30 and a player of level 25, the label says Lv.30 in disableColor and the start button goes
    // off.
    const int32_t needed = info ? info->reqGuildLevel : 0;
    const bool isReached = mine().level() >= needed;
    tmp_reqLv->setText(needed < 1 ? "-" : format("Lv.{0}", needed));
    tmp_reqLv->color = isReached ? enableColor : disableColor;
    showStatus(limitTime);
    const auto* const checks = Btn_Start->object()->get<ButtonHandler>();
    // A button that is off already keeps the message it was given for that; the one about the
    // level is set only where the button could still be pressed. A button without a handler counts
    // as pressable.
    if (!isReached && (!checks || checks->interactable()))
        GUIHelper::SetInteractable(Btn_Start, false, ToastKey("NormalDungeonWindow", "toastreqlevel"));
}

void NormalDungeonWindow::OnStart() {
    if (!selected() || !ContentLocks::mayEnter(content())) return;
    NetMsg::NormalDungeon_StartBattle request;
    request.dungeonId = selected()->id;
    ask(this, request);
}

} // namespace game
