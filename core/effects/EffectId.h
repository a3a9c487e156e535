#pragma once

#include <cstddef>
#include <functional>
#include <string>

#include "core/containers/Maybe.h"
#include "core/effects/EffectPath.h"

namespace game {

// One entry of the effect data at an EffectPath.
class EffectId {
public:
    Text bundlename;
    Text path;
    Text key;

    static const EffectId Null;

    EffectId() = default;
    EffectId(Text bundlename, Text path, Text key);
    EffectId(const EffectPath& effectPath, Text key);

    // The effects that all states, shields and damage over time of one kind share.
    static EffectId createState(MonsterStateType stateType);
    static EffectId createShield(ShieldType shieldType);
    static EffectId createShieldHit(ShieldType shieldType);
    static EffectId createDot(AttributeType attrType);

    // The entry's asset file: see EffectPath.
    std::string toAbsPath() const;

    // Whether all three texts are there, empty or not.
    explicit operator bool() const { return bundlename.present() && path.present() && key.present(); }

    bool operator==(const EffectId&) const = default;
};

inline const EffectId EffectId::Null;

} // namespace game

template <>
struct std::hash<game::EffectId> {
    std::size_t operator()(const game::EffectId& id) const;
};
