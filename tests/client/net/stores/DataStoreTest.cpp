/*
 * Feeds the client's store of guilds, unions, raids and castles with messages as a server would
 * send them, and checks what it holds afterwards and whom it tells. A listener and a false guild
 * window write down each call as a word, and told() hands over these words and forgets them, so a
 * test sees just what its last step caused. Much depends on whether a message is about the
 * player's own guild, which the session's join state decides. The last test is about what is saved
 * for each character.
 */
#include "client/net/stores/DataStore.h"

#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/app/storage/HeroDependency.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/stores/IGuildWindow.h"
#include "client/net/stores/UnionAsk.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/toasts/Toast.h"
#include "data/field/FieldData.h"
#include "messages/castle/CastleBattle.h"
#include "messages/character/Profile.h"
#include "messages/friends/SocialMembers.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/battle/SeenBattle.h"
#include "tests/support/battle/TestBattle.h"
#include "tests/support/client/ServedClient.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using enum GuildMemberType;

// Takes the place of the guild window and notes the calls in their order.
struct Window : Component, IGuildWindow {
    std::string log;

    void Refresh() override { log += "refresh "; }
    void clearUnions() override { log += "clear "; }
    void invalidateUnions() override { log += "unions "; }
    void PopupUnionDestroy(uint64_t guildId, const std::shared_ptr<GuildUnionSchema>& ended,
                           std::function<void()> onDone) override {
        log += format("ended:{0}:{1} ", guildId, ended->unionUid);
        // Run at once, as if the player had closed the popup straight away.
        onDone();
    }
    void OnCastleBattle_StartNotify() override { log += "start "; }
    void OnCastleBattle_Enter() override { log += "enter "; }
};

// The player is 1, the master of guild 7; 2 is an elder, 3 waits.
class DataStoreTest : public testing::Test {
protected:
    DataStoreTest() {
        Session::getTeamInfo()->team.Id = 1;
        // Comes before the guild's data, since the join state is what makes guild 7 the player's
        // own.
        join(Master);
        // The empty entry shows that a list from the server may have gaps.
        tell(info(7, {member(1, Master), nullptr, member(2, Elder), member(3, Waiting)}));
        window = SceneObject::create("guild")->add<Window>();
        IGuildWindow::instance = window;
        // Comes last, so that the messages of the set-up do not appear in the first told().
        listen();
    }
    // A new store takes the place of this one, so that its guilds and unions do not reach the next
    // test.
    ~DataStoreTest() override { DataStore::init(); }

    void listen() {
        Component* listener = SceneObject::create("listener")->add<Component>();
        listener->listen(DataStore::GuildInfoChanged,
                         [this](bool banned) { log += banned ? "banned " : "info "; });
        listener->listen(DataStore::GuildMasterChanged, [this] { log += "master "; });
        listener->listen(DataStore::onGuildMemberChangeEvent, [this](const DataStore::Members& members) {
            // An absent list is different from an empty one: it means that there is no guild any
            // more, and is written as "end".
            log += members.present() ? format("members:{0} ", members.size()) : "end ";
        });
        listener->listen(DataStore::CastleStateChanged, [this](auto before, auto now, const auto& castle) {
            log += format("{0}:{1}-{2} ", castle.castleId, before, now);
        });
        listener->listen(IngamePushManager::pushed,
                         [this](PushType type, const auto&) { log += toText(type) + " "; });
    }
    // Empties both logs. The listener's words come first and the window's after them, so the text
    // does not show the order between the two.
    std::string told() { return std::exchange(log, "") + std::exchange(window->log, ""); }

    static void join(GuildMemberType type) {
        GuildSchema row;
        row.Id = 7;
        Session::instance()->guildJoinState = std::make_shared<GuildJoinStateSchema>(row, 1, type);
    }
    static std::shared_ptr<GuildMemberInfo> member(uint64_t teamId, GuildMemberType type) {
        const auto member = std::make_shared<GuildMemberInfo>();
        member->teamId = teamId;
        member->memberType = static_cast<int32_t>(type);
        member->avatar = std::make_shared<AvatarGuildSchema>();
        return member;
    }
    static GuildGetBasicInfo::Result info(uint64_t id, DataStore::Members members = {}) {
        GuildGetBasicInfo::Result result;
        result.guildInfo = std::make_shared<GuildSchema>();
        result.guildInfo->Id = id;
        result.members = std::move(members);
        return result;
    }
    void tell(const NetMsgResult& message) { client.tell(message); }
    template <class Message>
    void tellOf(uint64_t guildId, const std::function<void(Message&)>& fill = {}) {
        Message message;
        message.guildId = guildId;
        if (fill) fill(message);
        tell(message);
    }
    static std::shared_ptr<GuildUnionSchema> relation(uint64_t uid, uint64_t from, uint64_t to,
                                                      GuildUnionSchema::UnionType type, uint32_t time = 0) {
        const auto relation = std::make_shared<GuildUnionSchema>();
        relation->unionUid = uid;
        relation->fromGuildId = from;
        relation->toGuildId = to;
        relation->unionType = type;
        relation->changeTime = time;
        return relation;
    }

    ServedClient client;
    Window* window;
    std::string log;
    // Built before the constructor's body runs, so the store is there for the first message.
    DataStore& store = DataStore::init();
};

TEST_F(DataStoreTest, KnowsAGuildBeforeWhoeverAsked) {
    size_t seen = 0;
    GuildGetBasicInfo request;
    request.id = 9;
    // The callback looks into the store and not into the reply. It sees one member only if the
    // store has taken the message in before the callback runs.
    NetMsgExtension::Request(request, [&](const auto&) { seen = store.getGuildMembers(9).size(); });
    auto reply = info(9, {member(5, Master)});
    // The reply is matched to its request by this number.
    reply.reqPacketIdx = client.asked<GuildGetBasicInfo>(1)[0]->packetIdx;
    tell(reply);
    EXPECT_EQ(seen, 1u);
    EXPECT_EQ(told(), "") << "it is not the player's";

    const auto mine = store.getMyGuild();
    // Four entries give two members: the empty one is dropped, and the one who waits is not
    // counted.
    EXPECT_EQ(mine->getMemberCount(), 2);
    EXPECT_EQ(store.GetGuildMemberType(3), Waiting);
    EXPECT_EQ(store.GetGuildMemberType(5), None);
    mine->addRaid(std::make_shared<GuildRaidSchema>());
    // New basic data replaces the members but must not take away the raids, which it does not
    // bring.
    tell(info(7, {member(1, Master)}));
    EXPECT_EQ(store.getMyGuild()->raidList.size(), 1u) << "it stays";
    EXPECT_EQ(told(), "members:1 ");
}

TEST_F(DataStoreTest, FollowsItsMembers) {
    const auto changeType = [this](uint64_t id, GuildMemberType type) {
        tellOf<GuildChangeMemberClassType::Result>(7, [&](auto& message) {
            message.memberId = id;
            message.type = type;
        });
    };
    changeType(2, SubMaster);
    // The event carries the applicant too: 1, 2 and 3.
    EXPECT_EQ(told(), "info members:3 ");
    // This is the player himself. The join state in the session has to follow, and the guild loses
    // its master, which is told first.
    changeType(1, Elder);
    EXPECT_EQ(told(), "master info members:3 ");
    EXPECT_EQ(Session::instance()->guildJoinState->memberType, static_cast<int32_t>(Elder));

    tellOf<GuildRequestJoin::Notify>(7, [](auto& message) { message.memberInfo = member(3, Member); });
    // A notice without a member adds nobody, and the two notices together are told once.
    tellOf<GuildRequestJoin::Notify>(7);
    EXPECT_EQ(store.getMyGuild()->getMemberCount(), 3);
    // Rows are 1, 2, 3 waiting and 3 as a member. When 3 leaves, both of his rows go, hence
    // members:2 below.
    EXPECT_EQ(store.getMyGuild()->members.size(), 4u) << "the applicant stays in the list";
    EXPECT_EQ(told(), "info ");
    tellOf<GuildLeave::Result>(7, [](auto& message) { message.memberId = 3; });
    EXPECT_EQ(told(), "info members:2 ");
    tellOf<GuildBanMember::Result>(7, [](auto& message) { message.memberId = 2; });
    EXPECT_EQ(told(), "info members:1 ");

    SocialMemberEnterNotify enters;
    enters.member = std::make_shared<SocialMember>();
    enters.member->teamId = 1;
    tell(enters);
    // The notice names a player, not a guild. The store has to find the member and mark the card.
    EXPECT_TRUE(store.getMyGuild()->getMember(1)->avatar->online);

    DataStore::onGuildMemberContributionChanged(1, 30);
    DataStore::onGuildMemberContributionChanged(2, 50);
    // The change for 1 also goes into the session, as that is the player. The 50 of member 2 must
    // not end up there.
    EXPECT_EQ(Session::instance()->guildJoinState->totalContribution, 30);
    EXPECT_EQ(told(), "info info ");
}

TEST_F(DataStoreTest, TheGuildEndsForThePlayer) {
    const auto reset = [this] {
        join(Master);
        tell(info(7));
        store.guildUnions[1] = relation(1, 7, 8, GuildUnionSchema::UnionType::Complete);
        // Throws away what the set-up has told.
        told();
    };
    reset();
    // The end of another guild is told, but the player's guild and unions stay.
    tellOf<GuildDestroy::Result>(9);
    EXPECT_EQ(told(), "info ");
    tellOf<GuildDestroy::Result>(7);
    EXPECT_EQ(told(), "info Guild_Destroy end clear ");
    EXPECT_TRUE(!store.getGuild(7) && store.guildUnions.empty() && !Session::instance()->guildJoinState);

    reset();
    // Who leaves loses the guild's record at once, while the unions are still there.
    tellOf<GuildLeave::Result>(7, [](auto& message) { message.memberId = 1; });
    EXPECT_EQ(told(), "info ");
    EXPECT_TRUE(!store.getGuild(7) && store.GetUnion(7, 8) && DataStore::myGuildId() == 0);

    reset();
    // After a ban it is the other way round: the unions are emptied and the record of the guild
    // stays. The player's own guild is 0 in both cases.
    tellOf<GuildBanMember::Result>(7, [](auto& message) { message.memberId = 1; });
    EXPECT_EQ(told(), "Guild_Ban banned clear unions ");
    EXPECT_TRUE(store.getGuild(7) && store.guildUnions.empty() && DataStore::myGuildId() == 0);
}

TEST_F(DataStoreTest, KeepsNewsMaterialsAndRaids) {
    // These are 51 pieces of news, numbered 0 to 50. 50 are kept, so number 0 has gone and number
    // 1 is the first.
    for (int32_t i = 0; i <= 50; ++i) {
        tellOf<GuildNewsNotify>(7, [&](auto& message) {
            message.news = std::make_shared<GuildNewsSchema>();
            message.news->narg0 = i;
            message.totalExp = i;
        });
    }
    GuildRecord& guild = *store.getMyGuild();
    EXPECT_TRUE(guild.news.size() == 50 && guild.news[0]->narg0 == 1 && guild.info->exp == 50);
    tellOf<GuildNewsNotify>(7, [](auto& message) { message.totalExp = 60; });
    EXPECT_TRUE(guild.news.size() == 50 && guild.info->exp == 60) << "a notice may bring no news";

    tellOf<GuildDonate::Result>(7, [](auto& message) {
        const auto wood = std::make_shared<MaterialSchema>();
        wood->subId = 5;
        wood->num = 4;
        // The same wood twice, with a gap between: 4 and 4 are added up to 8.
        message.mat = {wood, nullptr, wood};
    });
    EXPECT_EQ(guild.getMaterial(5), 8);
    // Taking the last ones removes the entry. Having 0 of something is true even without an entry.
    guild.removeMaterial(5, 8);
    EXPECT_TRUE(guild.inventory.empty() && guild.hasMaterial(5, 0) && !guild.hasMaterial(5, 1));

    told();
    const auto raid = std::make_shared<GuildRaidSchema>();
    raid->Id = 4;
    raid->guildId = 7;
    tellOf<CreateGuildRaid::Result>(7, [&](auto& message) { message.info = raid; });
    // The same raid comes three times, twice as created and once in the list, and is held once.
    // Both creations are told, the list is not.
    tellOf<CreateGuildRaid::Result>(7, [&](auto& message) { message.info = raid; });
    tellOf<GetGuildRaidList::Result>(7, [&](auto& message) { message.list = {nullptr, raid}; });
    EXPECT_EQ(guild.raidList.size(), 1u);
    const auto next = std::make_shared<GuildRaidSchema>(*raid); // in the same field
    next->Id = 5;
    // A field has one raid at a time, so number 5 takes the place of number 4.
    guild.addRaid(next);
    EXPECT_EQ(*guild.raidList, std::vector{next});
    const auto elsewhere = std::make_shared<GuildRaidSchema>(*raid);
    elsewhere->Id = 6;
    elsewhere->fieldId = "OgreHall";
    guild.addRaid(elsewhere);
    // Number 4 now pushes out 5, as they share a field. It goes into the same place, ahead of the
    // raid elsewhere, and not to the end.
    guild.addRaid(raid);
    EXPECT_EQ(*guild.raidList, (std::vector{raid, elsewhere})) << "each keeps its place";
    guild.removeRaid(6);
    EXPECT_EQ(told(), "info Guild_RaidOpen info Guild_RaidOpen ");

    FieldData field;
    BattleSimulation battle(std::make_shared<FieldBattleParam>(), field);
    // Makes this battle the one the player is looking at; the type of its field decides below
    // whether the result is announced.
    const SeenBattle view(1, battle);
    const auto ends = [this](int32_t winner) {
        tellOf<GuildRaidBattleResult>(7, [&](auto& message) {
            message.raidId = 4;
            message.winTeamFlag = winner;
        });
        return told();
    };
    // Flag 0 is a success and 1 a failure. The raid goes with the first result, and the second is
    // announced even so.
    EXPECT_EQ(ends(0), "Guild_RaidSuccess ");
    EXPECT_TRUE(guild.raidList.empty());
    EXPECT_EQ(ends(1), "Guild_RaidFail ");
    field.type = BattleType::GuildRaid;
    EXPECT_EQ(ends(0), "") << "there the player sees it";
}

TEST_F(DataStoreTest, UnionsComeAndGo) {
    using enum GuildUnionSchema::UnionType;
    GuildUnionList::Result list;
    list.unions = {relation(1, 7, 8, Complete, 20), nullptr, relation(2, 9, 7, Complete, 10),
                   relation(3, 5, 7, Request), relation(4, 8, 9, Complete)};
    tell(list);
    EXPECT_EQ(told(), "unions ");
    // Sorted by the time of the change, 10 before 20, not by number or by place in the list. It
    // does not matter which of the two guilds asked.
    EXPECT_EQ(store.GetUnionGuildUnionIdList(7), (std::vector<uint64_t>{2, 1}));
    EXPECT_EQ(store.GetUnionRequestUnionIdList(7), (std::vector<uint64_t>{3}));
    // No guild gives no list of requests at all, but an empty list of unions.
    EXPECT_TRUE(store.GetUnionRequestUnionIdList(0).absent() && store.GetUnionGuildUnionIdList(0).empty());
    // The order counts: union 1 runs from 7 to 8.
    EXPECT_TRUE(store.GetUnion(7, 8) && !store.GetUnion(8, 7));
    // The target is whichever side is not the player's guild. Union 2 runs from 9 to 7, so it is
    // 9. Union 4 is between 8 and 9 and does not concern the player, hence 0.
    EXPECT_EQ(store.GetUnionTargetGuildId(2), 9u);
    EXPECT_EQ(store.GetUnionTargetGuildId(4), 0u);
    // The player's own guild counts as well while it has a union. A mere request, as from 5, does
    // not.
    EXPECT_TRUE(store.IsUnion(8) && store.IsUnion(7) && !store.IsUnion(5) && !store.IsUnion(0));

    const SampleData data;
    TestBattle battle;
    Monster &mine = battle.add(Uid::PC), &ally = battle.add(Uid::PC);
    mine.getInfo()->guildId = 7;
    // The ally has no guild yet. The battle asks through this checker, and the store answers it.
    EXPECT_FALSE(FieldData::unionChecker->IsUnion(mine, ally));
    ally.getInfo()->guildId = 8;
    EXPECT_TRUE(FieldData::unionChecker->IsUnion(mine, ally));

    tellOf<GuildUnionComplete::Result>(7, [](auto& message) {
        message.guildUnion = relation(6, 7, 5, Complete);
        // Guild 5 had asked first. Once 7 and 5 are united, that request in the other direction
        // has to go.
        message.deleteReversUnion = relation(3, 5, 7, Request);
    });
    EXPECT_TRUE(store.IsUnion(5) && !store.GetUnion(3));
    told();
    tellOf<GuildUnionDestroy::Result>(5, [](auto& message) { message.unionUid = 6; });
    // The second notice finds no union 6 any more and opens no second popup.
    tellOf<GuildUnionDestroy::Result>(5, [](auto& message) { message.unionUid = 6; });
    EXPECT_EQ(told(), "ended:5:6 ");
    // 77 is unknown and is passed over. With 1 and 2 gone the player's guild has no union left, so
    // even 7 no longer counts.
    tellOf<GuildUnionRequestCancel::Result>(7, [](auto& message) { message.unionUids = {1, 2, 77}; });
    EXPECT_FALSE(store.IsUnion(7));
}

TEST_F(DataStoreTest, AnAnswerAboutAUnionReachesWhoeverClicked) {
    int done = 0;
    const auto ask = [&done] { UnionAsk::expect<GuildUnionRequest>([&done] { ++done; }); };
    const auto answer = [this](int32_t errorCode) {
        tellOf<GuildUnionRequest::Result>(7, [&](auto& message) { message.errorCode = errorCode; });
    };
    // An answer to nobody must not show a message.
    answer(10503);
    EXPECT_FALSE(Scenes::find<Toast>()) << "nobody asked";
    for (const int32_t refused : {10501, 10502, 10503, 10504, 10505}) {
        ask();
        answer(refused);
        // The refusal has used up the question. If it were still open, this success would count as
        // its answer and raise done.
        answer(0); // to somebody else
        EXPECT_EQ(done, 0) << refused;
        EXPECT_EQ(toast(), "There is a union or a request already.");
        // Clears the message so that the next round cannot read the old one.
        Toast::SkipToast();
    }
    ask();
    answer(0);
    EXPECT_EQ(done, 1);
}

TEST_F(DataStoreTest, CastlesChangeHands) {
    using enum CastleInfo::Phase;
    const auto castle = [](const char* id, uint64_t owner) {
        const auto castle = std::make_shared<DataStore::Castle>();
        castle->castleId = id;
        // Without an owner there are no bids either.
        if (owner == 0) return castle;
        castle->ownerGuild = std::make_shared<GuildSimpleInfo>();
        castle->ownerGuild->id = owner;
        const auto bid = std::make_shared<CastleBattleBidDetail>();
        bid->guildInfo = castle->ownerGuild;
        castle->bidList = {nullptr, bid};
        return castle;
    };
    CastleStateNotify state;
    state.phase = Battle;
    state.castles = {castle("north", 7), nullptr, castle("south", 0)};
    tell(state);
    // A castle not heard of before counts as having been in Bid. The first word is there because
    // the player's guild has become an owner.
    EXPECT_EQ(told(), "info north:Bid-Battle south:Bid-Battle ");
    EXPECT_EQ(store.getMyGuild()->castleOwned, "north");
    EXPECT_TRUE(store.isOwnerOfCastle(7) && store.isBidderOfCastle(9) && !store.isBidderOfCastle(0));

    CastleBattle_Enter::Result entered;
    entered.reservationNumber = 5;
    tell(entered);
    // The same phase again must not take away the ticket.
    tell(state);
    EXPECT_TRUE(store.getCastleBattleQueueTicket() == 5 && store.isAbleCancelCastleBattle());
    // Going to an ordinary field while waiting keeps the player waiting for the start.
    store.sceneChangeCastleBattle(BattleType::Field);
    EXPECT_EQ(store.getCastleBattleSeq(), CastleInfo::BattleSeq::WaitStart);
    CastleBattle_StartingNotify starting;
    starting.startTime = 99;
    tell(starting);
    EXPECT_EQ(store.getCastleBattleStartTime(), 99);
    told();

    state.phase = Bid;
    // The south is not in this list, and nothing is told about it.
    state.castles = {castle("north", 8)};
    tell(state);
    EXPECT_EQ(told(), "info north:Battle-Bid ");
    // The end of the battle phase takes the ticket away, and the castle has gone to guild 8.
    EXPECT_TRUE(store.isAbleEnterCastleBattle() && store.getCastleBattleQueueTicket() == 0);
    EXPECT_FALSE(store.getMyGuild()->isCastleOwner());
    // Once the count-down runs, the same change of scene has another effect than above: the place
    // is lost, and the player may enter anew.
    store.countDownCastleBattle(99);
    store.sceneChangeCastleBattle(BattleType::Field);
    EXPECT_TRUE(store.isAbleEnterCastleBattle()) << "who leaves during the count-down misses it";
}

TEST_F(DataStoreTest, RemembersMutedUnionsOfEachCharacter) {
    const auto saved = [] { return ClientSaveData::HeroDependency::Get(1, "mutedUnionGuilds"); };
    store.SetUnionChatMuted(7, true);
    // Muting twice must not write the guild twice.
    store.SetUnionChatMuted(7, true);
    store.SetUnionChatMuted(9, true);
    EXPECT_EQ(saved(), "7;9");
    store.SetUnionChatMuted(7, false);
    store.SetUnionChatMuted(9, false);
    EXPECT_EQ(saved(), "");

    // Parts that are no number are passed over and the reading goes on, so 34 is still found. Nor
    // may "x" turn into a muted guild 0.
    ClientSaveData::HeroDependency::Set(1, "mutedUnionGuilds", "12;x;;34");
    store.enterCastleBattle(1);
    // Drops the guilds and reads the muted unions of character 1. With 0 there is no character,
    // and none are muted.
    DataStore::Clear(1);
    EXPECT_EQ(store.getCastleBattleQueueTicket(), 1) << "until the next news of the castles";
    EXPECT_TRUE(store.IsUnionChatMuted(12) && store.IsUnionChatMuted(34) && !store.IsUnionChatMuted(0));
    EXPECT_TRUE(store.guilds.empty());
    DataStore::Clear(0);
    EXPECT_FALSE(store.IsUnionChatMuted(12));
}

} // namespace
} // namespace game
