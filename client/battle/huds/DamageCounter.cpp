/*
 * Turns what happens to one combatant into texts over it, which centerText shows. Numbers and
 * words for hits and heals go to centerText at once. Lines for states, abilities and shields
 * gather in building_ instead, and appear together when end() is called. init has to come first,
 * since it sets the owner whose position, team and health the numbers depend on; after Clear,
 * hits, heals and ability changes are ignored until the next init.
 */
#include "client/battle/huds/DamageCounter.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/texts/MonsterDescTool.h"
#include "data/combat/DamageInfo.h"
#include "data/framework/Data.h"
#include "data/states/MonsterStateTable.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED_RECORD(DamageCounter::TextConfig, color)
AUTHORED_RECORD(DamageCounter::AttrSpriteConfig, attr, sprite)
AUTHORED(DamageCounter, Component, BufUpColor, BufDownColor, StateAddColor, StateRemoveColor, ShieldAllColor,
         ShieldPhysicalColor, ShieldMagicColor, centerText, myDamageConfig, criticalDamageConfig,
         normalDamageConfig, lowLevelDamageConfig, petDamageConfig, healConfig, enemyHealConfig,
         attrSpriteConfigs, digitSprites, digitSpritesCriticals)

constexpr Color white{1, 1, 1, 1};

void DamageCounter::init(Combatant& owner) {
    providePictures();
    owner_ = &owner;
    centerText->init(owner.isMyTeam());
    centerText->object()->setActive(true);
}
void DamageCounter::onEnable() {
    if (centerText) centerText->object()->setActive(true);
}
void DamageCounter::Clear() {
    centerText->Clear();
    owner_ = nullptr;
}

// All counters share these pictures. The first one provides them.
void DamageCounter::providePictures() const {
    // One filled picture is enough to tell that an earlier counter has done this. A counter that
    // brings neither a first digit nor attribute pictures leaves the work to the next one.
    if (HUDTextEntry::digitSprites[0] || !HUDTextEntry::attrSprites.empty()) return;
    for (const AttrSpriteConfig& each : attrSpriteConfigs) HUDTextEntry::attrSprites[each.attr] = each.sprite;
    const auto fill = [](auto& all, const std::vector<Ref<Texture>>& from) {
        // The shorter side sets the count: surplus pictures are dropped, and places without a
        // picture stay as they were.
        std::copy_n(from.begin(), std::min(from.size(), all.size()), all.begin());
    };
    fill(HUDTextEntry::digitSprites, digitSprites);
    fill(HUDTextEntry::digitSpritesCritical, digitSpritesCriticals);
}

// --- One number or word ---

void DamageCounter::addText(const TextConfig& config, AttributeType attr, float number, bool isCritical,
                            bool sourceIsMyTeam) {
    // Reads owner_ unchecked, so callers make sure of it first.
    const Vector3 place = owner_->object()->position() + owner_->getAddPos();
    centerText->Add(place, attr, number, config.color, isCritical, 0, sourceIsMyTeam);
    if (isCritical) SoundPlayer::PlaySfx3D("critical", owner_->getPos());
}
void DamageCounter::addText(const char* key, const Color& color, bool sourceIsMyTeam) {
    centerText->Add(LocalStringMgr::getString("damagecounter", key), 0, color, sourceIsMyTeam);
}

// --- Hits ---

const DamageCounter::TextConfig& DamageCounter::configOf(const DamageInfo& info, bool hasAttacker) const {
    // The order decides. A critical hit on the player's own team still looks like any hit on that
    // team, and a critical one on others never reaches the health check. That check leaves shield
    // damage out: against 500 maximum health, 500 damage takes lowLevelDamageConfig, while 400
    // with 150 on the shield does not, though 550 is shown.
    const Monster& monster = *owner_->monster();
    const WorldProxy* const world = WorldProxy::instance();
    if (world && monster.teamFlag == world->myTeamFlag) return myDamageConfig;
    if (info.isCritical) return criticalDamageConfig;
    if (info.dmg >= monster.getMaxHp()) return lowLevelDamageConfig;
    return hasAttacker ? normalDamageConfig : petDamageConfig;
}

const char* DamageCounter::wordFor(const DamageInfo& info) const {
    const Monster& monster = *owner_->monster();
    // A miss comes before immunity, so an immortal target that was missed shows "miss". Null means
    // that there is nothing to say.
    if (info.miss) return "miss";
    if (monster.immortal || monster.checkState(MonsterStateType::Immune)) return "invincible";
    return info.dmg == 0 ? "nodamage" : nullptr;
}

void DamageCounter::showDamage(ClientProxy* attacker, const DamageInfo& info) {
    if (!owner_ || !owner_->monster()) return;
    const bool byUser = attacker && attacker->isUser(), byMyTeam = attacker && attacker->isMyTeam();
    // What the shield took counts as well: a hit of 0 with 40 on the shield shows 40 and not
    // "nodamage".
    const float damage = info.dmg + info.shieldDmg;
    if (damage > 0) {
        // A critical hit gives two texts, this word and the number below. The sound plays once, as
        // it belongs to the number.
        if (info.isCritical) addText("critical", byUser ? myColor : white, byMyTeam);
        addText(configOf(info, attacker != nullptr), info.attrType, damage, info.isCritical, byMyTeam);
    } else if (const char* const word = wordFor(info)) {
        addText(word, byUser ? white : myColor, byMyTeam);
    }
}

void DamageCounter::showHeal(int32_t amount, bool isFriend) {
    if (amount == 0 || !owner_) return;
    addText(isFriend ? healConfig : enemyHealConfig, AttributeType::None, static_cast<float>(amount), false,
            false);
}

// --- States ---

void DamageCounter::showState(MonsterStateType state, bool added) {
    const auto* const table = Data::GetTable<MonsterStateTable>();
    const std::string name =
        table && table->Get(state) ? MonsterDescTool::BuildStateName(state, true).get() : "";
    // The name stays empty when the table is not there or has no entry for the state, and then no
    // line is added.
    if (name.empty()) return;
    building_.emplace_back(
        LocalStringMgr::getFormat("damagecounter", added ? "stateadd" : "stateremove", {name}),
        added ? StateAddColor : StateRemoveColor);
}

void DamageCounter::showBuf(MonsterAbilityType type, bool up) {
    const Monster* const monster = owner_ ? owner_->monster() : nullptr;
    if (!monster) return;
    // The name of an ability depends on the race of the owner, so this needs a living link to its
    // monster.
    const std::string name = MonsterDescTool::BuildAbilityTypeName(monster->getInfo()->raceType, type);
    building_.emplace_back(LocalStringMgr::getFormat("damagecounter", up ? "bufup" : "bufdown", {name}),
                           up ? BufUpColor : BufDownColor);
}

void DamageCounter::showShield(const Combatant& who, ShieldType shieldType) {
    // Shields are told only to the player whose combatant has them.
    if (!who.isUser()) return;
    const auto add = [this](const char* key, const Color& color) {
        building_.emplace_back(LocalStringMgr::getString("damagecounter", key), color);
    };
    if (shieldType == ShieldType::Magic) add("shieldMagic", ShieldMagicColor);
    if (shieldType == ShieldType::Physical) add("shieldPhysic", ShieldPhysicalColor);
    if (shieldType == ShieldType::All) add("shieldAll", ShieldAllColor);
}

void DamageCounter::end() {
    // Taking the lines out leaves building_ empty for the next group; otherwise old lines would
    // show again with each call.
    const auto lines = std::exchange(building_, {});
    if (!lines.empty()) centerText->Add(lines, 0);
}

const DamageCounter::GradeTextConfig* DamageCounter::getConfig(const std::vector<GradeTextConfig>& configs,
                                                               float damage) {
    // Expects limits in rising order, and a limit itself belongs to the next grade. With limits
    // 100, 500 and 1000, a damage of 99 gets the first, 100 the second, and 2000 the last, as
    // nothing lies above it. The result points into the given list and is null if that is empty.
    for (const GradeTextConfig& each : configs) {
        if (static_cast<float>(each.limit) > damage) return &each;
    }
    return configs.empty() ? nullptr : &configs.back();
}

} // namespace game
