/*
 * Sends friend and social-group notices through a served client and checks which announcements
 * reach the player. The fixture turns each pushed event into "type:id:name " in a log. An
 * announcement carries a name, so a test usually calls add(), then meet() to answer the request
 * for the character, then told() to read the log. The friend list and the social group belong to
 * the one Session instance, so setting another team or group changes what later notices act on.
 */
#include "client/net/session/FriendMessages.h"

#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FriendList.h"
#include "client/news/IngamePushManager.h"
#include "core/generic/EnumUtil.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

using namespace NetMsg;

class FriendMessagesTest : public testing::Test {
protected:
    FriendMessagesTest() {
        AvatarManager::StaticInit();
        listener->listen(IngamePushManager::pushed,
                         [this](PushType type, const IngamePushManager::Subject& about) {
                             const auto& person = std::get<IngamePushManager::Person>(about);
                             log += format("{0}:{1}:{2} ", toText(type), person.id, person.name);
                         });
    }
    void add(uint64_t id, FriendType type) {
        FriendListAddNotify notify;
        notify.friend_ = std::make_shared<FriendInfo>();
        notify.friend_->id = id;
        notify.friend_->type = type;
        client.tell(notify);
    }
    void remove(uint64_t id, FriendType type, FriendEventType eventType) {
        FriendListRemoveNotify notify;
        notify.friendId = id;
        notify.type = type;
        notify.eventType = eventType;
        client.tell(notify);
    }
    // The server answers who the character is.
    void meet(uint64_t teamId, std::size_t requests) {
        GetAvatarGuild::Result card;
        card.teamId = teamId;
        card.avatar = std::make_shared<AvatarGuildSchema>();
        card.avatar->teamName = format("N{0}", teamId);
        // requests counts the GetAvatarGuild requests of the whole test so far, and the newest of
        // them is answered: meet(5, 1) and then meet(6, 2). Repeating its packetIdx ties the
        // answer to that request.
        card.reqPacketIdx = client.asked<GetAvatarGuild>(requests).back()->packetIdx;
        client.tell(card);
    }
    // Reading empties the log, so each expectation sees only what came since the last one.
    std::string told() { return std::exchange(log, ""); }

    // Members are built in this order, so the client stands before friends is bound to the list of
    // the Session instance.
    ServedClient client;
    Component* listener = SceneObject::create("listener")->add<Component>();
    std::string log;
    FriendList& friends = *Session::instance()->friendList;
};

TEST_F(FriendMessagesTest, AFriendIsAnnouncedThoughHisNameComesLate) {
    // The step from Requesting to Friend is what gets announced. The list knows it at once, but
    // the push waits until meet() brings the name.
    add(5, FriendType::Requesting);
    add(5, FriendType::Friend);
    EXPECT_EQ(friends.IsFriend(5), FriendType::Friend);
    EXPECT_EQ(told(), "");
    meet(5, 1);
    EXPECT_EQ(told(), "Friend_Accepted:5:N5 ");
    add(5, FriendType::Friend);
    EXPECT_EQ(told(), "") << "he was one";
    add(6, FriendType::Requested);
    meet(6, 2);
    EXPECT_EQ(told(), "Friend_Requested:6:N6 ");
    // A notice that carries no friend must be survived.
    client.tell(FriendListAddNotify());
}

TEST_F(FriendMessagesTest, TellsWhatHasComeWhileHeWasAway) {
    // Hands the session a fresh team with 5 and 6 in its friend list, without any notice for
    // either.
    const auto comeBack = [](FriendType wish, FriendType answer) {
        List<std::shared_ptr<FriendInfo>> all;
        for (const auto& [id, type] : {std::pair<uint64_t, FriendType>{5, wish}, {6, answer}}) {
            const auto info = all.edit().emplace_back(std::make_shared<FriendInfo>());
            info->id = id;
            info->type = type;
        }
        Session::instance()->setTeamInfo(std::make_shared<TeamInfo>(), nullptr, nullptr, all, nullptr);
    };
    // 6 was already known as Requesting and his name has been fetched, so his acceptance is told
    // during comeBack. 5 is new and follows when his name arrives, which explains the order in the
    // log.
    add(6, FriendType::Requesting);
    meet(6, 1);
    comeBack(FriendType::Requested, FriendType::Friend);
    meet(5, 2);
    EXPECT_EQ(told(), "Friend_Accepted:6:N6 Friend_Requested:5:N5 ");
    comeBack(FriendType::Requested, FriendType::Friend);
    EXPECT_EQ(told(), "") << "he knows";
}

TEST_F(FriendMessagesTest, TellsNobodyElseWhoseNameComesLate) {
    add(5, FriendType::Requested);
    // The name was asked for on behalf of the former character. With team 99 in its place, the
    // late answer must not announce anything.
    const auto other = std::make_shared<TeamInfo>();
    other->team.Id = 99;
    Session::instance()->setTeamInfo(other, nullptr, nullptr, {}, nullptr);
    meet(5, 1);
    EXPECT_EQ(told(), "");
}

TEST_F(FriendMessagesTest, TellsHowItEnds) {
    // He arrives as a friend without having stood as Requesting, and that is not announced: the
    // log below holds only the break.
    add(5, FriendType::Friend);
    meet(5, 1);
    remove(5, FriendType::Friend, FriendEventType::Me);
    EXPECT_EQ(told(), "Friend_Broken:5:N5 ");
    EXPECT_TRUE(friends.isUnknown(5));
    // 5 is no longer in the list here, yet a withdrawn request is still told under his name,
    // worded by the event type; None stays silent.
    const std::pair<FriendEventType, const char*> cases[] = {
        {FriendEventType::None, ""},
        {FriendEventType::Me, "Friend_Request_Refused:5:N5 "},
        {FriendEventType::Other, "Friend_Request_Refuse:5:N5 "},
        {FriendEventType::Cancel, "Friend_Request_Cancel:5:N5 "}};
    for (const auto& [eventType, notice] : cases) {
        remove(5, FriendType::Requesting, eventType);
        EXPECT_EQ(told(), notice);
    }
    add(5, FriendType::Requesting);
    remove(5, FriendType::Requesting, FriendEventType::Me);
    EXPECT_EQ(told(), "Friend_Broken:5:N5 Friend_Request_Refused:5:N5 ") << "he stood in the list";
}

TEST_F(FriendMessagesTest, KnowsWhoIsOnline) {
    add(5, FriendType::Friend);
    meet(5, 1);
    Session::instance()->setSocialGroup(std::make_shared<SocialGroupInfo>());
    // The first notice has no member and must change nothing.
    SocialMemberEnterNotify comes;
    client.tell(comes);
    comes.member = std::make_shared<SocialMember>();
    comes.member->teamId = 5;
    // online stays false unless Get calls back before it returns, so the card must have been
    // fetched by meet() beforehand.
    const auto isOnline = [] {
        bool online = false;
        AvatarManager::Get(5, Session::instance(),
                           [&](uint64_t, const auto& card) { online = card->online; });
        return online;
    };
    client.tell(comes);
    EXPECT_TRUE(isOnline());
    EXPECT_EQ(Session::instance()->socialGroup->members.size(), 1u);
    // Ending the friendship takes 5 out of the group as well, but his card stays online until a
    // leave notice comes.
    remove(5, FriendType::Friend, FriendEventType::Me);
    EXPECT_TRUE(Session::instance()->socialGroup->members.empty());
    EXPECT_TRUE(isOnline()) << "though he is no friend";
    client.tell(comes);
    SocialMemberLeaveNotify goes;
    goes.teamId = 5;
    client.tell(goes);
    EXPECT_FALSE(isOnline());
    EXPECT_TRUE(Session::instance()->socialGroup->members.empty());
}

TEST_F(FriendMessagesTest, ANewNameIsNoArrival) {
    const auto group = std::make_shared<SocialGroupInfo>();
    Session::instance()->setSocialGroup(group);
    std::string arrived;
    group->onMemberEvent = [&](const SocialMember& member, SocialMemberState) {
        arrived += member.teamName.get() + "@" + member.fieldId.get() + " ";
    };
    // Four notices give three events. The second changes only the name and is silent; the third
    // changes the field; the fourth repeats the third and is reported all the same.
    for (const auto& [name, field] :
         {std::pair("Ann", "Village"), {"Annabel", "Village"}, {"Annabel", "Mine"}, {"Annabel", "Mine"}}) {
        SocialMemberBattleStateNotify news;
        news.member = std::make_shared<SocialMember>();
        news.member->teamId = 5;
        news.member->teamName = name;
        news.member->fieldId = field;
        client.tell(news);
    }
    EXPECT_EQ(arrived, "Ann@Village Annabel@Mine Annabel@Mine ");
}

} // namespace
} // namespace game
