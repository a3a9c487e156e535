/*
 * Matches the classes that the families bind with the type ids in the .inc lists, by full class
 * name. The constructor fills listed first; bindFamilies then runs the function of each family,
 * and these come back to add, which needs the lists complete.
 */
#include "sync/registry/SerializerBinder.h"

#include "core/generic/Type.h"

namespace game {

// The same .inc file is read twice with another meaning of FAMILY: here it declares the functions,
// in bindFamilies it calls them.
#define FAMILY(name) void bind##name(SerializerBinder& binder);
#include "sync/registry/SerializerFamilies.inc"
#undef FAMILY

void SerializerBinder::bindFamilies() {
#define FAMILY(name) bind##name(*this);
#include "sync/registry/SerializerFamilies.inc"
#undef FAMILY
}

SerializerBinder::SerializerBinder() {
    static constexpr Line netMsgSet[] = {
#include "sync/registry/NetMsgSet.inc"
    };
    static constexpr Line schemaSet[] = {
#include "sync/registry/SchemaSet.inc"
    };
    static constexpr Line battleParamSet[] = {
#include "sync/registry/BattleParamSet.inc"
    };
    static constexpr Line fieldDataSet[] = {
#include "sync/registry/FieldDataSet.inc"
    };
    list(SerializerIdx::NetMsg, "game::NetMsg::", netMsgSet);
    list(SerializerIdx::Schema, "game::", schemaSet);
    list(SerializerIdx::BattleParam, "game::", battleParamSet);
    list(SerializerIdx::FieldData, "game::", fieldDataSet);
}

void SerializerBinder::list(SerializerIdx kind, const std::string& scope, std::span<const Line> lines) {
    // Makes the entry even if no class is ever bound for this kind, so that a set, perhaps an
    // empty one, is built for it.
    bound[kind];
    for (const auto& [name, id] : lines) listed[scope + name] = {kind, id};
}

void SerializerBinder::add(ISerializerDef def) {
    const std::string name = Type::named(def.type).fullName;
    const auto entry = listed.find(name);
    if (entry == listed.end()) {
        unlisted.push_back(name);
        return;
    }
    def.Idx = entry->second.id;
    bound[entry->second.kind].push_back(def);
}

} // namespace game
