/*
 * Sorts a mixed list of relations by type, watches which changes are told, and fills the short
 * list of people met. Two helpers build entries and reduce lists to ids, so that order is compared
 * too. Changes are observed by two routes, a scene event and a numbered subscription.
 */
#include "client/net/stores/FriendList.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

std::shared_ptr<NetMsg::FriendInfo> info(uint64_t id, FriendType type) {
    const auto info = std::make_shared<NetMsg::FriendInfo>();
    info->id = id;
    info->type = type;
    return info;
}

std::vector<uint64_t> ids(const FriendList::Infos& infos) {
    std::vector<uint64_t> ids;
    for (const auto& info : infos) ids.push_back(info->id);
    return ids;
}
using Ids = std::vector<uint64_t>;

TEST(FriendList, KnowsTheRelationsThatTheServerLists) {
    FriendList list({info(1, FriendType::Friend), nullptr, info(2, FriendType::Requested),
                     info(3, FriendType::Child), info(4, FriendType::Friend)});
    EXPECT_EQ(ids(list.Friends()), (Ids{1, 4}));
    EXPECT_EQ(ids(list.Request()), Ids{2});
    EXPECT_EQ(ids(list.Families()), Ids{3});
    EXPECT_TRUE(list.isFamily(3) && !list.isFamily(1) && !list.isUnknown(2) && list.isUnknown(5));

    TestEngine engine;
    int heard = 0;
    SceneObject::create("friends")->add<Component>()->listen(FriendList::changed, [&] { ++heard; });
    std::vector<std::size_t> counts;
    const int32_t number = list.Subscribe([&](const auto& friends) { counts.push_back(friends.size()); });
    list.Add(info(2, FriendType::Friend)); // in its place
    EXPECT_EQ(ids(list.Friends()), (Ids{1, 2, 4}));
    list.Remove(9);
    list.Remove(1);
    EXPECT_EQ(heard, 2);
    list.Unsubscribe(number);
    list.Remove(2);
    // Subscribing calls back at once with all 4 entries, replacing 2 leaves 4, and removing 1
    // leaves 3. Remove(9) finds nobody and is not told.
    EXPECT_EQ(counts, (std::vector<std::size_t>{4, 4, 3}));
}

TEST(FriendList, RemembersWhomThePlayerMetLast) {
    FriendList list;
    for (uint64_t id = 1; id <= 21; ++id) list.AddNearBy(id);
    list.AddNearBy(5);
    const Ids met = ids(list.NearBys());
    EXPECT_EQ(met.size(), 20u);
    // The list holds 20, so the 21st pushes out 1. Meeting 5 again moves it to the front instead
    // of adding it twice.
    EXPECT_TRUE(met[0] == 5 && met[1] == 21 && met[19] == 2);

    list.AddRecents(5);
    list.Add(info(5, FriendType::Friend));
    EXPECT_EQ(list.NearBys()[0]->type, FriendType::Friend);
    // Add() is seen through NearBys(), while the entry in Recents() keeps its type.
    EXPECT_EQ(list.Recents()[0]->type, FriendType::None);
}

} // namespace
} // namespace game
