#include <gtest/gtest.h>

#include "core/generic/Type.h"
#include "sync/SynchronizerMem.h"
#include "sync/registry/SerializerBinder.h"
#include "tests/support/FieldValues.h"

namespace game {
namespace {

// Leaves out the fields that are written with a fixed value.
std::vector<std::string> withoutConstants(std::vector<std::string> values) {
    std::erase_if(values, [](const std::string& value) { return value.starts_with("destroyed="); });
    return values;
}

// Covers every class that has a type id.
TEST(RecordFields, AllTravelAndArriveWhereTheyCameFrom) {
    SerializerBinder binder;
    binder.bindFamilies();
    for (const auto& [kind, classes] : binder.bound) {
        for (const ISerializerDef& def : classes) {
            SCOPED_TRACE(Type::named(def.type).fullName);
            const auto sent = def.Create(), received = def.Create();
            FieldValues before(true), after(false);
            sent->sync(before);

            const std::vector<uint8_t> bytes = SynchronizerMem::Save(*sent);
            SynchronizerMem s(bytes);
            received->sync(s);
            EXPECT_EQ(s.position(), bytes.size());
            received->sync(after);
            EXPECT_EQ(withoutConstants(before.values), withoutConstants(after.values));
        }
    }
}

} // namespace
} // namespace game
