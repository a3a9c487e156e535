/*
 * Draws a page of dungeons that a guild can open: the tiles, the details of the selected one and
 * the buttons to open or enter it. A derived class supplies the fields, their status and the
 * requests; the page itself keeps only the selection and the character for whom it last loaded.
 * Showing the page or a change of character loads the data, and a routine repeats this while the
 * selected dungeon is active. DoInvalidate() settles the selection first, then draws the tiles and
 * at last the details.
 */
#include "client/guild/dungeons/GuildDungeonPage.h"

#include <algorithm>

#include "client/battle/presentation/effects/EffectAutoDestroy.h"
#include "client/guild/dungeons/GuildRaidStoneWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/math/ToInteger.h"
#include "core/time/TimeStringUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/presentation/ImgTable.h"

namespace game {

using State = GuildDungeonStatus::State;
// Given to checkAuthority() in offerWays(), which decides by it between the real button for
// opening and the fake one.
constexpr auto mayOpen = GuildMemberType::Elder;

AUTHORED(GuildDungeonPage, GuildPage, rows<GuildDungeonItemWidget>(grid), tmp_NameTxt, tmp_DescTxt, raidStone,
         ready, inCooltime, battle, tmp_duration, tmp_remainTimeToReset, tmp_remainTimeToPlay,
         tmp_participants, Btn_Create, Btn_Enter, Btn_Enter_Fake, fxCreate, fxSummoned)
AUTHORED(GuildDungeonItemWidget, Component, img, tmp_NameTxt, activated, locked, summonable, bg_selected,
         tmp_remainTime)

static const FieldInfoData* infoOf(const FieldData& field) {
    // Callers have to expect null for a field that has no entry there.
    return Data::FieldInfoTable()->Get(field.id);
}

// --- Open and closed ---

void GuildDungeonPage::onCreate() {
    onClick(
        Btn_Create, [this] { OnCreate(); }, "raid_summon");
    onClick(
        Btn_Enter, [this] { OnEnter(); }, "raid_join");
    // The tap itself does nothing; the refusals come from the conditions that offerWays() sets on
    // this button.
    onClick(Btn_Enter_Fake, [] {});
}

void GuildDungeonPage::onEnable() {
    GuildPage::onEnable();
    start(watchPlayers());
}
Routine GuildDungeonPage::watchPlayers() {
    for (;;) {
        co_await seconds(10);
        // The state is looked at after each wait, so the routine asks nothing while the selected
        // dungeon is closed and resumes by itself once it is active.
        if (guild() && selected_ && statusOf(*selected_).state == State::Activated) load();
    }
}

void GuildDungeonPage::Show(bool show) {
    if (show) {
        grid->setPos(0);
        // Otherwise the effect of an earlier opening could still be seen when the page is shown
        // again.
        fxCreate->setActive(false);
        loadAnew();
    }
    GuildPage::Show(show);
}
// After a lost line the player comes back as a new character, and nobody tells what has begun meanwhile.
void GuildDungeonPage::loadAnew() {
    // Noted before the request, so that a redraw finds the same character and does not load once
    // more.
    loadedAs_ = Session::instance()->teamInfo;
    load();
}
bool GuildDungeonPage::Close() {
    // Without a selection the routine stops asking, and the next drawing begins with the first
    // field.
    selected_ = nullptr;
    return GuildPage::Close();
}

std::string GuildDungeonPage::Build(const std::string& key) {
    return selected_ ? FieldDescTool::buildDungeonDesc(key, selected_->id) : "";
}

// --- The fields ---

void GuildDungeonPage::SetSelected(const FieldData& field) {
    // Only the pointer is kept, so the field must live on, as those of the data tables do. One
    // that is not among fields() is replaced by the first at the next redraw.
    selected_ = &field;
    Invalidate();
}

// Selects a dungeon. For a closed one the reason is told, but it can still be looked at.
void GuildDungeonPage::choose(const FieldData& field) {
    const FieldInfoData* const info = infoOf(field);
    // A field without info counts as still in development. This is tested before the level, so
    // just one reason is told. For a required level of 5, a guild of level 4 gets the message
    // below and one of level 5 does not.
    if (!info || info->isDevelopState()) {
        Toast::ShowMsg(Toast::Key("contents.locked.develop"));
    } else if (guild() && guild()->Level() < info->reqGuildLevel) {
        Toast::ShowMsg(Toast::KeyWithParam("guildraid.reqlevel", {info->reqGuildLevel}));
    }
    SetSelected(field);
}

void GuildDungeonPage::DoInvalidate() {
    const auto shown = guild();
    const auto all = fields();
    // front() below needs a list that is not empty.
    if (!shown || all.empty()) return;
    // If the earlier character is gone, lock() gives null, which differs from the new one, and the
    // page loads again.
    if (loadedAs_.lock() != Session::instance()->teamInfo) loadAnew();
    // Covers both a selection that is still null and one that is no longer listed.
    if (!std::ranges::count(all, selected_)) selected_ = all.front();
    grid->SetData<GuildDungeonItemWidget>(
        all, [this, shown](const FieldData* field, GuildDungeonItemWidget& tile) {
            const FieldInfoData* const info = infoOf(*field);
            const GuildDungeonStatus status = statusOf(*field);
            tile.Set(field->id, status, field == selected_);
            // Asks for a redraw when the running time is over, so that the tile does not keep an
            // outdated state. An empty one has no time running.
            if (status.state != State::Empty)
                InvalidateAt(status.state == State::Activated ? status.playEnd : status.restEnd);
            tile.locked->setActive(!info || info->isDevelopState() || shown->Level() < info->reqGuildLevel);
            // Where openings are counted, from 0 upwards, the tile ignores the sky-light. With -1
            // the guild must have the required amount.
            const bool countsOpenings = status.openings >= 0; // that says enough
            tile.summonable->setActive(status.state == State::Empty &&
                                       (countsOpenings || (info && shown->hasSkylight(info->reqSkylight))));
            onClick(&tile, [this, field] { choose(*field); });
        });
    // selected_ is one of the listed fields by now and can be dereferenced.
    showSelected(*shown);
}

void GuildDungeonItemWidget::Set(const std::string& fieldId, const GuildDungeonStatus& status,
                                 bool isSelected) {
    GUIHelper::setSprite(img, Data::ImgTable()->getFieldImg(fieldId));
    tmp_NameTxt->setText(status.name);
    activated->setActive(status.state == State::Activated);
    bg_selected->setActive(isSelected);
    // A countdown from an earlier drawing has to end, because two of the branches below put a
    // fixed text into the same label.
    UITimeUpdater::Stop(tmp_remainTime);
    if (status.state != State::Empty) {
        const uint32_t until = status.state == State::Activated ? status.playEnd : status.restEnd;
        UITimeUpdater::SetRemainTime(tmp_remainTime, until, false, false);
    } else if (status.openings >= 0) {
        tmp_remainTime->setText(textOf("GuildWindow", "cooltime.remaincount", {status.openings}));
    } else {
        const FieldInfoData* const info = Data::FieldInfoTable()->Get(fieldId);
        tmp_remainTime->setText(textOf("guilddungeons", "price", {info ? info->reqSkylight : 0}));
    }
}

// --- The chosen one ---

void GuildDungeonPage::showSelected(const DataStore::Guild& guild) {
    const FieldInfoData* const info = infoOf(*selected_);
    if (!info) return;
    const GuildDungeonStatus status = statusOf(*selected_);
    const bool isOpen = status.state == State::Activated;
    tmp_NameTxt->setText(status.title);
    tmp_DescTxt->setText(status.about);
    raidStone->Set(*guild.info, *info, isOpen);
    tmp_duration->setText(
        TimeStringUtil::GetTimeString(toInteger<int32_t>(info->duration), TimeStringUtil::fmtStr.plain));
    UITimeUpdater::SetRemainTime(tmp_remainTimeToReset, status.restEnd, false, false);
    UITimeUpdater::SetRemainTime(tmp_remainTimeToPlay, status.playEnd, false, false);
    GUIHelper::setRate(tmp_participants, status.players, status.places);
    // ready and battle exclude each other, while inCooltime comes on top of ready: a resting
    // dungeon switches on both.
    ready->setActive(!isOpen);
    inCooltime->setActive(status.state == State::InCooltime);
    battle->setActive(isOpen);
    fxSummoned->setActive(isOpen);
    offerWays(guild, *info, status);
    showMore(status);
}

void GuildDungeonPage::offerWays(const DataStore::Guild& guild, const FieldInfoData& info,
                                 const GuildDungeonStatus& status) {
    const Refusals& says = refusals();
    const bool isOfficer = checkAuthority(mayOpen);
    // canOpen() also holds for an active dungeon with openings left: with 1 it can be opened
    // again, with 0 or -1 it cannot.
    offer(Btn_Create, isOfficer, need(!info.isDevelopState(), "contents.locked.develop"),
          need(status.canOpen(), says.incooltime),
          need(guild.hasSkylight(info.reqSkylight), says.insufficientstones),
          need(guild.Level() >= info.reqGuildLevel, says.reqlevel, {info.reqGuildLevel}));
    // The last condition is never met, so whoever sees this button is refused even when the
    // dungeon could be opened.
    offer(Btn_Enter_Fake, !isOfficer, need(status.canOpen(), says.incooltime), need(false, says.notmaster));
    // The dungeon's state plays no part here, so enter() of the derived class has to cope with one
    // that is not active.
    offer(Btn_Enter, true, need(CurrentBattle::isInField(), "notinfield"));
}

void GuildDungeonPage::OnCreate() {
    const auto shown = guild();
    const FieldInfoData* const info = selected_ ? infoOf(*selected_) : nullptr;
    if (!shown || !info) return;
    // The stock may have changed since the button was drawn, so it is compared again before the
    // request.
    if (!shown->hasSkylight(info->reqSkylight)) return Toast::ShowMsg(Toast::Key("guildraid.notenoughstone"));
    if (ContentLocks::get().GetLock(content(), true) == ContentLocks::LockType::None) open(*selected_);
}
void GuildDungeonPage::OnEnter() {
    if (selected_ && ContentLocks::get().GetLock(content(), true) == ContentLocks::LockType::None)
        enter(*selected_);
}

void GuildDungeonPage::opened() {
    fxCreate->setActive(true);
    // The effect is hidden at its end and not destroyed, so fxCreate can be switched on again for
    // the next opening.
    EffectAutoDestroy::Init(fxCreate, EffectAutoDestroy::Then::Hide);
    Invalidate();
}

} // namespace game
