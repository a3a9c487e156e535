/*
 * Builds effect ids from a path and a key, and turns them into file names and hashes. The ids of
 * states, shields and damage over time all use the key "0" and differ only in the EffectPath they
 * start from.
 */
#include "core/effects/EffectId.h"

namespace game {

EffectId::EffectId(Text bundlename, Text path, Text key)
    : bundlename(std::move(bundlename)), path(std::move(path)), key(std::move(key)) {}

EffectId::EffectId(const EffectPath& effectPath, Text key)
    : EffectId(effectPath.bundlename, effectPath.path, std::move(key)) {}

EffectId EffectId::createState(MonsterStateType stateType) {
    return {EffectPath::createState(stateType), "0"};
}

EffectId EffectId::createShield(ShieldType shieldType) {
    return {EffectPath::createShield(shieldType), "0"};
}

EffectId EffectId::createShieldHit(ShieldType shieldType) {
    return {EffectPath::createShieldHit(shieldType), "0"};
}

EffectId EffectId::createDot(AttributeType attrType) {
    return {EffectPath::createDot(attrType), "0"};
}

std::string EffectId::toAbsPath() const {
    return EffectPath{bundlename, path}.toAbsPath(key);
}

} // namespace game

std::size_t std::hash<game::EffectId>::operator()(const game::EffectId& id) const {
    const std::hash<std::string> textHash;
    // An absent text hashes like an empty one, though the ids compare as different; such ids
    // merely share a hash.
    return ((textHash(id.bundlename) * 397 ^ textHash(id.path)) * 397) ^ textHash(id.key);
}
