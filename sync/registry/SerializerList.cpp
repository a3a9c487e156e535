#include "sync/registry/SerializerList.h"

#include "core/log/Logger.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

namespace {

std::map<SerializerIdx, SerializerDefSet> buildSets() {
    SerializerBinder binder;
    binder.bindFamilies();
    for (const std::string& name : binder.unlisted) Logger::Error(format("{0} has no type id", name));

    std::map<SerializerIdx, SerializerDefSet> sets;
    for (const auto& [kind, serializers] : binder.bound) sets.emplace(kind, serializers);
    return sets;
}

const SerializerDefSet& setOf(SerializerIdx kind) {
    static const std::map<SerializerIdx, SerializerDefSet> sets = buildSets();
    return sets.at(kind);
}

} // namespace

// Replace it whenever one of the classes changes what it writes: a test says which one belongs to the new
// form.
constinit const std::string_view SerializerList::version = "Te7jYu0iBdAte1hRZej6yQ==";

const SerializerDefSet& SerializerList::NetMsgSet() {
    return setOf(SerializerIdx::NetMsg);
}
const SerializerDefSet& SerializerList::SchemaSet() {
    return setOf(SerializerIdx::Schema);
}
const SerializerDefSet& SerializerList::BattleParamSet() {
    return setOf(SerializerIdx::BattleParam);
}
const SerializerDefSet& SerializerList::FieldDataSet() {
    return setOf(SerializerIdx::FieldData);
}

} // namespace game
