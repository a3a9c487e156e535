/*
 * Checks how effect paths and ids are composed from a category or class and a name. The create
 * functions choose a bundle and a file in it; toAbsPath adds the entry after "#" to form the asset
 * path. An EffectId is such a path together with its entry.
 */
#include "core/effects/EffectPath.h"

#include <gtest/gtest.h>

#include "core/effects/EffectId.h"
#include "core/values/RaceType.h"
#include "data/abilities/AttributeType.h"
#include "data/states/MonsterStateType.h"
#include "data/states/ShieldType.h"

namespace game {
namespace {

TEST(EffectPath, OneBundleForEachCategoryAndClass) {
    const RaceType saint("Saint");
    // States known by value use the lower-case name, or the number if the value has no name, as
    // with 777. Custom texts keep their case, so "stun" and "Stun" are different files. The class
    // name, however, is lowered: "Saint" leads to "saint".
    const std::pair<EffectPath, const char*> cases[] = {
        {EffectPath::createDot(AttributeType::Fire), "_dot/fire"},
        {EffectPath::createShield(ShieldType::Magic), "_shield/magic"},
        {EffectPath::createShieldHit(ShieldType::Physical), "_shield/physical_hit"},
        {EffectPath::createState(MonsterStateType::Stun), "_state/stun"},
        {EffectPath::createState(MonsterStateType{777}), "_state/777"},
        {EffectPath::createStateCustom("Stun"), "_state/Stun"},
        {EffectPath::createProjectile("Arrow"), "_projectile/Arrow"},
        {EffectPath::createEtc("Heal"), "_etc/Heal"},
        {EffectPath::createItemSkill(12), "_itemskill/12"},
        {EffectPath::createSkill(saint, 3, "hit"), "saint/skill3_hit"},
        {EffectPath::createSeq(saint, "Idle"), "saint/seq_Idle"},
        {EffectPath::createAlive(saint), "saint/alive"},
    };
    for (const auto& [path, file] : cases) {
        EXPECT_EQ(path.toAbsPath("0"), "Assets/Data/effectdata/" + std::string(file) + "#0.asset");
    }
    EXPECT_EQ(cases[0].first.bundlename, "effectdata/_dot");
}

TEST(EffectPath, IsThereWithEmptyTexts) {
    // A path is there as soon as both texts are present, even if they are empty; an absent one
    // makes it false.
    EXPECT_TRUE((EffectPath{"", ""}));
    EXPECT_FALSE((EffectPath{"effectdata/_etc", {}}));
}

TEST(EffectId, NamesAnEntryOfAPath) {
    const EffectId stun = EffectId::createState(MonsterStateType::Stun);
    EXPECT_EQ(stun, EffectId(EffectPath::createState(MonsterStateType::Stun), "0"));
    EXPECT_EQ(stun.toAbsPath(), "Assets/Data/effectdata/_state/stun#0.asset");
    // Both ways of building the id have to give the same hash, since equal keys must hash alike.
    EXPECT_EQ(std::hash<EffectId>()(stun), std::hash<EffectId>()(EffectId("effectdata/_state", "stun", "0")));
    EXPECT_EQ(EffectId::createShieldHit(ShieldType::All).path, "all_hit");
    EXPECT_TRUE(stun);
    EXPECT_FALSE(EffectId::Null);
    // Null is more than three empty texts: the two have to stay unequal.
    EXPECT_NE(EffectId::Null, EffectId("", "", ""));
}

} // namespace
} // namespace game
