// Guilds, from their list to one's own.
#include "client/guild/donation/GuildDonateWidget.h"
#include "client/guild/history/GuildHistoryWidget.h"
#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/list/GuildCreateWidget.h"
#include "client/guild/list/GuildListWindow.h"
#include "client/guild/manage/GuildInfoChangeWidget.h"
#include "client/guild/manage/GuildManageApplicantsWidget.h"
#include "client/guild/manage/GuildManageBasicWidget.h"
#include "client/guild/manage/GuildManageMembersWidget.h"
#include "client/guild/manage/GuildManageTaxWidget.h"
#include "client/guild/manage/GuildManagerWindow.h"
#include "client/guild/manage/GuildMemberChangeWidget.h"
#include "client/guild/manage/GuildMemberDonateHistoryWidget.h"
#include "client/guild/manage/GuildMemberInfoWidget.h"
#include "client/guild/manage/GuildMemberList.h"
#include "client/guild/manage/GuildMembersWidget.h"
#include "client/guild/marks/GuildMarkChangeWidget.h"
#include "client/guild/siege/GuildCastleBattleWindow.h"
#include "client/guild/siege/GuildCastleBidWindow.h"
#include "client/guild/siege/GuildCastleRewardWindow.h"
#include "client/guild/unions/GuildUnionControls.h"
#include "client/guild/unions/GuildUnionWindow.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/windows/Window.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "records/guild/GuildDonateHistory.h"
#include "server/GameServer.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/BothSides.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

// Gives each test a player with gold and a neighbour, Mira, who can act for other guild members or
// masters. Tests change the server's guilds directly or let the heroes ask, and then look at the
// player's windows.
class GuildScreens : public PlayedScreen {
protected:
    void prepare() override {
        play.player.client.addReceiveFilter(&DataStore::init());
        // Client and server each keep a record of the team, and both get the same gold so that
        // they agree on what can be paid.
        for (TeamInfo* const each : bothSides(play.player)) each->team.gold = 12'345;
    }
    // Frames pass before the click so that the element is in place, and after it so that the
    // answer can arrive. The toast is skipped last, or it would show in the next look.
    template <class Element>
    void click(const Element& element) {
        play.client.frames(3);
        play.client.click(element);
        play.client.frames(10);
        Toast::SkipToast();
    }
    // Opens the window of his own guild.
    GuildWindow& open() {
        GuildWindow& window = *GuildWindow::open();
        play.client.frames(10);
        return window;
    }
    // Founds the guild and returns the server's own record of it, so changes made through the
    // reference reach the server directly. A guild of this name must exist afterwards, as the
    // lookup is not checked.
    Guild& found(const char* name) {
        foundGuild(play.player, name, 12);
        return *guilds.of(play.game.server).find(name);
    }

    Neighbour mira{play, "Mira", 10};
};

TEST_F(GuildScreens, AreFoundAndFounded) {
    GuildWindow& guilds = *GuildWindow::open();
    look("guild-list");
    // This guild is not founded here; it has to be in the server's list already.
    guilds.showGuildByName("Night Watch");
    look("guild-other");
    click(guilds.info->page<GuildBasicWidget>()->Btn_Join);
    look("guild-applied");
    // The request is taken back before the player founds a guild of his own.
    click(guilds.info->page<GuildBasicWidget>()->Btn_CancelJoin);
    guilds.showList();
    guilds.showCreate();
    play.client.frames(2);
    guilds.create->tmp_guildName->setText("Silver Owls");
    // The twelfth mark in the grid, counted from zero. The name and mark are set before the look,
    // and the guild is created only after it.
    play.client.click(guilds.create->guildMarkGrid->Objs()[11]);
    look("guild-founding");
    click(guilds.create->Btn_Create);
    NetMsg::GuildRequestJoin request;
    // The id is known only once the guild has been created, so Mira's request has to follow the
    // click above.
    request.guildId = DataStore::myGuildId();
    mira.hero.ask(request);
    look("guild-own");
    WindowManager::open<GuildMarkChangeWidget>();
    look("guild-mark");
}

// Sets up members, an applicant and a gift on the server, then goes through the master's pages.
// Since the window is opened after all that, it can show them from the start.
TEST_F(GuildScreens, AreLedByTheirMasters) {
    // One has a name that is as wide as it may be.
    Neighbour jorun(play, "Jorun", 12), falk(play, "하늘을나는사냥꾼대장님들", 11);
    Guild& owls = found("Silver Owls");
    owls.info.crystal = 2400;
    owls.info.notice = "We meet at the old mill, each evening at eight.";
    NetMsg::GuildRequestJoin request;
    request.guildId = owls.Id();
    mira.hero.ask(request);
    falk.hero.ask(request);
    // The order of the requests matters. Mira and Falk ask while the guild still has its first
    // join type; Jorun asks once leave is needed, so he is the one left for the page of
    // applicants.
    owls.info.joinType = GuildSchema::JoinType::NeedAllow;
    jorun.hero.ask(request);
    const auto gift = std::make_shared<GuildDonateHistory>(Uid::genUnique(), owls.Id());
    // The gift is Mira's, so that the history of her donations, opened further down, has something
    // to list.
    gift->teamId = mira.id();
    gift->skylight = 500;
    gift->time = TimeUtil::GetCurrentUSec() - 3600;
    owls.AddDonateHistory(gift);

    // Places count from zero. The tests take rows 1 and 2 and leave out row 0; a place beyond the
    // end of the grid is not caught.
    const auto rowOf = [](const GuildMemberList& list, int32_t place) {
        return list.grid->Objs()[place]->get<GuildMemberItemWidget>();
    };
    GuildWindow& guildWindow = open();
    click(guildWindow.info->Tab_Members);
    look("guild-members");
    click(guildWindow.Tab_Manage);
    // Found only after the click on Tab_Manage, as the result is used unchecked.
    const auto& manager = *Scenes::find<GuildManagerWindow>();
    look("guild-settings");
    click(manager.Tab_Applicants);
    look("guild-applicants");
    click(manager.Tab_Tax);
    const auto& funds = *manager.tax;
    // The members are chosen before the amount is entered, so that it has somebody to go to.
    for (const int32_t place : {1, 2}) click(rowOf(*funds.list, place)->object());
    click(funds.Btn_InputTax);
    look("guild-amount");
    click(funds.numpad->Btn_Max);
    click(funds.numpad->Btn_Confirm);
    look("guild-funds");
    click(manager.Tab_Members);
    click(rowOf(*manager.members->list, 1)->Btn_DonateHistory);
    look("guild-gifts");
    // Each panel is closed before the next button is clicked, because it might lie over the rows.
    click(Scenes::find<GuildMemberDonateHistoryWidget>()->Btn_Close);
    click(rowOf(*manager.members->list, 1)->Btn_Change);
    const auto& panel = *Scenes::find<GuildMemberChangeWidget>();
    look("guild-rank");
    click(panel.Btn_Close);
    // The member panel is reached from the player's own guild page, not from the pages for
    // managing it, so the tab has to be changed first.
    click(guildWindow.Tab_MyGuild);
    click(guildWindow.info->Tab_Members);
    click(rowOf(*Scenes::find<GuildMembersWidget>()->list, 1)->object());
    look("guild-member");
    click(Scenes::find<GuildMemberInfoWidget>()->Btn_Close);
    click(guildWindow.info->Tab_Basic);
    click(Scenes::find<GuildBasicWidget>()->Btn_EditNotice);
    look("guild-notices");
}

// Prepares one finished raid and one still running, with a ranking answered by the test itself,
// then donates and reads the history.
TEST_F(GuildScreens, TakeGiftsAndRaidLairs) {
    for (TeamInfo* const each : bothSides(play.player)) {
        // The stones go to both sides, or the server would not know of the ones that the client
        // offers.
        each->inventory.addMaterial(itemNumber("RaidStone"), 14);
    }
    Guild& owls = found("Silver Owls");
    for (const float hp : {0.0f, 0.4f}) {
        auto raid = std::make_shared<GuildRaidSchema>();
        // The id follows the size of the list, so the push_back below has to happen before the
        // next round. With an empty list the raids get 1 and 2.
        raid->Id = owls.raids.size() + 1;
        raid->guildId = owls.Id();
        raid->fieldId = "GuildLair";
        raid->remainHp = hp;
        // The time lies further back for a higher id: 90'000 for raid 1 and 180'000 for raid 2,
        // which makes the running raid the older of the two.
        raid->created = TimeUtil::GetCurrentUSec() - static_cast<uint32_t>(90'000 * raid->Id);
        owls.raids.push_back(raid);
        const auto part = std::make_shared<GuildRaidParticipant>(play.player.team->Id(), "", raid->Id);
        // The raid without health has given its two rewards; the one at 0.4 has given none yet.
        part->rewardCount = hp > 0 ? 0 : 2;
        owls.AddParticipant(part);
    }
    // This answer takes the place of the server's own, so the ranking has fixed numbers. It must
    // be set before the details are asked for by a click below.
    play.game.server.wire.answer<NetMsg::GetGuildRaidDetail>([&](const NetMsg::GetGuildRaidDetail& ask) {
        auto reply = std::make_shared<NetMsg::GetGuildRaidDetail::Result>(&ask);
        float damage = 480'000;
        for (const uint64_t teamId : {play.player.team->Id(), uint64_t{301}, uint64_t{305}, uint64_t{303}}) {
            const auto part = std::make_shared<GuildRaidParticipant>(teamId, "", ask.raidId);
            // Halved before it is stored, so the four teams get 240'000, 120'000, 60'000 and
            // 30'000, with the player's own team at the top. The other ids are out of order on
            // purpose of the listing: 301, 305, 303.
            part->dmg = damage /= 2;
            reply->participatns.edit().push_back(part);
        }
        return reply;
    });

    GuildWindow& guildWindow = open();
    look("guild-member-home");
    const auto& home = *guildWindow.info->page<GuildBasicWidget>();
    click(home.Btn_Donate);
    const auto& gifts = *Scenes::find<GuildDonateWidget>();
    click(gifts.inventory->getFirst());
    auto& split = *Scenes::find<ItemSplitWidget>();
    // Six of the fourteen stones are given. The slider has to be set before Btn_Confirm is
    // clicked, since the amount is taken from it.
    split.countSlider->setValue(6);
    click(split.Btn_Confirm);
    look("guild-donation");
    click(gifts.Btn_Close);
    click(home.Btn_History);
    look("guild-history");
    click(Scenes::find<GuildHistoryWidget>()->grid->getFirst()->get<GuildHistoryItem>()->Btn_Detail);
    look("guild-raid-ranking");
    // The ranking lies over the history, so it is closed first and the history after it.
    click(Scenes::find<GuildHistoryWidget>()->Btn_CloseList);
    click(Scenes::find<GuildHistoryWidget>()->Btn_Close);
    click(guildWindow.info->Tab_Store);
    look("guild-store");
}

TEST_F(GuildScreens, FormUnions) {
    // prepare() gave gold to the player's team alone, and Mira is to found a guild too.
    mira.hero.theirs().team.gold = 12'345;
    found("Silver Owls");
    foundGuild(mira.hero, "River Hawks", 20);
    GuildWindow& guildWindow = open();
    guildWindow.showGuild(guilds.of(play.game.server).find("River Hawks")->Id());
    play.client.frames(10);
    look("guild-union-ask");
    click(Scenes::find<GuildUnionControls>()->Tab_unionReqest);
    NetMsg::GuildUnionRequest request;
    // Like the guild in the list test, this one is not founded here and must already exist.
    request.targetGuildId = guilds.of(play.game.server).find("Iron Hearth")->Id();
    play.player.ask(request);
    guildWindow.showUnion();
    play.client.frames(10);
    look("guild-union-requests");
    NetMsg::GuildUnionComplete agreement;
    // The first union in the server's list is taken, so the order matters: the click on
    // Tab_unionReqest for River Hawks comes before the request to Iron Hearth. Mira leads River
    // Hawks and can agree only to the union that was asked of her.
    agreement.unionUid = guildUnions.of(play.game.server).all[0]->unionUid;
    mira.hero.ask(agreement);
    play.client.frames(10);
    click(Scenes::find<GuildUnionWindow>()->Tab_UnionGuildList[0]);
    look("guild-ally");
}

// Follows a siege through its stages: bidding, battle and possession. The clock is moved by hand
// between them, so the steps cannot change places.
TEST_F(GuildScreens, FightForCastles) {
    Guild& owls = found("Silver Owls");
    // Enough for the bid of 1250 below, and set before the window is opened so that it can show
    // the amount.
    owls.info.skylight = 2600;
    GuildWindow& guildWindow = open();
    click(guildWindow.info->Tab_CastleBattle);
    auto& siege = *guildWindow.info->page<GuildCastleBattleWindow>();
    look("siege-bids");
    click(siege.Btn_Bid);
    auto& bid = *Scenes::find<GuildCastleBidWindow>();
    bid.countSlider->setValue(1250);
    look("siege-bid");
    click(bid.Btn_Confirm);
    click(siege.Btn_PreviewReward);
    look("siege-rewards");
    click(Scenes::find<GuildCastleRewardWindow>()->Btn_Close);
    // Moves on from the bids to the battle. The frames after it let the open page notice the new
    // time.
    skipSeconds(7 * 3600);
    play.client.frames(5);
    look("siege-battle");
    // The castle is handed over directly, without a fight. It has to happen during the battle,
    // before the next skip of four hours brings its end.
    Siege::take(play.game.server, "OldCastle", owls.Id());
    skipSeconds(4 * 3600);
    play.client.frames(5);
    look("siege-won");
    // The store belongs to the owner, so it is opened after the castle was taken.
    click(siege.Btn_OwnerStore);
    look("castle-store");
}

} // namespace
} // namespace game
