/*
 * Turns the game's events into reports for two services, analytics and attribution. DoInit
 * subscribes to the static events of the class; attribution joins only if the edition has
 * singularSettings. Analytics reports pass through count, which guards the call and writes a log
 * line, while attribution reports go straight to its kit. A purchase reaches both: one takes its
 * price from the store's tables, the other the currency and cost that came with the event.
 */
#include "client/platform/services/AdModuleMgr.h"

#include <utility>

#include "client/app/log/MYLOG.h"
#include "client/net/session/Session.h"
#include "client/net/stores/IMarket.h"
#include "client/platform/PlatformUtil.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "engine/device/ServiceKits.h"
#include "engine/loop/FrameLoop.h"
#include "records/team/items/ItemSchema.h"

namespace game {

Routine AdModuleMgr::DoInit(TaskToken) {
    if (BuildSetting::currentSetting().singularSettings) tellAttribution();
    tellAnalytics();
    co_return;
}

void AdModuleMgr::OnBattleStageInit(const FieldData& field) {
    // Raises the event and does not count here, so that the field takes the same path as the rest,
    // through the listener in tellAnalytics.
    eventBattleStageEnter(field.id.get());
}

// --- Analytics ---

namespace {

void count(const std::string& event, const Analytics::Parameters& parameters = {}) {
    // Only the report is guarded; the log line is put together outside of it.
    FrameLoop::guarded("analytics", [&] { Analytics::get().report(event, parameters); });
    std::string line = "FirebaseAdmodule.sendEvent = " + event;
    // A single parameter is written out, as in "FirebaseAdmodule.sendEvent = vexa_collection /
    // collectionid / 7". With none or several the line has the event's name alone.
    if (parameters.size() == 1) {
        const auto& [name, value] = parameters.front();
        line += " / " + name + " / " + std::visit([](const auto& each) { return toText(each); }, value);
    }
    MYLOG::Log(line);
}

std::string gradeName(int32_t grade) {
    return toLower(toText(GradeType{grade}));
}

void countCombining(const std::string& kind, int32_t grade, int32_t tries, int32_t successes) {
    // Grades are compared by their numbers, so those that come before RS are not counted at all.
    if (grade < static_cast<int32_t>(GradeType::RS)) return;
    const Analytics::Parameters parameters{{"grade", gradeName(grade)}};
    // One event for each try and each success, not one with a sum: 3 tries for a pet with 1
    // success send "vexa_combinepettry" three times and "vexa_combinepetsuccess" once.
    for (int32_t i = 0; i < tries; ++i) count("vexa_combine" + kind + "try", parameters);
    for (int32_t i = 0; i < successes; ++i) count("vexa_combine" + kind + "success", parameters);
}

void countLevel(int32_t level) {
    // Asked first because the race below belongs to the team: without one neither event is sent.
    if (!Session::getTeamInfo()) return;
    count("vexa_levelup", {{"level", level}, {"racetype", Session::raceType().rtype()}});
    // Each tenth level from 10 to 60 has an event of its own besides the general one: 30 sends
    // "vexa_levelup" and "vexa_levelup_30", while 35 and 70 send only the first.
    if (level % 10 == 0 && level >= 10 && level <= 60) count("vexa_levelup_" + toText(level));
}

void countPurchase(const std::string& product) {
    const auto* const market = Data::StoreTable_Market();
    const StoreData_Market* const row = market ? market->findByMarketId(product) : nullptr;
    const StoreTable* const store = Data::StoreTable();
    const StoreData* const entry = row && store ? store->Get(row->storeid) : nullptr;
    // A missing table, an unknown product or a missing entry all end here, and nothing is counted.
    // An entry is found only through a row, so row needs no test below.
    if (!entry) return;
    // The same event as for eventStoreBuy, so its count covers what is bought either way.
    count("vexa_storebuy", {{"storeid", row->storeid}});
    // Several platforms may know a product by the same name, at prices of their own.
    count("vexa_purchase",
          {{"market", toText(PlatformUtil::platform)}, {"cost", IMarket::get().priceForOperators(*entry)}});
}

} // namespace

void AdModuleMgr::tellAnalytics() {
    const std::pair<Event<>*, const char*> plain[] = {
        {&eventInstallDone, "vexa_installdone"},
        {&eventPatchStart, "vexa_patchstart"},
        {&eventPatchDone, "vexa_patchdone"},
        {&eventFirstAccountStart, "vexa_firstaccountstart"},
        {&eventFirstAccountDone, "vexa_firstaccountdone"},
        {&eventLoginSeq_SelectedAccount, "vexa_pressloginbtn"},
        {&eventLoginSeq_SelectedServer, "vexa_pressgamestartbtn"},
        {&eventLogin, "vexa_connect"},
        {&eventCreateCharacter, "vexa_finishnewcharacter"},
        {&eventOpenPushNotification, "vexa_openpushnotification"},
    };
    // The listeners outlive `plain`, so each holds its own pointer to the name. The names are
    // literals and the events are static, so both last.
    for (const auto& [event, name] : plain) listen(*event, [name = name] { count(name); });

    listen(eventPlatformFirstLogin, [](AccountType type) {
        count("vexa_platformfirstlogin", {{"accounttype", toLower(toText(type))}});
    });
    listen(eventTutorialScene, [](bool skipped) {
        // Sent as a number: 1 if the scene was skipped, 0 if not.
        count("vexa_tutorialscene", {{"skip", int64_t{skipped}}});
    });
    listen(eventLevelAchieved, countLevel);
    listen(eventMainQuestChapter, [](int32_t id) { count("vexa_mainquestchapter", {{"chapterId", id}}); });
    listen(eventBattleStageEnter, [](const std::string& field) {
        count("vexa_battlestageenter", {{"fieldid", field}});
    });
    listen(eventCollection, [](int32_t id) { count("vexa_collection", {{"collectionid", id}}); });
    listen(eventEnhanceItemSuccess, [](const ItemSchema& item) {
        const ItemData* const data = item.data();
        if (!data) return;
        // The grade is part of the event's name and the level of strengthening its parameter, so
        // each grade is counted apart.
        count("vexa_enhanceitem_" + toLower(toText(data->grade)), {{"strengthen", item.strengthen}});
    });
    listen(eventCombinePet, [](int32_t grade, int32_t tries, int32_t successes) {
        countCombining("pet", grade, tries, successes);
    });
    listen(eventCombineVehicle, [](int32_t grade, int32_t tries, int32_t successes) {
        countCombining("vehicle", grade, tries, successes);
    });
    listen(eventStoreBuy, [](const std::string& entry) { count("vexa_storebuy", {{"storeid", entry}}); });
    listen(eventPurchase,
           [](const std::string& product, const auto&, const auto&, const auto&) { countPurchase(product); });
}

// --- Attribution ---

// The event for all that is bought in the store that sells to this client. Empty for other stores.
static std::string storeEvent() {
    // marketType falls back to Standalone when the edition has no store settings, which gives the
    // empty name here.
    switch (PlatformUtil::marketType()) {
        case Platform::Android:
            return "buy_google_amount";
        case Platform::iOS:
            return "buy_apple_amount";
        case Platform::OneStore:
            return "buy_onestore_amount";
        case Platform::GalaxyStore:
            return "buy_galaxy_amount";
        case Platform::Huawei:
            return "buy_huawei_amount";
        default:
            return "";
    }
}

void AdModuleMgr::tellAttribution() {
    // Needs singularSettings to be there: DoInit asks before it calls this.
    const SingularSettings& settings = *BuildSetting::currentSetting().singularSettings;
    // Started before the listeners are added, so that none of their reports can come ahead of it.
    Attribution::get().start(settings.SingularAPIKey.get(), settings.SingularAPISecret.get());
    const auto report = [](const char* event) { Attribution::get().report(event); };
    listen(eventInstallDone, [=] { report("app open first"); });
    listen(eventLogin, [=] { report("first login"); });
    listen(eventTutorialScene, [=](bool) { report("first ingame finish"); });
    listen(eventCreateCharacter, [=] { report("first create character finish"); });
    listen(eventPurchase, [](const auto&, const std::string& currency, const std::string& cost, const auto&) {
        double amount = 0;
        // The cost arrives as text. One that cannot be read is still reported, with an amount of
        // 0, so the purchase itself is not lost.
        if (!tryParse(cost, amount)) amount = 0;
        Attribution& kit = Attribution::get();
        kit.reportRevenue("buy_all_amount", currency, amount);
        // The store's sum is a part of the total and not an addition to it: 1200 KRW paid in the
        // OneStore edition appear under "buy_all_amount" and again under "buy_onestore_amount". A
        // store without an event of its own shows up in the total only.
        if (const std::string store = storeEvent(); !store.empty()) {
            kit.reportRevenue(store, currency, amount);
        }
    });
}

} // namespace game
