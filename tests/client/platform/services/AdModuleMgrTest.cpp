// What services and partners hear of players.
#include "client/platform/services/AdModuleMgr.h"

#include <gmock/gmock.h>

#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/IMarket.h"
#include "client/platform/services/PelandroMgr.h"
#include "data/items/ItemData.h"
#include "data/store/StoreData.h"
#include "engine/device/ServiceKits.h"
#include "messages/battle/Deaths.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/Finish.h"
#include "tests/support/TestClient.h"
#include "tests/support/login/TitleScreen.h"
#include "tools/Client/Guest.h"

namespace game {
namespace {

using testing::ElementsAre;

// Writes each report down as one line of text, with its parameters in the order of their map, so
// that tests can compare whole lines. With fails set it throws, as a service without a network
// would.
struct Counter : Analytics {
    std::vector<std::string> events;
    bool fails = false;

    void report(const std::string& event, const Parameters& parameters) override {
        if (fails) throw Exception("no network");
        // Drops everything up to the first underscore and keeps later ones, so "x_levelup_20"
        // becomes "levelup_20". Without an underscore find gives npos, which plus one is 0, and
        // the whole name stays.
        std::string line = event.substr(event.find('_') + 1);
        for (const auto& [name, value] : parameters) {
            const auto* const text = std::get_if<std::string>(&value);
            line += " " + name + "=" + (text ? *text : toText(std::get<int64_t>(value)));
        }
        events.push_back(line);
    }
    // Hands over the lines and leaves the list empty, so each case sees only its own reports.
    std::vector<std::string> take() { return std::exchange(events, {}); }
};

// Collects the start keys, plain events and revenue in one list, which shows their order among
// each other.
struct Advertisers : Attribution {
    std::vector<std::string> events;
    void start(const std::string& key, const std::string& secret) override {
        events.push_back(key + "/" + secret);
    }
    void report(const std::string& event) override { events.push_back(event); }
    void reportRevenue(const std::string& event, const std::string& currency, double amount) override {
        events.push_back(event + " " + toText(amount) + " " + currency);
    }
};

TEST(PlayReports, FollowAPlayerIntoTheWorld) {
    Counter counter;
    TitleScreen title;
    std::string partner;
    struct Partner : Component {};
    SceneObject* const object = SceneObject::create("partner");
    // The way from the title into a field changes scenes, and the listeners have to outlive that.
    object->keepAcrossScenes();
    auto* const kit = object->add<Partner>();
    kit->listen(PelandroMgr::EventCheck,
                [&](PelandroMgr::AddEventType event) { partner += toText(event) + " "; });
    kit->listen(PelandroMgr::pelandroSelectRole, [&](uint64_t, const std::string& name, int32_t level) {
        partner += name + toText(level) + " ";
    });
    kit->listen(PelandroMgr::EventCheck_EnterWorld, [&](const BattleParam&) { partner += "world "; });
    kit->listen(PelandroMgr::EventCheck_PK_Result, [&](bool won) { partner += won ? "won " : "lost "; });

    title.begin();
    SceneObject* const fingers = SceneObject::create("guest");
    fingers->keepAcrossScenes();
    const Guest& guest = *fingers->add<Guest>();
    // An error ends the waiting too, so a guest who is stuck doesn't use up the whole time.
    EXPECT_TRUE(title.engine.soon([&] { return guest.isPlaying() || !guest.error().empty(); }));
    // The field after the first one is read from the running battle, not fixed here.
    const std::string field = CurrentBattle::getFieldId();
    EXPECT_THAT(counter.events,
                ElementsAre("installdone", "patchdone", "connect", "pressgamestartbtn", "firstaccountstart",
                            "finishnewcharacter", "firstaccountdone", "battlestageenter fieldid=FirstSteps",
                            "tutorialscene skip=1", "battlestageenter fieldid=" + field));
    // The partner hears "world" twice, once for FirstSteps and once for the field that follows.
    EXPECT_EQ(partner, "AssetCheck AssetDownloadDone CreateNewCharacter Hunter1 FirstOpen world world ");

    partner.clear();
    NetMsg::PvpStateNotify kill;
    kill.killer = std::make_shared<AvatarGuildSchema>();
    kill.victim = std::make_shared<AvatarGuildSchema>();
    // The pointers are copied but still lead to the two players inside kill, so changing teamId
    // changes the message. In the first round only the victim is given our team, which means lost.
    // He then becomes team 7, and the second round makes the killer ours, which means won.
    for (const auto& player : {kill.victim, kill.killer}) {
        player->teamId = Session::teamId();
        title.game.server.wire.send(kill);
        player->teamId = 7;
    }
    EXPECT_TRUE(title.engine.soon([&] { return partner == "lost won "; })) << partner;
    // The listeners write to partner, which is destroyed before title at the end of the test, so
    // they have to go first.
    object->destroyNow();
}

class AdModuleMgrTest : public testing::Test {
protected:
    AdModuleMgrTest() {
        // The settings must be in place before the module starts, because it passes key and secret
        // on at its start. The OneStore settings are why each purchase is later told a second time
        // under buy_onestore_amount.
        edition.settings.singularSettings = std::make_shared<SingularSettings>(
            SingularSettings{.SingularAPIKey = "key", .SingularAPISecret = "secret"});
        edition.settings.oneStoreSettings = std::make_shared<OneStoreSettings>();
        finish(client, ModuleManager::AddModule<AdModuleMgr>());
    }

    const SampleData data;
    Counter counter;
    Advertisers advertisers;
    TestEdition edition;
    TestClient client;
};

TEST_F(AdModuleMgrTest, TellsWhatServicesWantToKnow) {
    // The operators' price differs from the price paid on purpose: 990 against 1200 shows which
    // one a report uses.
    struct : IMarket {
        int32_t priceForOperators(const StoreData& entry) override {
            return entry.id == "StarterPack" ? 990 : 0;
        }
    } market;
    Session::getTeamInfo()->team.raceType = "Crusader";
    ItemSchema sword;
    sword.type = static_cast<int32_t>(ItemType::None);
    using Ad = AdModuleMgr;
    // Each case pairs a call with the lines Counter must get from it. Level 20 has an event of its
    // own besides the common one, 21 and 70 do not. For combining, the numbers are grade, tries
    // and successes: (5, 2, 1) gives two tries and one success, and grade 4 gives nothing. The
    // product "starter_pack" is reported under its store id StarterPack with the price of 990, and
    // an unknown product is not reported here at all.
    const std::pair<std::function<void()>, std::vector<std::string>> cases[] = {
        {[] { Ad::eventPlatformFirstLogin(AccountType::Google); }, {"platformfirstlogin accounttype=google"}},
        {[] { Ad::eventTutorialScene(true); }, {"tutorialscene skip=1"}},
        {[] { Ad::eventLevelAchieved(20); }, {"levelup level=20 racetype=Crusader", "levelup_20"}},
        {[] { Ad::eventLevelAchieved(21); }, {"levelup level=21 racetype=Crusader"}},
        {[] { Ad::eventLevelAchieved(70); }, {"levelup level=70 racetype=Crusader"}},
        {[] { Ad::eventCombinePet(4, 3, 1); }, {}},
        {[] { Ad::eventCombinePet(5, 2, 1); },
         {"combinepettry grade=rs", "combinepettry grade=rs", "combinepetsuccess grade=rs"}},
        {[] { Ad::eventCombineVehicle(7, 1, 0); }, {"combinevehicletry grade=ur"}},
        {[&] { Ad::eventEnhanceItemSuccess(sword); }, {}},
        {[] { Ad::eventPurchase("starter_pack", "KRW", "1200", "1"); },
         {"storebuy storeid=StarterPack", "purchase market=Standalone cost=990"}},
        {[] { Ad::eventPurchase("unknown", "KRW", "x", "2"); }, {}},
    };
    for (const auto& [happens, expected] : cases) {
        happens();
        EXPECT_EQ(counter.take(), expected);
    }
    // These add up over all cases, beginning with the start of the module. Advertisers get the
    // amount paid, not the operators' price. The unknown product reaches them as well, and its
    // unreadable price "x" counts as 0.
    EXPECT_THAT(advertisers.events, ElementsAre("key/secret", "first ingame finish",
                                                "buy_all_amount 1200 KRW", "buy_onestore_amount 1200 KRW",
                                                "buy_all_amount 0 KRW", "buy_onestore_amount 0 KRW"));
}

TEST_F(AdModuleMgrTest, AServiceThatFailsKeepsNothingFromOthers) {
    counter.fails = true;
    std::string heard;
    // This listener is added after the module has started. The exception from Counter must neither
    // reach the caller nor keep the entry from it.
    SceneObject::create("later")->add<Component>()->listen(AdModuleMgr::eventStoreBuy,
                                                           [&](const std::string& entry) { heard = entry; });
    AdModuleMgr::eventStoreBuy("Potion");
    EXPECT_EQ(heard, "Potion");
}

} // namespace
} // namespace game
