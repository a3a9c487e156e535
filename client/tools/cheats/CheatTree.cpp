/*
 * Builds the tree of cheat commands that the console's menu shows. The constructor makes the main
 * group and fills it from methods that each return one branch; most leaves hold a console command
 * as text, others a callback. Branches for pets, fields, locks or purchases are made from the rows
 * of loaded tables, and those for jobs, points or item kinds from the values of enums, so new rows
 * and values appear without a change here. The groups share one stack, which they get from the
 * tree, so the tree must outlive them.
 */
#include "client/tools/cheats/CheatTree.h"

#include "client/app/modules/ModuleManager.h"
#include "client/collections/stones/BrekStoneDetailWidget.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/Network.h"
#include "client/net/session/Session.h"
#include "client/store/InAppMgr.h"
#include "client/tools/MiscModule.h"
#include "client/tools/cheats/ConsoleMenuJumpingChr.h"
#include "client/tools/cheats/MenuCommands.h"
#include "client/tools/cheats/TableGroups.h"
#include "client/tools/console/Console.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/ui/windows/WindowManager.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/settings/Platform.h"
#include "data/characters/JobType.h"
#include "data/characters/levels/LevelTable.h"
#include "data/collections/CollectionTable.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/modes/InfTowerSpawnInfoTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/quests/ContentType.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "data/tutorials/BeginnerTutorialTable.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

using Entry = MenuGroup::Entry;
using Entries = std::vector<Entry>;

Entry line(std::string name, std::string command) {
    return std::make_shared<MenuCommandConsole>(std::move(name), std::move(command));
}
// The command has "{0}" where the number belongs, as in "quest setmain {0}".
Entry lineWithNumber(std::string name, std::string command) {
    return std::make_shared<MenuCommandConsoleNum>(std::move(name), std::move(command));
}
Entry action(std::string name, std::function<void()> callback) {
    return std::make_shared<MenuCommand>(std::move(name), std::move(callback));
}
// Makes an entry of each argument, with the command before it.
Entries lines(const std::string& command, const std::vector<std::string>& arguments) {
    // From "steplog" and "takedamage" comes an entry that is labelled "takedamage" and runs
    // "steplog takedamage".
    Entries entries;
    for (const std::string& each : arguments) entries.push_back(line(each, command + " " + each));
    return entries;
}
void append(Entries& entries, Entries more) {
    entries.insert(entries.end(), more.begin(), more.end());
}

template <class Table>
auto rowsOf() {
    // The vector holds pointers to const rows, and the rows themselves stay with the table.
    const auto rows = Data::LoadedTable<Table>().GetAll();
    return std::vector<const typename Table::Row*>(rows.begin(), rows.end());
}

} // namespace

// stack is declared before main and so exists before the first group, which needs it. The branches
// are built right here and not when they are opened, so an exception from one of them leaves no
// tree at all.
CheatTree::CheatTree(std::function<void()> onChanged) : stack(std::move(onChanged)) {
    main = std::make_shared<MenuGroup>(stack, "Main");
    main->Add(group("kill", {line("dontkillme", "kill dontkillme"), line("killme", "kill killme"),
                             line("onepunch on", "kill onepunchon"), line("onepunch off", "kill onepunchoff"),
                             line("kill self", "kill self"), line("allenemy", "kill allenemy")}))
        .Add(cheats())
        .Add(group("quests", {line("initmain", "quest init"), lineWithNumber("setmain", "quest setmain {0}"),
                              lineWithNumber("adddaily", "quest adddaily {0}")}))
        .Add(tests())
        .Add(group("steplog", lines("steplog", {"takedamage", "abnormalstate"})))
        .Add(server())
        .Add(group("reset", {line("reset tickets", "server reset.tickets"),
                             line("reset inftower", "server reset.inftower")}))
        .Add(systems())
        .Add(locks())
        .Add(group("fieldGuide", {line("reset", "server fieldguide.reset")}))
        .Add(
            group("family", {line("divorce", "family divorce"), line("leave family", "family leave.family")}))
        .Add(tutorials())
        .Add(purchases());
}

Entry CheatTree::systems() {
    const auto toggleFPS = [] {
        // Looked up at the click and not when the menu is built, since the module may be absent at
        // either time.
        if (MiscModule* const tools = MiscModule::Instance) tools->ToggleFPS();
    };
    return group("systems", {action("lowmemory", ModuleManager::OnLowMemory), action("togglefps", toggleFPS),
                             action("packetlog.enable", [] { Network::PacketLog = true; }),
                             action("packetlog.disable", [] { Network::PacketLog = false; })});
}

// --- What the character gets ---

Entry CheatTree::cheats() {
    // The callback makes a console command of the row's id: Pet_Caisa gives "pet add Pet_Caisa".
    // Vehicles work the same way with their own command.
    const auto pets = std::make_shared<MenuGroupListGroup<PetData>>(
        stack, "pets", rowsOf<PetTable>(),
        [](const PetData& row) { Console::ExecCommand("pet add " + row.id); });
    const auto vehicles = std::make_shared<MenuGroupListGroup<VehicleData>>(
        stack, "vehicles", rowsOf<VehicleTable>(),
        [](const VehicleData& row) { Console::ExecCommand("vehicle add " + row.id); });
    return group("cheats",
                 {points(), items(), pets, vehicles, std::make_shared<MenuGroupRewards>(stack, "Rewards")});
}

// The server gives it, too, but tells nobody.
static void setJobLevel(JobType job, int64_t level) {
    // Without a team there is nothing to update on this side, though the console command is a
    // separate matter and doesn't depend on this.
    TeamInfo* const mine = Session::getTeamInfo();
    if (!mine) return;
    // The team keeps experience and not a level for each job, so the level is first turned into
    // the total experience that it takes.
    const int64_t exp = Data::LoadedTable<LevelTable>().GetTotalExp("job", static_cast<int32_t>(level), 0.0f,
                                                                    GradeType::None);
    mine->team.SetJobExp(job, static_cast<int32_t>(exp));
    // Windows that already show the job would otherwise keep the old level.
    WindowManager::Invalidate();
}

Entry CheatTree::jobLevels() {
    Entries jobs;
    // Each job gets one entry with two effects: the command for the server, with the job's name
    // and "{0}" for the level, and a callback that brings the local team to the same level. The
    // callback copies job, because it runs long after the loop has ended.
    for (const JobType job : EnumUtil<JobType>::GetValues()) {
        if (job == JobType::None) continue;
        const std::string name = toText(job);
        jobs.push_back(std::make_shared<MenuCommandConsoleNum>(
            name, "server joblv " + name + " {0}", [job](int64_t level) { setJobLevel(job, level); }));
    }
    return group("joblv", jobs);
}

Entry CheatTree::points() {
    // Platform::None is the default, for points that aren't tied to a store.
    const auto give = [](std::string name, RewardType type, Platform platform = Platform::None) {
        return std::make_shared<MenuCommandCheatPoints>(std::move(name), type, platform);
    };
    // Level, the jobs and experience are put in front by hand; the loop below adds the rest.
    Entries entries{give("level", RewardType::Level), jobLevels(), give("exp", RewardType::Exp)};
    for (const RewardType type : EnumUtil<RewardType>::GetValues()) {
        // This goes by the order of the enum: what lies strictly between Exp and Cash counts as a
        // point. A new value placed there shows up by itself, and one placed outside does not.
        const bool isPoint = type > RewardType::Exp && type < RewardType::Cash;
        if (isPoint) entries.push_back(give(toText(type), type));
    }
    // Crystals appear once more for each of these four stores, beside any entry the loop has made
    // with no platform.
    append(entries, {give("Crystal_AOS", RewardType::Crystal, Platform::Android),
                     give("Crystal_IOS", RewardType::Crystal, Platform::iOS),
                     give("Crystal_ONE", RewardType::Crystal, Platform::OneStore),
                     give("Crystal_SS", RewardType::Crystal, Platform::GalaxyStore)});
    return group("points", entries);
}

Entry CheatTree::items() {
    // A group is given a test for items and not a finished list. The tests are stored in the
    // groups, so they copy kind or slot instead of referring to the loop's variable.
    const auto itemsThat = [this](std::string name, MenuGroupItems::Criteria criteria) {
        return std::make_shared<MenuGroupItems>(stack, std::move(name), std::move(criteria));
    };
    Entries entries{itemsThat("ALL", [](const ItemData&) { return true; })};
    for (const ItemKindType kind : EnumUtil<ItemKindType>::GetValues()) {
        // These are listed by the places where they are worn.
        if (kind == ItemKindType::Equip || kind == ItemKindType::Accessory || kind == ItemKindType::Costume)
            continue;
        entries.push_back(
            itemsThat(toText(kind), [=](const ItemData& item) { return item.kindType == kind; }));
    }
    // The groups by slot test nothing but the slot. An item with a slot whose kind also has a
    // group above therefore matches in both.
    for (const ItemSlotType slot : EnumUtil<ItemSlotType>::GetValues()) {
        if (slot == ItemSlotType::None) continue;
        entries.push_back(itemsThat(toText(slot), [=](const ItemData& item) { return item.slot == slot; }));
    }
    return group("items", entries);
}

// --- Tests, and the server ---

Entry CheatTree::tests() {
    Entries entries;
    for (const auto& [name, type] : TestScenarioBase::all()) {
        // The command uses the short name, as the label does: TestScenario_Foo is listed as "Foo"
        // and runs "test Foo".
        const std::string label = replaceAll(type->name, "TestScenario_", "");
        entries.push_back(line(label, "test " + label));
    }
    // The callback remembers its place between clicks. The first click passes -1, and each later
    // one passes what the click before it returned. The memory belongs to this entry, so a newly
    // built menu starts from -1 again.
    const auto nextStones = [last = -1]() mutable { last = BrekStoneDetailWidget::DoAllComplete(last); };
    Entries speeds;
    // Kept as text, so that label and command show the same digits: "2.5" gives "test TimeScale
    // 2.5".
    for (const char* const speed : {"1.0", "1.5", "2.0", "2.5", "3.0", "4.0", "5.0"}) {
        speeds.push_back(line(format("TimeScale {0}", speed), format("test TimeScale {0}", speed)));
    }
    append(entries, {std::make_shared<MenuCommandCollectionWindows>("allowabletime"),
                     action("JumpingChr", [] { ConsoleMenuJumpingChr().Cheat_CustomItemGroup(); }),
                     action("AllCompleteBrekStone", nextStones), group("timescale", speeds)});
    return group("test", entries);
}

Entry CheatTree::server() {
    // Suits commands whose label equals their argument. Where the two differ, as for
    // "Arena.endSeason", the entry is written out with line.
    Entries entries = lines("server", {"castlebattle.nextphase", "guildpvp.nextphase", "guildpvp.endbattle"});
    entries.push_back(line("Arena.endSeason", "server arena.endseason"));
    // An argument may contain a space: "guildskylight 100" is sent as "server guildskylight 100".
    append(entries, lines("server", {"pausebrain", "resumebrain", "nocooltime", "nompuse", "nofatigue",
                                     "guildlevelup", "guildskylight 100"}));
    append(entries, {line("guildcrystal 100", "server guildpoint crystal 100"),
                     line("guildgold 100", "server guildpoint gold 100"),
                     line("guildtopaz 100", "server guildpoint topaz 100"), spawns(), tower()});
    // time.add takes seconds. One minute is 60, one hour 60 * 60 = 3600, ten hours 36000 and one
    // day 24 * 3600 = 86400.
    entries.push_back(group(
        "time", {line("time.clear", "server time.clear"), lineWithNumber("time.set", "server time.set {0}"),
                 line("time.add1M", "server time.add 60"), line("time.add5M", "server time.add 300"),
                 line("time.add1H", "server time.add 3600"), line("time.add10H", "server time.add 36000"),
                 line("time.add1D", "server time.add 86400")}));
    entries.push_back(
        group("events", lines("server", {"reloadtestevents", "createtestevent", "cleartestevents"})));
    // The commands are passed on as they stand. In globalfield.win the two literals join into one
    // text, and the blank at the end of the first is what separates the command from its argument.
    // The raw literal in globalfield.group spares the JSON its escaped quotes.
    entries.push_back(
        group("globalserver",
              {line("globalfield.open", "server globalserver.open globalfield1"),
               line("globalfield.win",
                    "server globalserver.win "
                    "globalfield1;M001 eventboss_pk_field_01_rank_1;eventboss_pk_field_01_rank_2"),
               line("globalfield.group", R"(server globalserver.group globalfield1 {"0":[1,2]})")}));
    return group("server", entries);
}

Entry CheatTree::spawns() {
    Entries entries{line("SpawnFieldBoss", "server spawnfieldboss")};
    // Each field gets a group of its own, which is told just the field's id.
    for (const FieldData* const field : Data::LoadedTable<FieldTable>().GetAll()) {
        entries.push_back(std::make_shared<MenuGroupSpawns>(stack, field->id));
    }
    return group("spawn", entries);
}
Entry CheatTree::tower() {
    Entries entries;
    // Each row of the table makes one group, known by the row's groupId.
    for (const auto* const row : rowsOf<InfTowerSpawnInfoTable>()) {
        entries.push_back(std::make_shared<MenuGroupInfTowerSpawns>(stack, row->groupId));
    }
    return group("inftowerspawn", entries);
}

// --- What is closed for all ---

static Entry lock(std::string name, ContentLockType type, std::string subType) {
    // An empty subType stands for the whole type, as lockTypes uses it; otherwise it names one
    // row, field or kind of content within the type.
    return std::make_shared<MenuCommandContentsLock>(std::move(name), type, std::move(subType));
}
template <class Table>
static Entries locksOf(ContentLockType type) {
    Entries entries;
    for (const auto* const row : rowsOf<Table>()) {
        // The label always shows the key's own text. For an enum key, the subType becomes its
        // number instead: a key with the value 7 is listed by name but sent as "7". The test is
        // made while compiling, because a key that is no enum might not convert to a number at
        // all.
        std::string id = toText(row->GetId());
        if constexpr (std::is_enum_v<typename Table::Key>)
            id = toText(static_cast<int32_t>(row->GetId())); // the server knows it by its number
        entries.push_back(lock(toText(row->GetId()), type, id));
    }
    return entries;
}

// Sorts the types into three cases. Four of them are left out here, because locks lists them row
// by row. Battle becomes a group with an entry for each matching content type. What remains gets
// one entry that covers the type as a whole.
Entry CheatTree::lockTypes() {
    Entries entries;
    for (const ContentLockType type : EnumUtil<ContentLockType>::GetValues()) {
        if (type == ContentLockType::Map || type == ContentLockType::CraftData ||
            type == ContentLockType::RewardData || type == ContentLockType::CollectionData)
            continue; // by their rows
        if (type != ContentLockType::Battle) {
            entries.push_back(lock(toText(type), type, ""));
            continue;
        }
        Entries battles;
        for (const ContentType content : EnumUtil<ContentType>::GetValues()) {
            // The content type's name decides whether it belongs here, wherever "Battle_" stands
            // in it, but the lock carries its number.
            const std::string name = toText(content);
            if (name.find("Battle_") != std::string::npos)
                battles.push_back(lock(name, type, toText(static_cast<int32_t>(content))));
        }
        entries.push_back(group(toText(type), battles));
    }
    return group("contentlocktype", entries);
}

Entry CheatTree::locks() {
    const auto& table = Data::LoadedTable<FieldTable>();
    Entries fields;
    // The lists hold different types of data that have just the id in common, so the lambda is
    // generic. They end up in one flat list, each locked as a Map by its id, which serves as the
    // label too.
    const auto add = [&](const auto& list) {
        for (const auto& each : list) fields.push_back(lock(each->id, ContentLockType::Map, each->id));
    };
    add(table.fields);
    add(table.worldBossDatas);
    add(table.CastleBattleDatas);
    add(table.globalFieldDatas);
    add(table.guildRaids);
    return group("contentlock",
                 {lockTypes(), group("CraftDatas", locksOf<CraftTable>(ContentLockType::CraftData)),
                  group("RewardDatas", locksOf<RewardTable>(ContentLockType::RewardData)),
                  group("CollectionDatas", locksOf<CollectionTable>(ContentLockType::CollectionData)),
                  group(toText(ContentLockType::Map), fields)});
}

// --- Tutorials and purchases ---

Entry CheatTree::tutorials() {
    // The flag is passed as true for each row that is started from here.
    const auto rows = std::make_shared<MenuGroupListGroup<BeginnerTutorialData>>(
        stack, "beginnerTutorial", rowsOf<BeginnerTutorialTable>(),
        [](const BeginnerTutorialData& row) { TutorialMgr::startTutorialAsync(row.Id, true); });
    // Added after the rows, since it belongs to no row. The local state is set to zero before the
    // server is told, and the command goes out even if there is no team on this side.
    rows->Add("ClearTutorialState", [] {
        if (TeamInfo* const mine = Session::getTeamInfo()) mine->team.tutorialState = 0;
        Console::ExecCommand("server cleartutorialstate");
    });
    return rows;
}

// Logs the next receipt, but not what the store has signed.
static void logNextReceipt(IAPSystemBase& store) {
    // The handler needs its own id to remove itself, but add returns that id after the handler has
    // been made. So both share a place on the heap that is filled in afterwards.
    const auto id = std::make_shared<int>();
    *id = store.OnNewReceipt.add([id, &event = store.OnNewReceipt](const IIAPReceipt& receipt) {
        // Removed at once, so that one call logs one receipt. What follows uses just the receipt
        // and nothing captured, because the handler itself may be gone by now.
        event.remove(*id);
        Logger::Log("### NEW RECEIPT ###");
        Logger::Log(receipt.GetTransactionId());
        Logger::Log(receipt.GetMarketProductId());
        // Logs the names of the parameters and leaves their values out.
        for (const auto& [name, value] : receipt.GetParamsForPurchaseNormal()) Logger::Log(name);
    });
}

Entry CheatTree::purchases() {
    // A row has to pass two tests: it is paid for with Cash, and the market table knows it as a
    // purchase within the app.
    std::vector<const StoreData*> rows = Data::LoadedTable<StoreTable>().findByPaymentType(RewardType::Cash);
    const auto& markets = Data::LoadedTable<StoreTable_Market>();
    std::erase_if(rows, [&](const StoreData* each) { return !markets.isIap(each->id); });
    return std::make_shared<MenuGroupListGroup<StoreData>>(stack, "iap", rows, [](const StoreData& row) {
        IAPSystemBase* const store = InAppMgr::GetIAPSystem();
        // On a device without a store system the click does nothing.
        if (!store) return;
        // The handler must be in place before the purchase begins, or a receipt that comes during
        // the call would be missed.
        logNextReceipt(*store);
        store->PurchaseTest(row.id);
    });
}

} // namespace game
