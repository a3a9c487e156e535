#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/battle/huds/HudBase.h"
#include "client/battle/huds/IVisibleHUD.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class ChaoMarkWidget;
class ClientProxy;
class Combatant;
class DamageCounter;
class DamageInfo;
class GuildMarkWidget;
class Monster;
class MonsterState;
class NationWidget;

// Name, guild, health and numbers over a combatant. CombatantHudPool keeps it for the next one.
class CombatantHud : public HudBase<Combatant>, public IVisibleHUD {
public:
    // Of names where teams of several servers fight.
    GAME_NESTED_ENUM(HudTypeSub_GlobalMoba, Red, Blue, Green, Yellow, Gray, White)

    static constexpr Color FriendlyHpColor{198 / 255.0f, 248 / 255.0f, 54 / 255.0f, 1};
    static constexpr Color EnemyHpColor{1, 80 / 255.0f, 80 / 255.0f, 1};
    inline static bool ShowAlways = false; // health never fades, for developers

    // --- From the template ---
    Ref<NationWidget> nationality;
    Ref<GuildMarkWidget> guildmark;
    Ref<ChaoMarkWidget> chaoMark;
    Ref<Image> attrIcon; // of the element
    Ref<Label> tmp_name, tmp_guildname;
    Ref<SceneObject> root, hpBarRoot;        // all but the numbers, and the health
    Ref<Slider> hp, none, magical, physical; // each shield goes on where the one before ends
    Ref<Rect> NamePanel, GuildPanel;         // as wide as what is in them
    float markspace = 10;                    // behind each mark
    bool fixedHud = false;                   // it stays where the template put it
    float highlightDuration = 3;             // seconds for which a blow shows the health,
    float highlightFade = 1;                 // and in which that fades
    float fullAlpha = 0, normalAlpha = 0.5f; // of the health at rest: as long as it is whole, and afterwards

    HudType pooledType = HudType::Monster; // of the pool that it belongs to

    // None without an interface.
    static PooledPart<CombatantHud> create(Combatant& combatant);
    void init(Combatant& combatant) override;
    void destroy() override;

    void Invalidate() override;
    void activate(bool val); // it is to be seen, or no longer
    void setNameAlpha(float alpha);
    void SetDirty() { isDirty_ = true; } // its parts have other sizes
    void setHighlight() { highlightTimer_ = highlightDuration; }

    // --- What happens to it ---
    void showHitInfo(ClientProxy* attacker, const DamageInfo& dmgInfo); // the attacker may be gone
    void showHeal(float amt, bool isFriend);
    void onAddState(const MonsterState& state, bool showText);
    void onRemoveState(const MonsterState& state);
    static bool IsEnabledStateVisible(); // the player wants to read of states

    // --- Other names, until the next refresh ---
    void showStat(); // of the player's own hero, with his abilities, for developers
    // Any name, in the colour of that side. Does nothing, and gives false, where no guilds fight each other.
    bool SetCastleBattle(int32_t teamFlag, const std::string& name);

    // --- Whether it is seen ---
    HudType hudType() const override { return pooledType; }
    void RefreshHudType() override;
    HudTypeSub GetHudType() const override { return relationType_; }
    HudTypeSub relationTypeHp() const { return relationTypeHp_; } // for the colour of the health
    void SetVisible(bool visible) override;                       // its numbers show all the same
    void OnVisibleUpdated() override;

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    const Monster* monster() const; // none also after its end
    HudTypeSub getRelation(bool isHpColor) const;
    void SetNameAndColor();
    bool SetNameAndColor_GlobalBattle();
    void SetNationMark();
    void SetGuild();
    void SetGuildName(const std::string& name, uint64_t guildId, int32_t teamFlag);
    void showAttribute();
    void Layout();
    void Refresh();
    void setHpRatio(float hpRate, float noneRate, float magicalRate, float physicalRate);
    void setHPBarAlpha(float alpha);

    Ref<DamageCounter> damageCounter_;
    HudTypeSub relationType_ = HudTypeSub::Default, relationTypeHp_ = HudTypeSub::Default;
    std::vector<Ref<Graphic>> hpBarGraphics_;
    float hp_ = -1, none_ = -1, magical_ = -1, physical_ = -1; // as they are shown, like the alphas
    float nameAlpha_ = -1, hpBarAlpha_ = -1;
    float highlightTimer_ = 0;
    bool visible_ = true; // the player wants to see it
    bool isDirty_ = false;
};

} // namespace game
