#pragma once

#include <string>
#include <vector>

#include "client/battle/huds/HUDText.h"
#include "data/abilities/AttributeType.h"

namespace game {

class ClientProxy;
class Combatant;
class DamageInfo;
enum class MonsterAbilityType : int32_t;
enum class MonsterStateType : int32_t;
enum class ShieldType : int32_t;

// Chooses what rises from a combatant when something happens to it: numbers, words, and lines about its
// states.
class DamageCounter : public Component {
public:
    // How numbers of one kind look.
    struct TextConfig {
        Color color{1, 1, 1, 1};
        void authored(Authored& fields);
    };
    // How numbers of damage below a limit look.
    struct GradeTextConfig : TextConfig {
        int32_t limit = 0;
    };
    // The sign of an attribute, beside the number.
    struct AttrSpriteConfig {
        AttributeType attr = AttributeType::None;
        Ref<Texture> sprite;
        void authored(Authored& fields);
    };

    // The colour of words about others' blows, and about the player's own critical ones.
    static constexpr Color myColor{248 / 255.0f, 24 / 255.0f, 13 / 255.0f, 1};

    Color BufUpColor{1, 1, 1, 1}, BufDownColor{1, 1, 1, 1}, StateAddColor{1, 1, 1, 1},
        StateRemoveColor{1, 1, 1, 1}, ShieldAllColor{1, 1, 1, 1}, ShieldPhysicalColor{1, 1, 1, 1},
        ShieldMagicColor{1, 1, 1, 1};
    Ref<HUDText> centerText;
    TextConfig myDamageConfig, criticalDamageConfig, normalDamageConfig, lowLevelDamageConfig,
        petDamageConfig, healConfig, enemyHealConfig;
    std::vector<AttrSpriteConfig> attrSpriteConfigs;
    std::vector<Ref<Texture>> digitSprites, digitSpritesCriticals; // from 0 to 9

    void init(Combatant& owner);
    void Clear();

    void showDamage(ClientProxy* attacker, const DamageInfo& info); // the attacker may be gone
    void showHeal(int32_t amount, bool isFriend);

    // Lines between begin and end rise together.
    void begin() {}
    void showState(MonsterStateType state, bool added);
    void showBuf(MonsterAbilityType type, bool up);
    void showShield(const Combatant& who, ShieldType shieldType); // only the player's own
    void end();

    // The first one whose limit the damage is below, else the last; null for an empty list.
    static const GradeTextConfig* getConfig(const std::vector<GradeTextConfig>& configs, float damage);

    void onEnable() override;
    COMPONENT

private:
    void addText(const TextConfig& config, AttributeType attr, float number, bool isCritical,
                 bool sourceIsMyTeam);
    void addText(const char* key, const Color& color, bool sourceIsMyTeam);
    void providePictures() const;
    // How the number of a hit looks. Without an attacker it is gone.
    const TextConfig& configOf(const DamageInfo& info, bool hasAttacker) const;
    const char* wordFor(const DamageInfo& info) const; // in place of a number; null for nothing

    std::vector<HUDTextEntry::Line> building_;
    Ref<Combatant> owner_;
};

} // namespace game
