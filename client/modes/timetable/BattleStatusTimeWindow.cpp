/*
 * Lists the current battles as rows of a grid and leads to the one that is tapped. A change of the
 * battle times redraws the window or, with none left, closes it. DoInvalidate() gathers the
 * entries, replaces the end time of the guild season by the one the server gives for its phase,
 * and hands them to the rows. The helpers further down turn an entry into its title, its countdown
 * and its colour.
 */
#include "client/modes/timetable/BattleStatusTimeWindow.h"

#include <algorithm>

#include "client/modes/BattleMenu.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/links/GuildWay.h"
#include "core/log/Logger.h"
#include "data/combat/BattleStatusTimeTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/guild/CastlePhase.h"
#include "messages/guildbattles/GuildPvP.h"

namespace game {

using enum ContentType;
using Info = BattleStatusTimes::Info;

AUTHORED(BattleStatusTimeWindow, WidgetWindow, rows<BattleStatusTimeItem>(grid))
AUTHORED(BattleStatusTimeItem, Component, icon, nameTxt, timeTxt, colorBase, colorDeadline)

// --- The window ---

void BattleStatusTimeWindow::onEnable() {
    listen(BattleStatusTimes::changed, [this] {
        if (BattleStatusTimes::GetCount() == 0) return void(Close());
        Invalidate();
    });
}

void BattleStatusTimeWindow::Show(bool show) {
    WidgetWindow::Show(show);
    // Scrolls to the last row. The count is tested because an empty list would give position -1.
    if (show && BattleStatusTimes::GetCount() > 0) grid->setPos(BattleStatusTimes::GetCount() - 1);
}

void BattleStatusTimeWindow::DoInvalidate() {
    std::vector<Info> all;
    for (const auto& [type, info] : BattleStatusTimes::timeInfos())
        all.push_back(type == Battle_GuildPvP ? withPhaseEnd(info) : info);
    grid->SetData<BattleStatusTimeItem>(all, [this](const Info& info, BattleStatusTimeItem& row) {
        row.Set(info);
        // The handler holds its own copy of the entry, since the vector is gone by the time of a
        // tap.
        onClick(&row, [=, this] { goTo(info.contentType, info.targetId); });
    });
}

// The season with the end of its phase, for which the server is asked once in each phase. The end time is a
// part of the comparison, because the same phase comes again in each season.
Info BattleStatusTimeWindow::withPhaseEnd(Info season) {
    if (asked_.phase != season.phase || asked_.endTime != season.endTime) {
        // Both are set before the request, so a redraw that comes before the reply does not ask
        // again and shows the known values meanwhile. The reply changes season_ alone: were it
        // written to asked_ too, the comparison above could fail on the next redraw and ask anew.
        asked_ = season_ = season;
        fetch(this, NetMsg::GetGuildPvPRanking(), [this](const NetMsg::GetGuildPvPRanking::Result& reply) {
            season_.phase = static_cast<int32_t>(reply.phase);
            season_.endTime = reply.phaseEndSec;
            Invalidate();
        });
    }
    return season_;
}

// Opens the way to a battle. There is none to a boss of the open world.
void BattleStatusTimeWindow::goTo(ContentType content, const std::string& fieldId) {
    Logger::Info(format("OnClick, contentType:{0}", content));
    // A refused entry leaves the window open.
    if (!ContentLocks::mayEnter(content)) return;
    if (content == Battle_GuildPvP) {
        leadToGuildPage("pvp");
    } else if (content == Battle_Castle) {
        leadToGuildPage("castlebattle");
    } else if (content != Battle_FieldBoss) {
        BattleMenu::Open(content, fieldId);
    }
    Close();
}

// --- What is on now ---

namespace {

// The two guild battles have a title for each phase, the others one for the type. Phase 2 of the
// castle battle takes "_Proceeding" after the type's text; a phase outside the list, such as 4 or
// -1, gives an empty title instead of a read past its end.
std::string titleOf(const Info& info) {
    const auto withPhase = [&](std::initializer_list<const char*> phases) {
        const bool isKnown = info.phase >= 0 && info.phase < std::ssize(phases);
        return isKnown ? toText(info.contentType) + phases.begin()[info.phase] : std::string();
    };
    const std::string key =
        info.contentType == Battle_GuildPvP ? withPhase({"_InBattle", "_Closing", "_OffSeason"})
        : info.contentType == Battle_Castle ? withPhase({"_Bidding", "_Prepase", "_Proceeding", "_BidRemain"})
                                            : toText(info.contentType);
    return key.empty() ? "" : textOf("BattleStatusTimeWindow", key);
}

// The level is the highest among the spawns of the field: 40, 55 and 50 give 55. If it stays 0,
// the name stands alone.
std::string bossOf(const Info& info) {
    int32_t level = 0;
    for (const SpawnInfoData* const each : Data::SpawnInfoTable()->getListOfField(info.targetId.get()))
        level = std::max(level, each->level);
    const std::string name = MonsterDescTool::BuildName(RaceType(info.raceType.get()));
    return level > 0 ? format("Lv.{0} {1}", level, name) : name;
}

// The present or next round of a battle's day, from 1.
int32_t roundOf(const Info& info) {
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const PeriodOfDay* const period =
        Data::FieldInfoTable()->GetNearestPeriod(info.targetId.get(), seconds, day);
    // Rounds count from 0 in the table, so round 2 is shown as 3. Without a period it is 1.
    return period ? period->round + 1 : 1;
}

std::string nameOf(const Info& info) {
    const std::string title = titleOf(info);
    if (info.contentType == Battle_WorldBoss) return format("{0} - {1}", title, bossOf(info));
    if (info.contentType == Battle_ShowDownSingle) return format("{0} {1}round", title, roundOf(info));
    return title;
}

// Whether the server tells when it ends, as a moment. All others have opening hours.
bool isToldByServer(ContentType type) {
    return type == Battle_GuildPvP || type == Battle_Castle || type == Battle_FieldBoss;
}

// For battles whose end is a moment, the distance from now counts: 450 seconds left is a deadline,
// exactly 600 is not yet. For the others the first test alone decides, on the bare value of
// endTime.
bool isDeadline(const Info& info) {
    constexpr uint32_t last = 600; // seconds
    return info.endTime < last ||
           (isToldByServer(info.contentType) && info.endTime - TimeUtil::GetCurrentUSec() < last);
}

void showTime(Label& label, const Info& info) {
    if (isToldByServer(info.contentType)) {
        // In these two phases nothing is being fought, so the same endTime is shown as the wait
        // until entry and not as the time left.
        const bool isPause =
            (info.contentType == Battle_GuildPvP && info.phase == int(GuildPvPSeasonPhase::OffSeason)) ||
            (info.contentType == Battle_Castle && info.phase == int(CastlePhase::Result));
        return isPause ? UITimeUpdater::SetBeforeEntryTime(&label, info.endTime, false)
                       : UITimeUpdater::SetRemainTimeToEnd(&label, info.endTime, false, false);
    }
    // Opening hours are taken from the field table by the second and day of now; endTime plays no
    // part here.
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const auto times = Data::FieldInfoTable()->GetRemainSecsToStart(info.targetId.get(), seconds, day);
    if (times)
        UITimeUpdater::SetBeforeEntryTime(&label, times->inPeriod, times->secsToStart, times->secsToEnd,
                                          false);
}

} // namespace

void BattleStatusTimeItem::Set(const Info& info) {
    const auto* const look = Data::GetTable<BattleStatusTimeTable>()->Get(toText(info.contentType));
    if (look) GUIHelper::setSprite(icon, look->icon);
    nameTxt->setText(nameOf(info));
    showTime(*timeTxt, info);
    // Set in both cases, so that a row which was red returns to its base colour with another
    // entry.
    timeTxt->color = isDeadline(info) ? colorDeadline : colorBase;
}

} // namespace game
