/*
 * Runs the name, guild, marks, health bar and damage numbers over a unit's head. A hud comes from
 * a pool, is bound to a combatant, and gets its contents through Invalidate, which first settles
 * the unit's relation to the player and then colours the texts by it. Frames lay out the panels
 * when something marked them dirty, run down the highlight and refresh the health bar. Alphas and
 * health rates are remembered to skip needless updates, so they must be reset whenever the hud
 * gets a new unit.
 */
#include "client/battle/huds/CombatantHud.h"

#include <algorithm>
#include <map>

#include "battle/params/GlobalFieldBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterState.h"
#include "client/app/helpers/LoadUI.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/CombatantHudPool.h"
#include "client/battle/huds/DamageCounter.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/PartyManager.h"
#include "client/texts/ChaoDescTool.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/helpers/UIUtil.h"
#include "client/widgets/marks/ChaoMarkWidget.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "client/widgets/marks/NationWidget.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/math/ToInteger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "data/characters/ChrData.h"
#include "data/combat/DamageInfo.h"
#include "data/framework/Data.h"
#include "data/presentation/ImgTable.h"
#include "data/states/MonsterStateType.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(CombatantHud, UIFollowTargetHandlerBase, optional(nationality), optional(guildmark),
         optional(chaoMark), optional(attrIcon), optional(tmp_guildname), optional(GuildPanel), root,
         NamePanel, tmp_name, hpBarRoot, hp, none, magical, physical, markspace, fixedHud, highlightDuration,
         highlightFade, fullAlpha, normalAlpha)

// --- Its life ---

PooledPart<CombatantHud> CombatantHud::create(Combatant& combatant) {
    // Without an interface or a root for huds the combatant gets none. Players and monsters draw
    // from different pools, and that type later steers getRelation.
    IBattleUI* const ui = IBattleUI::instance;
    if (!ui || !ui->hudRoot()) return {};
    const auto hud =
        CombatantHudPool::Get(combatant.monster()->isPlayer() ? HudType::Player : HudType::Monster);
    if (hud) hud->init(combatant);
    return hud;
}

void CombatantHud::onCreate() {
    // Guild colours depend on these relations. The listener is added at creation and not per unit,
    // so it has to check whether there is a unit at the moment.
    listen(DataStore::guildRelationsChanged, [this] {
        if (monster()) Invalidate();
    });
}

// Binds a fresh or reused hud to a unit. The base comes first, because what follows reads the
// proxy. SetVisible comes last, because it fills in the texts and colours through Invalidate.
void CombatantHud::init(Combatant& combatant) {
    HudBase::init(combatant);
    setEnabled(true);
    if (HUDVisibleManager::Instance) HUDVisibleManager::Instance->subscribe(this);
    // The counter stays with the hud through the pool, so numbers of the previous unit are cleared
    // away before it is bound to the new one.
    if (damageCounter_) {
        damageCounter_->Clear();
    } else {
        damageCounter_ = LoadUI<DamageCounter>("Ui/Combat/DamageCounter.prefab", object());
    }
    if (damageCounter_) damageCounter_->init(combatant);
    if (!fixedHud) {
        UIFollowTarget::StartFollow(
            combatant.object(), [view = Ref(&combatant)] { return view ? view->getAddPos() : Vector3(); },
            *this);
    }
    // Rates and alphas do not go below zero, so -1 differs from whatever comes first. Without this
    // a new unit with the same values as the last one would be skipped by the setters and keep
    // stale graphics.
    nameAlpha_ = hpBarAlpha_ = hp_ = none_ = magical_ = physical_ = -1;
    highlightTimer_ = 0;
    hpBarRoot->setActive(true);
    // The bar's graphics are collected once here, so that fading need not search the tree each
    // time.
    hpBarGraphics_.clear();
    for (Graphic* const each : hpBarRoot->allInTree<Graphic>(true)) hpBarGraphics_.emplace_back(each);
    showAttribute();
    setNameAlpha(1);
    SetVisible(!HUDVisibleManager::Instance || HUDVisibleManager::Instance->isVisible(*this));
}

// Undoes the ties made for this unit before the hud goes back. Release must stay last, since the
// pool may then hand the hud to another unit.
void CombatantHud::destroy() {
    if (damageCounter_) damageCounter_->Clear();
    if (HUDVisibleManager::Instance) HUDVisibleManager::Instance->unsubscribe(this);
    LocalStringMgr::UnregisterInvalidator(this);
    forgetProxy();
    CombatantHudPool::Release(*this);
}

const Monster* CombatantHud::monster() const {
    return proxy() ? proxy()->monster() : nullptr;
}

// --- Who it is to the player ---

void CombatantHud::RefreshHudType() {
    // The two relations can differ: a guild member has his own relation for the health bar but
    // counts as an ordinary other player for the name.
    relationType_ = getRelation(false);
    relationTypeHp_ = getRelation(true);
    SetDirty();
}

// Monsters may get their names before the player's character is known: until then none counts as strong.
static HudTypeSub strengthOf(const Monster& monster) {
    const TeamInfo* const team = Session::getTeamInfo();
    // Counts levels above the player's team: 1 to 11 is normal, 12 to 21 stronger, 22 and more
    // strongest. For a team of level 50, a monster of level 61 is normal and one of level 62
    // stronger.
    const int32_t above = team ? monster.Level() - team->level() : 0;
    return above > 21   ? HudTypeSub::StrongestMob
           : above > 11 ? HudTypeSub::StrongerMob
           : above > 0  ? HudTypeSub::NormalMob
                        : HudTypeSub::WeakenMob;
}

static bool isMyGuild(uint64_t guildId) {
    // Guild id 0 means no guild, so two units without one are not taken for members of the same
    // guild.
    return guildId != 0 && Session::instance() && guildId == Session::instance()->guildId();
}

// The first rule that fits wins, so their order matters. The world of the battle may decide before
// the general rules, then spectators are sorted out, then monsters and players go separate ways.
// Without a unit or a world the result is the default.
HudTypeSub CombatantHud::getRelation(bool isHpColor) const {
    const Monster* const unit = monster();
    const WorldProxy* const world = WorldProxy::instance();
    HudTypeSub found = HudTypeSub::Default;
    if (!unit || !world || world->GetHudTypeSub(*unit, found)) return found;
    if (unit->teamFlag == MonsterTeamFlagType::Observer) return HudTypeSub::Observer;
    if (pooledType == HudType::Monster) {
        if (world->IsCompany(*unit)) return HudTypeSub::Company;
        return unit->teamFlag == MonsterTeamFlagType::Guard ? HudTypeSub::Guard : strengthOf(*unit);
    }
    if (pooledType != HudType::Player) return HudTypeSub::Default;
    // The player himself is tested before the party, since he may be a member of it too.
    if (proxy()->isUser()) return HudTypeSub::Me;
    // Stands before the party check, so a unit in this state looks like a spectator even to its
    // own party.
    if (unit->checkState(MonsterStateType::CheatHide)) return HudTypeSub::Observer;
    if (PartyManager::isMember(unit->teamId())) return HudTypeSub::Party;
    // Names of guild members come out as Other, which has no colour in the table and so turns
    // grey; only the bar tells them apart.
    return isHpColor && isMyGuild(unit->getInfo()->guildId) ? HudTypeSub::Guild : HudTypeSub::Other;
}

static bool isFriendly(HudTypeSub relation) {
    return relation == HudTypeSub::Me || relation == HudTypeSub::Party || relation == HudTypeSub::Guild ||
           relation == HudTypeSub::Company;
}

// --- What it says ---

// Relations without a colour of their own, as that of spectators, are grey.
static std::string inColorOf(HudTypeSub relation, const std::string& name) {
    static const std::map<HudTypeSub, const char*> colors{
        {HudTypeSub::Me, "ffffff"},           {HudTypeSub::Party, "00ffff"},
        {HudTypeSub::Company, "00b4ff"},      {HudTypeSub::Guild, "ccff00"},
        {HudTypeSub::Union, "ffcc00"},        {HudTypeSub::OtherGuild, "cccc99"},
        {HudTypeSub::NormalMob, "ff9900"},    {HudTypeSub::StrongerMob, "ff6600"},
        {HudTypeSub::StrongestMob, "ff3333"}, {HudTypeSub::Guard, "47ff91"}};
    const auto color = colors.find(relation);
    return format("<color=#{0}>{1}</color>", color == colors.end() ? "cccccc" : color->second, name);
}
using GlobalColor = CombatantHud::HudTypeSub_GlobalMoba;
static std::string inColorOf(GlobalColor color, const std::string& name) {
    // Indexed by the enum's value, so the colours must stay in the enum's order and a new value
    // needs an entry here.
    static const char* const colors[] = {"DE2D2D", "008AB7", "C6F831", "FFD62A", "BBBBBB", "FFFFFF"};
    return format("<color=#{0}>{1}</color>", colors[static_cast<std::size_t>(color)], name);
}

// Tells the kind of battle by the type of its parameters. With no parameters the cast gives null,
// so the answer is no.
template <class Param>
static bool isBattle() {
    return dynamic_cast<const Param*>(CurrentBattle::param());
}

// Fills in everything that depends on the unit, its relation or the language. It can be called
// again at any time, as it sets each part anew.
void CombatantHud::Invalidate() {
    HudBase::Invalidate();
    if (isBattle<ShowDownSingleBountyBattleParam>()) visible_ = false; // nobody may know who hunts him
    root->setActive(visible_);
    tmp_name->object()->setActive(visible_);
    // A hidden hud is not filled in. SetVisible comes through here again, so the contents are up
    // to date when it appears.
    if (!visible_) return;
    // Must precede the name and the bar, which take their colours from the relations set here.
    RefreshHudType();
    SetNameAndColor();
    SetNationMark();
    if (Image* const fill = hp->fill ? hp->fill->object()->get<Image>() : nullptr)
        GUIHelper::setColorWithoutAlpha(fill, isFriendly(relationTypeHp_) ? FriendlyHpColor : EnemyHpColor);
    SetGuild();
    SetDirty();
}

void CombatantHud::SetNameAndColor() {
    const Monster* const unit = monster();
    // The global battles have their own colours and take over the name completely, so the usual
    // rules apply only when that call declines.
    if (SetNameAndColor_GlobalBattle() || !unit) return;
    const ChaoGrade grade = unit->getInfo()->chaoGrade;
    if (chaoMark) chaoMark->Set(grade);
    const std::string name = proxy()->getName();
    // A chao grade decides the colour before the relation does; the relation counts only for a
    // unit without a grade.
    tmp_name->setText(grade == ChaoGrade::None
                          ? inColorOf(relationType_, name)
                          : ChaoDescTool::ConvertTextToColorText(name, grade, false, "ffffff"));
}

// The player's own party is green before anything else is asked, and team id 0 never counts as
// one. Other players and pets are white on the player's side or when he is watching, else grey.
// The rest go by their flag, with yellow for units of neither side.
static GlobalColor colorOfMoba(const Monster& unit) {
    if (unit.teamId() != 0 && unit.teamId() == Session::teamId()) return GlobalColor::Green;
    if (unit.isPlayer() || unit.isPet()) {
        const int32_t mine = WorldProxy::instance()->myTeamFlag;
        const bool isSeen = mine == MonsterTeamFlagType::Observer || unit.teamFlag == mine;
        return isSeen ? GlobalColor::White : GlobalColor::Gray;
    }
    return unit.teamFlag == MonsterTeamFlagType::Red    ? GlobalColor::Red
           : unit.teamFlag == MonsterTeamFlagType::Blue ? GlobalColor::Blue
                                                        : GlobalColor::Yellow;
}
static GlobalColor colorOfField(const Monster& unit) {
    const auto last = static_cast<int32_t>(GlobalColor::White);
    // The team flag serves directly as a colour number. Negative flags and those past the end
    // become white, which keeps the index inside the colour table.
    return unit.teamFlag < 0 ? GlobalColor::White : static_cast<GlobalColor>(std::min(unit.teamFlag, last));
}

// Returns whether the battle is of this kind, not whether a name was written: without a unit it
// hides the name and still returns true.
bool CombatantHud::SetNameAndColor_GlobalBattle() {
    const bool isMoba = isBattle<GlobalMobaBattleParam>();
    if (!isMoba && !isBattle<GlobalFieldBattleParam>()) return false;
    const Monster* const unit = monster();
    tmp_name->object()->setActive(unit);
    if (chaoMark) chaoMark->Set(ChaoGrade::None);
    if (unit)
        tmp_name->setText(inColorOf(isMoba ? colorOfMoba(*unit) : colorOfField(*unit), proxy()->getName()));
    return true;
}

// Replaces the name with a list of abilities and health, for players of the user's team only. The
// next Invalidate of a visible hud puts the usual name back.
void CombatantHud::showStat() {
    const Monster* const unit = monster();
    if (!unit || !unit->isPlayer() || !proxy()->isMyTeam()) return;
    std::string text = proxy()->getName();
    const std::pair<const char*, MonsterAbilityType> abilities[] = {{"str", MonsterAbilityType::Strength},
                                                                    {"int", MonsterAbilityType::Intelligence},
                                                                    {"agg", MonsterAbilityType::Aggressive},
                                                                    {"agi", MonsterAbilityType::Agility},
                                                                    {"stm", MonsterAbilityType::Stamina}};
    for (const auto& [name, type] : abilities)
        text += format("\n[{0}] {1}", name, unit->abilities.getAbilityDisp(type));
    tmp_name->setText(text + format("\n[hp] {0}/{1}", unit->getCurHp(), unit->getMaxHp()));
}

// Colours the given name by its side in guild and castle battles. In other battles it returns
// false and leaves the label as it was.
bool CombatantHud::SetCastleBattle(int32_t teamFlag, const std::string& name) {
    const BattleType type = CurrentBattle::getBattleType();
    if (type != BattleType::GuildPvP && type != BattleType::CastleBattle) return false;
    const std::string color = UIUtil::ColorToHex(MonsterTeamFlagType::getColor(teamFlag));
    tmp_name->setText(format("<color=#{0}>{1}</color>", color, name));
    return true;
}

void CombatantHud::SetNationMark() {
    if (!nationality) return;
    // Switched off first, so that a return further down leaves no mark of an earlier unit.
    nationality->object()->setActive(false);
    const Monster* const unit = monster();
    if (!unit || !BuildSetting::currentSetting().useNationHudMark) return;
    if (ContentLocks::get().isLock(ContentLockType::HudNationMark, true)) return;
    nationality->SetRoundIcon(static_cast<Nationality>(unit->getInfo()->nation));
}

static bool isBattleOfGuilds() {
    const BattleType type = CurrentBattle::getBattleType();
    return type == BattleType::Arena || type == BattleType::GuildPvP || type == BattleType::CastleBattle;
}

// Mark and name are handled apart: a guild may have a name and no mark, and either widget may be
// absent from the template.
void CombatantHud::SetGuild() {
    const Monster* const unit = monster();
    const uint64_t mark = unit ? unit->getInfo()->guildMark : 0;
    if (guildmark) {
        guildmark->object()->setActive(mark != 0);
        if (mark != 0) guildmark->Set(unit->getInfo()->guildId, mark);
    }
    if (!tmp_guildname) return;
    const std::string name = unit ? unit->getInfo()->guildName.get() : std::string();
    tmp_guildname->object()->setActive(!name.empty());
    if (!name.empty()) SetGuildName(name, unit->getInfo()->guildId, unit->teamFlag);
}

void CombatantHud::SetGuildName(const std::string& name, uint64_t guildId, int32_t teamFlag) {
    // In this battle the side matters and the guild does not; a flag other than red is shown as
    // blue.
    if (isBattle<GlobalMobaBattleParam>()) {
        const bool isRed = teamFlag == MonsterTeamFlagType::Red;
        return tmp_guildname->setText(inColorOf(isRed ? GlobalColor::Red : GlobalColor::Blue, name));
    }
    // Alliances do not count where guilds fight each other, so an allied guild is then coloured
    // like any other.
    const bool isUnited = DataStore::instance().IsUnion(guildId) && !isBattleOfGuilds();
    const HudTypeSub relation = isMyGuild(guildId) ? HudTypeSub::Guild
                                : isUnited         ? HudTypeSub::Union
                                                   : HudTypeSub::OtherGuild;
    tmp_guildname->setText(inColorOf(relation, name));
}

// Shows the icon of the element from the character's row. A unit without a row or an element has
// the icon switched off, which also clears what the pool left there.
void CombatantHud::showAttribute() {
    if (!attrIcon) return;
    const ChrData* const row = proxy()->chrdata();
    const AttributeType element = row ? row->attrType : AttributeType::None;
    attrIcon->object()->setActive(element != AttributeType::None);
    const auto* const images = Data::GetTable<ImgTable>();
    if (element != AttributeType::None && images) GUIHelper::setSprite(attrIcon, images->getAttrImg(element));
}

void CombatantHud::Layout() {
    const auto widthOf = [this](const Component* mark) {
        // A mark takes up room only while it is switched on. A mark 30 wide with a markspace of 4
        // beside a name of 100 makes a panel of 134.
        return mark && mark->object()->activeSelf() ? Rect::of(*mark->object()).size().x + markspace : 0;
    };
    const auto fit = [](Rect* panel, float width) {
        if (!panel) return;
        panel->setSize({width, panel->size().y});
        const Vector3 at = panel->object()->localPosition();
        // Only x goes back to 0 after the change of width; the height above the unit stays as
        // authored.
        panel->object()->setLocalPosition({0, at.y, at.z});
    };
    fit(NamePanel, widthOf(chaoMark) + widthOf(nationality) + tmp_name->preferredWidth());
    if (tmp_guildname) fit(GuildPanel, widthOf(guildmark) + tmp_guildname->preferredWidth());
}

// --- Whether it is seen ---

// What other players have summoned is hidden with them.
static bool isHidden(const Combatant* view) {
    const Monster* const unit = view ? view->monster() : nullptr;
    return unit && unit->isDynamicSpawn() && !view->IsPlayerActive();
}

void CombatantHud::SetVisible(bool visible) {
    SetDirty();
    // The wish to show it is kept together with the rule for summoned units, so later steps need
    // to ask only visible_.
    visible_ = visible && !isHidden(proxy());
    Invalidate();
}

void CombatantHud::OnVisibleUpdated() {
    HudBase::OnVisibleUpdated();
    if (root) root->setActive(visible_);
}

// Also turns it on again for a unit that was dead, whose name has faded.
void CombatantHud::activate(bool val) {
    if (val) setEnabled(true);
    // Skips the refresh for a hud that is filtered out; the alpha and the shown state below are
    // still set.
    if (!HUDVisibleManager::Instance || HUDVisibleManager::Instance->isVisible(*this)) {
        highlightTimer_ = 0;
        SetDirty();
        Refresh();
    }
    setNameAlpha(1); // also while the player does not want to see it: he may later
    setShouldShow(val);
}

// Also takes the health bar along. The next Refresh gives the bar its own alpha again, so a full
// name does not keep the bar bright.
void CombatantHud::setNameAlpha(float alpha) {
    if (alpha == nameAlpha_) return;
    nameAlpha_ = alpha;
    GUIHelper::setAlpha(tmp_name, alpha);
    GUIHelper::setAlpha(tmp_guildname, alpha);
    GUIHelper::setAlpha(attrIcon, alpha);
    if (guildmark) guildmark->setAlpha(alpha);
    if (chaoMark) chaoMark->setAlpha(alpha);
    setHPBarAlpha(alpha);
}
void CombatantHud::setHPBarAlpha(float alpha) {
    if (alpha == hpBarAlpha_) return;
    hpBarAlpha_ = alpha;
    // A bar that is fully transparent is switched off and comes back with the first alpha above
    // zero.
    hpBarRoot->setActive(alpha > 0);
    for (Graphic* const each : hpBarGraphics_) GUIHelper::setAlpha(each, alpha);
}

// --- Its health ---

void CombatantHud::onFrame() {
    if (!isEnabled()) return;
    // However many changes marked the hud dirty, the panels are laid out once per frame, after the
    // texts have their final widths.
    if (std::exchange(isDirty_, false)) Layout();
    highlightTimer_ = std::max(highlightTimer_ - BattleTime::deltaTime(), 0.0f);
    Refresh();
}

// Sets the bar's brightness and its rates from the unit's present state. It does not advance the
// highlight, so it may be called outside the frame as well, as activate does.
void CombatantHud::Refresh() {
    const Monster* const unit = monster();
    if (!unit) return;
    const float rest = unit->getHPChanged() ? normalAlpha : fullAlpha;
    // A highlightFade of zero ends here as full, because the timer is never below zero, so the
    // division in the next line is not reached.
    const bool isFull = ShowAlways || highlightTimer_ >= highlightFade;
    // Fades from full to the resting alpha over the last part of the highlight. With a resting
    // alpha of 0.4 and half of highlightFade left, the bar has 0.4 + 0.6 * 0.5 = 0.7.
    setHPBarAlpha(isFull ? 1 : rest + (1 - rest) * std::clamp(highlightTimer_ / highlightFade, 0.0f, 1.0f));
    float hpRate = 0, noneRate = 0, magicalRate = 0, physicalRate = 0;
    unit->getCurHpRatio(hpRate, noneRate, magicalRate, physicalRate);
    setHpRatio(hpRate, noneRate, magicalRate, physicalRate);
}

void CombatantHud::setHpRatio(float hpRate, float noneRate, float magicalRate, float physicalRate) {
    if (hpRate == hp_ && noneRate == none_ && magicalRate == magical_ && physicalRate == physical_) return;
    hp_ = hpRate;
    none_ = noneRate;
    magical_ = magicalRate;
    physical_ = physicalRate;
    // Shields can push the sum above a full bar; everything then shrinks to fit. Health 1 with a
    // shield of 0.5 gives a whole of 1.5, so health fills two thirds. Below 1 nothing is scaled,
    // and lost health stays visible as a gap.
    const float whole = std::max(hpRate + noneRate + magicalRate + physicalRate, 1.0f);
    // Each bar reaches as far as the sum up to its own share, and what sticks out past the one
    // before is that share. Rates of 0.5, 0.2, 0.1 and 0 set the bars to 0.5, 0.7, 0.8 and 0.8.
    hp->setQuietly(hpRate / whole);
    none->setQuietly((hpRate + noneRate) / whole);
    magical->setQuietly((hpRate + noneRate + magicalRate) / whole);
    physical->setQuietly((hpRate + noneRate + magicalRate + physicalRate) / whole);
}

// --- What happens to it ---

// Whether the player wants to see the numbers.
static bool isNumberShown(bool concernsMyTeam) {
    const int32_t whose = OptionManager::options.dmgvisible.get();
    // At 0 no numbers appear, at 1 those that concern the player's team, from 2 on those of
    // everybody.
    return whose >= 2 || (whose == 1 && concernsMyTeam);
}

void CombatantHud::showHitInfo(ClientProxy* attacker, const DamageInfo& dmgInfo) {
    if (!proxy()) return;
    // The highlight needs a visible hud but not the option for numbers. The numbers below depend
    // on the option and not on visible_, so they also appear over a unit whose hud is hidden.
    if (visible_) setHighlight();
    const bool concernsMyTeam = (attacker && attacker->isMyTeam()) || proxy()->isMyTeam();
    if (damageCounter_ && isNumberShown(concernsMyTeam)) damageCounter_->showDamage(attacker, dmgInfo);
}

// Unlike damage, healing is shown only on a visible hud, and the option for damage numbers does
// not apply.
void CombatantHud::showHeal(float amt, bool isFriend) {
    if (!visible_ || !damageCounter_) return;
    damageCounter_->showHeal(toInteger<int32_t>(amt), isFriend);
    setHighlight();
}

bool CombatantHud::IsEnabledStateVisible() {
    return OptionManager::options.hudstatevisible.get() == 1;
}

// Announces a new state as one group between begin and end: first its type, then its changes of
// abilities, then its shield. The proxy is checked because the shield line needs it.
void CombatantHud::onAddState(const MonsterState& state, bool showText) {
    if (!showText || !visible_ || !damageCounter_ || !proxy() || !IsEnabledStateVisible()) return;
    damageCounter_->begin();
    damageCounter_->showState(state.getType(), true);
    for (const SkillBuffUnit& unit : state.units())
        damageCounter_->showBuf(unit.abilityType, unit.amount.val >= 0);
    if (state.shield) damageCounter_->showShield(*proxy(), state.shield->shieldType);
    damageCounter_->end();
}
// Reports only the type of the state that ended; its abilities and shield are not listed again.
void CombatantHud::onRemoveState(const MonsterState& state) {
    if (!visible_ || !damageCounter_ || !IsEnabledStateVisible()) return;
    damageCounter_->begin();
    damageCounter_->showState(state.getType(), false);
    damageCounter_->end();
}

} // namespace game
