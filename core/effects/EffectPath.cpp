/*
 * Builds the two-part names under which effect data is found, and turns them into asset files.
 * Shared effects lie in bundles whose names start with an underscore after the root, while those
 * of a race lie in a bundle named after it. The create methods only put names together;
 * toAbsPath() adds the key of the entry.
 */
#include "core/effects/EffectPath.h"

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/values/RaceType.h"
#include "data/abilities/AttributeType.h"
#include "data/states/MonsterStateType.h"
#include "data/states/ShieldType.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

constexpr std::string_view bundleRoot = "effectdata/";

} // namespace

EffectPath EffectPath::createDot(AttributeType attr) {
    return {"effectdata/_dot", toLower(toText(attr))};
}

EffectPath EffectPath::createShield(ShieldType type) {
    return {"effectdata/_shield", toLower(toText(type))};
}

EffectPath EffectPath::createShieldHit(ShieldType type) {
    // The hit effect lies beside the shield's own and differs only by the ending.
    return {"effectdata/_shield", toLower(toText(type)) + "_hit"};
}

EffectPath EffectPath::createState(MonsterStateType state) {
    return createStateCustom(toLower(toText(state)));
}

// Takes the name as it is, whereas createState() passes the state's name in lower case.
EffectPath EffectPath::createStateCustom(Text name) {
    return {"effectdata/_state", std::move(name)};
}

EffectPath EffectPath::createProjectile(Text projectileId) {
    return {"effectdata/_projectile", std::move(projectileId)};
}

EffectPath EffectPath::createEtc(Text id) {
    return {"effectdata/_etc", std::move(id)};
}

EffectPath EffectPath::createItemSkill(int32_t id) {
    return {"effectdata/_itemskill", toText(id)};
}

EffectPath EffectPath::createSkill(const RaceType& raceType, int32_t skillType, std::string_view operName) {
    // Skill type 2 with the operation "start" gives "skill2_start".
    return {makeBundleName(raceType), format("skill{0}_{1}", skillType, operName)};
}

EffectPath EffectPath::createSeq(const RaceType& raceType, std::string_view seqname) {
    return {makeBundleName(raceType), format("seq_{0}", seqname)};
}

EffectPath EffectPath::createAlive(const RaceType& raceType) {
    return {makeBundleName(raceType), "alive"};
}

std::string EffectPath::makeBundleName(const RaceType& raceType) {
    return std::string(bundleRoot) + toLower(raceType.rtype());
}

std::string EffectPath::toBundleDir(std::string_view bundlename) {
    // Cuts off as many characters as the root has, without comparing them: "effectdata/_dot" gives
    // "_dot". The minimum keeps substr from throwing on a shorter name, which gives an empty text.
    return toLower(bundlename.substr(std::min(bundlename.size(), bundleRoot.size())));
}

std::string EffectPath::toAbsPath(std::string_view key) const {
    // Bundle "effectdata/_projectile", path "arrow" and key "0" give
    // "Assets/Data/effectdata/_projectile/arrow#0.asset". Only the directory is put in lower case
    // here.
    return format("Assets/Data/effectdata/{0}/{1}#{2}.asset", toBundleDir(bundlename), path, key);
}

void EffectPath::sync(ISynchronizer& s) {
    s.sync("bundlename", bundlename);
    s.sync("path", path);
}

} // namespace game
