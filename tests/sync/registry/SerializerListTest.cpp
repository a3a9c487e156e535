/*
 * Checks the serializer listing against what the families really bind. A fresh SerializerBinder
 * offers the listed names with their ids; binding the families then fills its bound and unlisted
 * parts, and the tests compare the three. The last test goes from an id to a new object.
 */
#include "sync/registry/SerializerList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "messages/base/ServerError.h"
#include "sync/registry/SerializerBinder.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Unlisted : public ISyncObjectNullable {
    void sync(ISynchronizer&) override {}
};

// One past the highest listed id, so gaps below it are not offered.
int32_t nextId(const SerializerBinder& binder) {
    int32_t last = 0;
    for (const auto& [name, entry] : binder.listed) last = std::max(last, entry.id);
    return last + 1;
}

TEST(SerializerList, GivesEveryClassAnIdOfItsOwn) {
    const SerializerBinder binder;
    std::set<int32_t> ids;
    for (const auto& [name, entry] : binder.listed) {
        EXPECT_TRUE(ids.insert(entry.id).second)
            << name << " has the id of another class: " << entry.id << ". Free from " << nextId(binder);
        EXPECT_TRUE(entry.id >= 77 && entry.id <= 0xFFFF) << name;
    }
}

TEST(SerializerList, BindsEveryClassOnceAndUnderItsListedName) {
    SerializerBinder binder;
    binder.bindFamilies();
    EXPECT_THAT(binder.unlisted, IsEmpty())
        << "They need type ids in sync/registry/, from " << nextId(binder);

    // A copy from which each bound id is struck out. What remains was listed, but no family bound
    // it.
    std::map<std::string, SerializerBinder::Entry> unbound = binder.listed;
    // Has to exist before the sets are built, since they log while they are constructed.
    const LogCapture log;
    for (const auto& [kind, serializers] : binder.bound) {
        SerializerDefSet set(serializers); // logs an id that two have
        for (const ISerializerDef& def : serializers)
            std::erase_if(unbound, [&](const auto& entry) { return entry.second.id == def.Idx; });
    }
    EXPECT_THAT(log.lines(), IsEmpty());
    std::vector<std::string> names;
    for (const auto& [name, entry] : unbound) names.push_back(name);
    EXPECT_THAT(names, IsEmpty()) << "Their families bind them, see SerializerBinder.h";

    // Comes last because it adds to the binder's unlisted names. The ending is compared, so a
    // namespace before the name does no harm.
    binder.bind<Unlisted>();
    EXPECT_THAT(binder.unlisted, ElementsAre(testing::EndsWith("Unlisted")));
}

TEST(SerializerList, MakesNewObjectsByTheirId) {
    const auto object = SerializerList::NetMsgSet().idxTbl.at(77).Create();
    EXPECT_NE(dynamic_cast<NetMsg::ServerError*>(object.get()), nullptr);
}

} // namespace
} // namespace game
