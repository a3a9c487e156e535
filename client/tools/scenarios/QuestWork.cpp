/*
 * Does the steps of quests that are not done by walking about: it enters and leaves battles of the
 * menu, and strengthens, identifies, crafts or buys things. isWork tells whether a step belongs
 * here and has to hold before play, which chooses the routine for it. Battles go by the table of
 * entrances, which play, isWork and fight share. After play has led the hero in, fight is called
 * again and again while the battle lasts, and goBack once its result is shown. The work on things
 * reads the team and sends one request.
 */
#include "client/tools/scenarios/QuestWork.h"

#include <algorithm>

#include "client/hud/MainUI.h"
#include "client/hud/PopUps.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/hud/popups/deaths/ReviveChoicePopUp.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/BattleWindow.h"
#include "client/modes/ResultWindow.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/net/session/CurrentBattle.h"
#include "client/tools/scenarios/TestScenario_UpgradeSkill.h"
#include "client/ui/windows/WindowManager.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/quests/QuestTaskType.h"
#include "data/store/StoreTable.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "messages/craft/CraftItem.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/store/BuyItem.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"
#include "state/craft/Crafting.h"

namespace game {

using namespace NetMsg;

// --- Battles ---

namespace {

// The name of the button is a view, so it has to come from a literal, which outlives the routines
// that carry an entrance along.
struct Entrance {
    QuestTaskType task;
    BattleType battle;
    std::string_view start; // the button of its window
};
// A task with a row here counts as work in isWork, is entered by play and is recognised by fight.
// An empty button sends enter to the ticket instead of the menu.
constexpr Entrance entrances[] = {
    {QuestTaskType::ExpDungeon, BattleType::ExpDungeon, "Btn_Start"},
    {QuestTaskType::GeneralDungeon, BattleType::NormalDungeon, "Btn_Start"},
    {QuestTaskType::InfTowerDungeon, BattleType::InfTowerDungeon, "Btn_Start"},
    {QuestTaskType::DailyDungeon, BattleType::DailyDungeon, "Btn_GameStart"},
    {QuestTaskType::BossDungeon, BattleType::BossDungeon, "Btn_Create"},
    {QuestTaskType::ChaosDungeon, BattleType::ChaosDungeon, ""}, // a ticket leads there
};
// Null for a task that is no battle; fight and isWork rely on that.
const Entrance* entranceOf(QuestTaskType task) {
    const auto found = std::ranges::find(entrances, task, &Entrance::task);
    return found == std::end(entrances) ? nullptr : found;
}

Routine useTicket(TestScenarioBase& scenario) {
    const auto fields = Data::FieldTable()->GetAll();
    const auto found = std::ranges::find(fields, BattleType::ChaosDungeon, &FieldData::type);
    // Null when the table has no such field, or when the field is of another class. Then no ticket
    // is asked for.
    const auto* const field = found == fields.end() ? nullptr : dynamic_cast<const ChaosDungeonData*>(*found);
    if (!field) co_return;
    CreateTicketDungeon request;
    request.itemType = field->ticketType;
    // The answer carries the room, and showing it is what lets enter find the waiting room
    // afterwards.
    co_await scenario.Ask(request,
                          [](const DungeonQueue_Enqueue::Result& room) { showRoom(room, *room.dungeonId); });
}

Routine enter(TestScenarioBase& scenario, Entrance entrance) {
    if (entrance.start.empty()) {
        co_await useTicket(scenario);
    } else {
        BattleMenu::Open(entrance.battle, "");
        // The window needs a moment before its button can be looked up.
        co_await seconds(1);
        const WidgetWindow* const window = MainUI::instance->mainMenuWindow()->GetBattleWindow();
        SceneObject* const start = window ? window->object()->find(entrance.start) : nullptr;
        co_await scenario.Click(start ? start->get<Button>() : nullptr, 2);
    }
    // Some battles start at once, others lead to a waiting room with a start button of its own.
    const auto* const room = Scenes::find<DungeonWaitingRoom>();
    if (room) co_await scenario.Click(room->Btn_Start, 1);
    constexpr float longest = 30; // it may be closed, or his tickets are used up
    const double end = FrameLoop::time() + longest;
    // Leaving the open field counts as having entered. If that does not happen within 30 seconds
    // the routine simply ends, so the caller has to look where the hero is.
    co_await until([end] { return !CurrentBattle::isInField() || FrameLoop::time() > end; });
}

} // namespace

Routine QuestWork::goBack(TestScenarioBase& scenario) {
    const auto* const result = Scenes::find<ResultWindow>();
    const auto buttons = result ? result->object()->allInTree<Button>() : std::vector<Button*>();
    // Matched by the beginning of the name, so that one search serves windows whose buttons end
    // differently. Without a result window the list is empty and nothing is clicked.
    const auto found = std::ranges::find_if(
        buttons, [](const Button* each) { return each->object()->name.starts_with("Btn_Return"); });
    if (found != buttons.end()) co_await scenario.Click(*found, 3);
}

// Leaves by the popup that says who has fallen in the dungeon of a quest, as the menu with the exit is closed
// then.
static Routine leave(TestScenarioBase& scenario) {
    const std::string exit = "WindowManager/root/MainMenuWindow/ways/Btn_Exit";
    const auto& asked = MainUI::instance->popups->questDungeonDie;
    // The popup goes first, as the exit cannot be used while it is shown. With neither there, this
    // does nothing, and the next call of fight looks again.
    if (asked.isActive()) {
        co_await scenario.Click(asked.made()->btnReviveInField, 1);
    } else if (Scenes::findPath(exit)) { // a lost battle offers it after a moment
        co_await scenario.ClickBtns(false, 0, 1, {exit});
        co_await scenario.ClickYes();
    }
}

// Fights until the battle has brought what the hero came for, and leaves one that goes on.
Routine QuestWork::fight(TestScenarioBase& scenario, QuestTaskType type) {
    const Entrance* const entrance = entranceOf(type);
    HeroControlWidget* const control = MainUI::instance->heroControlWidget();
    // The step, not the battle, decides. With BossDungeon as the step he stays in a boss battle,
    // but leaves an ExpDungeon; a step without an entrance makes him leave as well.
    if (!entrance || entrance->battle != CurrentBattle::getBattleType()) {
        co_await leave(scenario);
    } else if (control && !control->autoBattle->selected()) {
        control->autoBattle->OnClick();
        co_await seconds(1);
        const auto* const areas = WindowManager::get<AutoBattleWindow>(false); // some dungeons have several
        if (areas && areas->isOpened()) co_await scenario.Click(areas->m_btnConfirm, 0);
    }
    // Keeps a caller that loops from looking in every frame, also when there was nothing to do.
    co_await seconds(1);
}

// --- Things ---

static Routine strengthen(TestScenarioBase& scenario) {
    const Inventory& bag = TestScenarioBase::teamInfo()->inventory;
    for (const auto& item : *bag.equips) {
        for (const ItemData* const stone : Data::LoadedTable<ItemTable>().getStrengthenStonesByStrengthenType(
                 item->data()->GetStrengthenType())) {
            // The first piece with a matching stone in the bag is taken, in the order of the
            // equipment.
            if (!bag.hasMaterial(static_cast<int32_t>(stone->id), 1)) continue;
            StrengthenItem request;
            request.itemId = item->Id;
            request.stone = stone->id;
            co_await scenario.Ask(request);
            // One request is enough for the step. The answer may also change the bag, so the loops
            // must not go on after it.
            co_return;
        }
    }
    // Reached when no piece has its stone; the text is passed in place of a button's path.
    co_await scenario.ClickBtns(true, 0, 0, {"nothing can be strengthened"});
}

static Routine identify(TestScenarioBase& scenario) {
    const Inventory& bag = TestScenarioBase::teamInfo()->inventory;
    IdentifyItem request;
    for (const auto* const items :
         std::initializer_list<const Inventory::Items*>{&bag.items, bag.equips.get()}) {
        for (const auto& item : *items) {
            // Each find replaces the one before, so the request names a single piece, the last
            // one. Equipment is searched second and therefore wins over other items.
            if (item->unidentified()) request.itemUids = std::vector{item->Id};
        }
    }
    co_await scenario.Ask(request);
}

// By a recipe that he knows. Those of events may be closed.
static Routine craft(TestScenarioBase& scenario) {
    const TeamInfo& mine = *TestScenarioBase::teamInfo();
    CraftItem request;
    request.count = 1;
    for (const CraftData* const each : Data::LoadedTable<CraftTable>().GetAll()) {
        const bool isKnown = each->job != JobType::None && each->job != JobType::Event &&
                             each->IsAvailable(&mine) && Crafting::isSkilled(mine, *each);
        // The last recipe that he knows and has the materials for is the one that is made, once.
        if (isKnown && Crafting::possibleCount(mine, *each) > 0) request.itemType = each->GetId();
    }
    co_await scenario.Ask(request);
}

static Routine buyCostume(TestScenarioBase& scenario) {
    const TeamInfo& mine = *TestScenarioBase::teamInfo();
    BuyItem request;
    request.amount = 1;
    for (const StoreData* const each : Data::StoreTable()->GetAll()) {
        const StorePriceInfo& price = each->GetPrice(0);
        // Of the costumes whose first price passes the check, the last in the table is bought.
        if (std::ranges::count(each->menu, StoreMenuCategory::Costume) > 0 && price.Check(mine) > 0)
            request.storeId = each->id;
    }
    co_await scenario.Ask(request);
}

// --- All of it ---

bool QuestWork::isWork(QuestTaskType type) {
    using enum QuestTaskType;
    // These are the cases that play names one by one, so a new kind needs an entry in both. Inside
    // this function CraftItem is the task, not the message of that name.
    constexpr QuestTaskType things[] = {EquipStrengthen, ItemIdentify, CraftItem, BuyCostume, SkillLevelUp};
    return entranceOf(type) || std::ranges::count(things, type) > 0;
}

// No coroutine itself: it hands on the routine of the step, and the scenario must outlive that.
Routine QuestWork::play(TestScenarioBase& scenario, QuestTaskType type) {
    switch (type) {
        case QuestTaskType::EquipStrengthen:
            return strengthen(scenario);
        case QuestTaskType::ItemIdentify:
            return identify(scenario);
        case QuestTaskType::CraftItem:
            return craft(scenario);
        case QuestTaskType::BuyCostume:
            return buyCostume(scenario);
        case QuestTaskType::SkillLevelUp:
            return scenario.SubTest<TestScenario_UpgradeSkill>(nullptr, nullptr);
        default:
            // Needs a row in the table, which isWork has made sure of. Other types must not come
            // here.
            return enter(scenario, *entranceOf(type));
    }
}

} // namespace game
