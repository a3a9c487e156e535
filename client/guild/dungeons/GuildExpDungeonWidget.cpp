/*
 * Supplies the page of guild dungeons with the fields of the guildExpDungeons table, their status
 * and the requests to open and enter them. expDungeons_ holds the entries from the server, and one
 * field can have several: statusOf() counts those created today and looks for one that is active.
 * load() replaces the whole list, while open() puts in the one entry it gets back. Both then
 * redraw, and the page asks statusOf() again.
 */
#include "client/guild/dungeons/GuildExpDungeonWidget.h"

#include <algorithm>

#include "client/news/IngamePushManager.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "core/time/IsToday.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/parameters/GameParameters.h"
#include "messages/guildbattles/GuildExpDungeons.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildExpDungeonWidget, GuildDungeonPage, tmp_remainCount)

static const GuildParameters& rules() {
    return Data::GameParameters()->guildParameters;
}

const GuildDungeonPage::Refusals& GuildExpDungeonWidget::refusals() const {
    // Static, because a reference to it is handed out.
    static constexpr Refusals says{"guildexpdungeon.incooltime", "createguildexpdungeon.insufficientstones",
                                   "guildexpdungeon.reqlevel", "createguildexpdungeon.notmaster"};
    return says;
}

// Loads the list again when another member opens a dungeon.
void GuildExpDungeonWidget::onEnable() {
    GuildDungeonPage::onEnable();
    listen(IngamePushManager::pushed, [this](PushType type, const IngamePushManager::Subject&) {
        if (type == PushType::Guild_ExpDungeonOpen) load();
    });
}

void GuildExpDungeonWidget::load() {
    // The list about to be fetched covers what these notices announce, so they are removed without
    // waiting for the reply.
    IngamePushManager::Remove(PushType::Guild_ExpDungeonOpen);
    IngamePushManager::Remove(PushType::Guild_ExpDungeonClose);
    fetch(this, GetGuildExpDungeonList(), [this](const GetGuildExpDungeonList::Result& reply) {
        expDungeons_.assign(reply.list.begin(), reply.list.end());
        // The searches below dereference each entry without a test, so null ones must not stay.
        std::erase(expDungeons_, nullptr);
        Invalidate();
    });
}

// --- The dungeons ---

std::vector<const FieldData*> GuildExpDungeonWidget::fields() const {
    std::vector<const FieldData*> all;
    const FieldInfoTable& infos = *Data::FieldInfoTable();
    for (const auto& each : *Data::FieldTable()->guildExpDungeons) {
        // Fields without info are left out, which is why the sort below can use the result of
        // Get() unchecked.
        if (infos.Get(each->id)) all.push_back(each.get());
    }
    // Lowest required level first. The sort is stable, so levels 3, 1, 3 become 1, 3, 3 with the
    // two of level 3 still in the order of the table.
    std::ranges::stable_sort(all, {},
                             [&](const FieldData* field) { return infos.Get(field->id)->reqGuildLevel; });
    return all;
}

// Gives back the field's entries whether active or not, from today or earlier; the result is empty
// if there are none.
std::vector<GuildExpDungeonWidget::Dungeon> GuildExpDungeonWidget::findExpDungeonInfo(
    const std::string& fieldId) const {
    std::vector<Dungeon> found;
    std::ranges::copy_if(expDungeons_, std::back_inserter(found),
                         [&](const Dungeon& each) { return each->fieldId == fieldId; });
    return found;
}
GuildExpDungeonWidget::Dungeon GuildExpDungeonWidget::findAciveExpDungeonInfo(
    const std::string& fieldId) const {
    // The first active entry wins. Null means that none is active, and both statusOf() and enter()
    // test for it.
    const auto all = findExpDungeonInfo(fieldId);
    const auto found = std::ranges::find_if(all, [](const Dungeon& each) { return each->isActive(); });
    return found == all.end() ? nullptr : *found;
}
void GuildExpDungeonWidget::setInfo(const Dungeon& info) {
    // An entry with the same Id is replaced; kept twice, it would use up two openings in
    // statusOf(). info must not be null.
    std::erase_if(expDungeons_, [&](const Dungeon& each) { return each->Id == info->Id; });
    expDungeons_.push_back(info);
}

GuildDungeonStatus GuildExpDungeonWidget::statusOf(const FieldData& field) const {
    const Dungeon active = findAciveExpDungeonInfo(field.id);
    const auto all = findExpDungeonInfo(field.id);
    // The time of creation decides, not the state: a dungeon opened today and already over still
    // counts.
    const auto openedToday =
        std::ranges::count_if(all, [](const Dungeon& each) { return isToday(each->created); });
    GuildDungeonStatus status;
    status.name = status.title = FieldDescTool::buildFieldName(field.id);
    status.about = FieldDescTool::buildFieldDesc(field.id);
    // With 3 allowed per day and 1 opened today, 2 are left. The lower bound keeps surplus entries
    // from giving -1, which would tell the page that openings do not count here.
    status.openings = std::max(0, rules().maxExpDungeonPerDay - static_cast<int32_t>(openedToday));
    // Needs the openings from the line above; the pointer is null when no dungeon is active.
    status.state = GuildExpDungeonSchema::GetState(active.get(), status.openings);
    // Openings are counted by day, so the wait lasts until the next game day, whichever dungeon
    // was opened.
    status.restEnd = TimeUtil::getNextGameDayUsec();
    status.places = rules().maxGuildExpDungeonMemebers;
    // Without an active dungeon playEnd and players keep their 0.
    if (!active) return status;
    status.playEnd = active->PlayEndTime();
    status.players = active->curPlayers;
    return status;
}

void GuildExpDungeonWidget::showMore(const GuildDungeonStatus& status) {
    // The status comes from statusOf(), so the number is 0 or more and can be shown as it is.
    tmp_remainCount->setText(textOf("GuildWindow", "cooltime.remaincount", {status.openings}));
}

// --- What the player does ---

void GuildExpDungeonWidget::open(const FieldData& field) {
    CreateGuildExpDungeon request;
    request.fieldId = field.id;
    const auto answered = [this](const CreateGuildExpDungeon::Result& reply) {
        // Goes into the list before opened() redraws, so that the new dungeon is already found as
        // the page is drawn.
        if (reply.info) setInfo(reply.info);
        opened();
    };
    ask(this, request, answered, [this](const ReqError&) { load(); }); // it may be open all the same
}

void GuildExpDungeonWidget::enter(const FieldData& field) {
    const Dungeon active = findAciveExpDungeonInfo(field.id);
    // The page offers its button for entering whatever the state, so a tap without an active
    // dungeon ends here.
    if (!active) return;
    EnterGuildExpDungeonBattle request;
    // The entry's own Id is sent, since the field id alone would not tell several openings apart.
    request.dungeonId = active->Id;
    ask(this, request, [](const EnterGuildExpDungeonBattle::Result&) {
        if (IMainUI::instance) IMainUI::instance->openMainMenu();
    });
}

} // namespace game
