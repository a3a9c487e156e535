#include <gtest/gtest.h>

#include "core/generic/Type.h"
#include "messages/system/SystemMsgNotify.h"
#include "sync/SynchronizerMem.h"
#include "sync/registry/SerializerBinder.h"
#include "tests/support/data/FieldValues.h"

namespace game {
namespace {

// Leaves out the fields that are written with a fixed value, the skill of a state, which must be in the
// tables, and the keys of a row that writes them once more.
std::vector<std::string> comparable(std::vector<std::string> values) {
    for (const char* fixed :
         {"destroyed=", "readyTimeMinutes=", "openTime24Hours=", "playTimeMinutes=", "minPlayableLevel="}) {
        std::erase_if(values, [&](const std::string& value) { return value.starts_with(fixed); });
    }
    for (std::size_t i = 1; i < values.size(); ++i) {
        if (values[i].starts_with("opernum=")) values.erase(values.begin() + i - 1, values.begin() + i + 2);
    }
    const auto key = [&](std::size_t index) { return values[index].substr(0, values[index].find('=')); };
    for (std::size_t i = 0; i + 3 < values.size(); ++i) {
        const bool keysTwice = (i == 0 || key(i) == "Id") && key(i) == key(i + 2) && key(i + 1) == key(i + 3);
        if (keysTwice) values.erase(values.begin() + i, values.begin() + i + 2);
    }
    return values;
}

// Covers every class that has a type id.
TEST(RecordFields, AllTravelAndArriveWhereTheyCameFrom) {
    SerializerBinder binder;
    binder.bindFamilies();
    for (const auto& [kind, classes] : binder.bound) {
        for (const ISerializerDef& def : classes) {
            if (def.type == typeid(NetMsg::SystemMsgNotify)) continue; // has no fields without a message
            SCOPED_TRACE(Type::named(def.type).fullName);
            const auto sent = def.Create(), received = def.Create();
            FieldValues before(true), after(false);
            sent->sync(before);

            const std::vector<uint8_t> bytes = SynchronizerMem::Save(*sent);
            SynchronizerMem s(bytes);
            received->sync(s);
            EXPECT_EQ(s.position(), bytes.size());
            received->sync(after);
            EXPECT_EQ(comparable(before.values), comparable(after.values));
        }
    }
}

} // namespace
} // namespace game
