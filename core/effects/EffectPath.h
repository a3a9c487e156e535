#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Maybe.h"

namespace game {

enum class AttributeType : int32_t;
enum class MonsterStateType : int32_t;
enum class ShieldType : int32_t;
class ISynchronizer;
class RaceType;

// Names one asset of effect data by the category or character class that it is bundled with, and its place
// there.
class EffectPath {
public:
    Text bundlename; // "effectdata/saint"
    Text path;       // "skill3_hit"

    static EffectPath createDot(AttributeType attr);
    static EffectPath createShield(ShieldType type);
    static EffectPath createShieldHit(ShieldType type);
    static EffectPath createState(MonsterStateType state);
    static EffectPath createStateCustom(Text name);
    static EffectPath createProjectile(Text projectileId);
    static EffectPath createEtc(Text id);
    static EffectPath createItemSkill(int32_t id);
    static EffectPath createSkill(const RaceType& raceType, int32_t skillType, std::string_view operName);
    static EffectPath createSeq(const RaceType& raceType, std::string_view seqname);
    static EffectPath createAlive(const RaceType& raceType);

    static std::string makeBundleName(const RaceType& raceType);
    // The folder of a bundle's effect data: "saint".
    static std::string toBundleDir(std::string_view bundlename);

    // The asset file of one entry: "Assets/Data/effectdata/saint/skill3_hit#0.asset".
    std::string toAbsPath(std::string_view key) const;

    // Whether both texts are there, empty or not.
    explicit operator bool() const { return bundlename.present() && path.present(); }

    void sync(ISynchronizer& s);

    bool operator==(const EffectPath&) const = default;
};

} // namespace game
