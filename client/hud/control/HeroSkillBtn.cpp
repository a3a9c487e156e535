/*
 * Drives one skill button: it finds the skill in its slot, shows it, turns taps and long presses
 * into use and auto use, and runs the cooldown display. init binds the hero and the parent widget
 * and derives the rest from them, and it runs again when the slot holds another skill. The skill
 * itself is looked up anew through the hero whenever it is needed, so a missing hero and an empty
 * slot both appear as null. A tap goes out through the parent widget; onSkillExecuted and
 * onSkillCanceled then undo the enlarged scale and handle the area on the ground.
 */
#include "client/hud/control/HeroSkillBtn.h"

#include <algorithm>
#include <cmath>

#include "battle/skills/Skill.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/skills/SkillTargetingEffect.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/HeroSkillBtnActivateEff.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/platform/AppProgram.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "client/widgets/skills/SkillIconWidget.h"
#include "core/math/ToInteger.h"
#include "core/time/GameTime.h"
#include "data/characters/presets/PresetInfo.h"
#include "data/skills/SkillData.h"
#include "engine/look/Look.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(HeroSkillBtn, WidgetBase, slotUIUnlock, targetingEffectRes, icon, cooltimeSlider, tmp_cooltimeLabel,
         readyObject, canUsableObject, optional(iconBg), optional(iconArc), optional(iconCircle),
         optional(iconBox), iconLock, optional(Eff_pressed), optional(Eff_autoActivate),
         optional(Eff_skillPresetChange))

void HeroSkillBtn::onCreate() {
    GUIHelper::AddLongButtonAndAddListener(
        object(), [this] { onTab(); }, [this] { onHold(); }, {});
    iconLock->setActive(false);
    readyObject->setActive(false);
}

// The effect is an object of its own, made in createTargetingEff, so it has to be destroyed along
// with the button.
void HeroSkillBtn::onDestroy() {
    if (targetingEff_) targetingEff_->object()->destroy();
}

// --- Which skill ---

ShortcutSlotIdx HeroSkillBtn::slotDataIndex() const {
    return ShortcutSlotDataMgr::GetSlotDataIndex(slotUIUnlock);
}

// Whether the player plays a ready-made character, whose skills are fixed.
bool HeroSkillBtn::IsPresetMonster() const {
    const Monster* const hero = hero_;
    return hero && hero->getInfo()->presetInfo && !hero->getInfo()->presetInfo->presetId.empty();
}

// Needs a hero, since hero_ is dereferenced untested; init sets it first and refreshSlot tests it.
// A preset decides before the player's own shortcuts do, and a slot without data gives 0.
int32_t HeroSkillBtn::skillInSlot() const {
    const auto& preset = hero_->getInfo()->presetInfo;
    if (preset) return preset->GetSkillType(ShortcutSlotIdxUtil::GetSkillSlotIdx(slotUIUnlock));
    const ShortCutDataUnit* const slot = ShortcutSlotDataMgr::getDataUnit(slotDataIndex());
    return slot ? slot->targetId : 0;
}

// The default attack comes straight from the hero, because skillType_ stays 0 for that slot and
// would otherwise mean that it is empty.
Skill* HeroSkillBtn::skill() const {
    const Monster* const hero = hero_;
    if (!hero) return nullptr;
    if (slotUIUnlock == ShortcutSlotIdx::SkillSlotDefAttack) return hero->getDefaultSkill(0);
    return skillType_ == 0 ? nullptr : hero->findSkill(skillType_);
}
int32_t HeroSkillBtn::getSkillType() const {
    const Skill* const now = skill();
    return now ? now->getSkillType() : -1;
}
// The type alone is not enough: the default flag must match too, so a default attack and a slotted
// skill with the same type number stay apart.
bool HeroSkillBtn::IsSkillOfThisBtn(const Skill& other) const {
    const Skill* const now = skill();
    return now && now->isDefault() == other.isDefault() && now->getSkillType() == other.getSkillType();
}

bool HeroSkillBtn::SkillAutoEnabled() const {
    return skill() && !IsPresetMonster() && ShortcutSlotDataMgr::IsSlotAutoUse(slotDataIndex());
}

void HeroSkillBtn::init(Monster& monster, HeroControlWidget& heroControl) {
    hero_ = &monster;
    heroControl_ = &heroControl;
    // Has to come before the first call of skill() below, which looks the skill up by this type.
    skillType_ = slotUIUnlock == ShortcutSlotIdx::SkillSlotDefAttack ? 0 : skillInSlot();
    cooltimeEndedActivate(false);
    isCooling_ = false;
    const int32_t unlockLevel =
        ContentsUnlockStore::getSkillSlotUnlockLevel(static_cast<int32_t>(slotUIUnlock));
    // The unlock level itself is enough: with 10, a hero of level 10 has the slot and one of level
    // 9 sees the lock.
    isUnlock_ = monster.Level() >= unlockLevel;
    iconLock->setActive(!isUnlock_);
    tmp_cooltimeLabel->setText("");
    // No countdown gives -1, so the next SetCoolTime is sure to write the label.
    coolTime_ = -1;
    const Skill* const now = skill();
    const bool teachesHold = now && slotUIUnlock == ShortcutSlotIdx::SkillSlot_1_0;
    if (teachesHold && !TutorialMgr::judgeTutorialPassed(TutorialInfoType::Info_01_1)) {
        // The tutorial keeps this action and may run it later, so the button is tested before it
        // is used.
        TutorialMgr::registerLinkAction(TutorialInfoType::Info_01_1, 1, [self = Ref(this)] {
            if (self) self->onHold();
        });
    }
    showSkill(now);
    showReady();
    if (now && isUnlock_) createTargetingEff(*now);
    // An effect kept from an earlier init may still be showing, so it is hidden whether or not a
    // new one was made.
    clearTargetingEff();
    object()->setLocalScale(Vector3::one);
}

// Opacity of a button without a skill.
constexpr float emptyAlpha = 0.45f;

// Without a skill the icon is hidden, the slider stands full and the button is faded; it returns
// before any skill data is read. The lock shrinks into the corner when there is an icon to leave
// visible, and is larger on an empty slot.
void HeroSkillBtn::showSkill(const Skill* now) {
    icon->object()->setActive(now);
    cooltimeSlider->object()->setActive(!now);
    EngineHelper::setActive(iconBg, false);
    if (auto* const ground = object()->get<Image>()) ground->color.a = now ? 1 : emptyAlpha;
    Rect::of(*iconLock).place(now ? "right -2 top -2 width 20 height 20" : "width 26 height 26");
    if (!now) return cooltimeSlider->setQuietly(1);
    const SkillData& data = now->getData();
    icon->Set(&data, now->getSkillLevel());
    if (data.skillicon.isEmpty()) icon->icon->sign = Look::signOf("attack");
    using Range = MonsterSkillRangeType;
    // A single target gets neither ground nor shape. Arc, circle and box each light their own
    // shape on the ground, and another range type shows the ground alone.
    EngineHelper::setActive(iconBg, data.rangeType != Range::SingleTarget);
    EngineHelper::setActive(iconArc, data.rangeType == Range::Arc);
    EngineHelper::setActive(iconCircle, data.rangeType == Range::MultiTargetInCircle);
    EngineHelper::setActive(iconBox, data.rangeType == Range::MultiTargetInBox);
}

void HeroSkillBtn::showReady() {
    const Monster* const hero = hero_;
    readyObject->setActive(hero && !hero->IsDead() && isUnlock_ && SkillAutoEnabled());
}
void HeroSkillBtn::onEnable() {
    listen(ShortcutSlotDataMgr::onShortcutChanged, [this] { refreshSlot(); });
    // Catches up with shortcut changes made before the button began to listen.
    refreshSlot();
}
void HeroSkillBtn::refreshSlot() {
    // The default attack is left out because its skillType_ is 0 whatever the slot data says. The
    // tests of hero_ and heroControl_ must stay ahead of skillInSlot and init, which dereference
    // them.
    const bool isChanged = hero_ && heroControl_ && slotUIUnlock != ShortcutSlotIdx::SkillSlotDefAttack &&
                           skillInSlot() != skillType_;
    if (isChanged) return init(*hero_, *heroControl_);
    showReady();
}
void HeroSkillBtn::onDisable() {
    readyObject->setActive(false);
}

// --- What the player does ---

void HeroSkillBtn::onTab() {
    constexpr int32_t notEnoughMana = -2;
    if (iconLock->activeSelf()) {
        const int32_t level =
            ContentsUnlockStore::getSkillSlotUnlockLevel(static_cast<int32_t>(slotUIUnlock));
        return Toast::ShowMsg(Toast::KeyWithParam("unlocklv", {level}));
    }
    const Skill* const now = skill();
    if (!now) return Toast::ShowMsg(Toast::Key("registerskillfirst"));
    // 0 means ready. Of the other answers only the lack of mana is told to the player; the rest
    // pass silently.
    const int32_t ready = now->isReady();
    // The button stays enlarged until onSkillExecuted, onSkillCanceled or init sets the scale back
    // to one.
    if (ready == 0 && useSkill()) object()->setLocalScale({1.2f, 1.2f, 0});
    if (ready == notEnoughMana) Toast::ShowMsg(Toast::Key("resource.notenoughmana"));
}

// Needs a hero with a skill in this slot, as onTab has checked; getSkillTargetInfo dereferences
// both.
bool HeroSkillBtn::useSkill() {
    EngineHelper::setActive(Eff_pressed, true);
    const SkillTargetInfo target = getSkillTargetInfo();
    Monster* const hero = hero_;
    Monster* const enemy = target.getMonster(hero->world);
    // Fills an empty main target only, so using a skill does not take the hero off the enemy he
    // already has.
    if (enemy && !hero->mainTarget() && hero->isEnemy(enemy)) hero->SetMainTarget(enemy);
    return heroControl_ && heroControl_->useSkill(*this, target);
}

// Prefers a monster, then a found position, and last a point in front of the hero.
SkillTargetInfo HeroSkillBtn::getSkillTargetInfo() const {
    Monster& hero = *hero_;
    Skill& now = *skill();
    const SkillData& data = now.getData();
    const Vector3 dir = heroControl_ ? heroControl_->getPadDir() : Vector3::zero;
    const SkillTarget found = now.findSkillTarget(hero, data.maxDist, dir);
    if (found.hasMonster()) return {found.getMonsterUid(), found.getPos(hero.world)};
    if (!found.IsNone()) return SkillTargetInfo(found.getPos(hero.world));
    // Stops one short of the full range but at least 0.5 ahead: a maxDist of 5 gives 4, and 1.2
    // gives 0.5. A skill on himself stays at his own position.
    const float ahead =
        data.targetType == MonsterSkillTargetType::Self ? 0 : std::max(data.maxDist - 1, 0.5f);
    return SkillTargetInfo(hero.getPos() + hero.getDirection() * ahead + Vector3(0, 0.8f, 0));
}

void HeroSkillBtn::onHold() {
    const Skill* const now = skill();
    if (!now || now->isDefault() || iconLock->activeSelf() || IsPresetMonster()) return;
    // Read before the new state is stored below, since SkillAutoEnabled reports the stored one.
    const bool autoUse = !SkillAutoEnabled();
    readyObject->setActive(autoUse);
    if (Eff_autoActivate) Eff_autoActivate->Show();
    AppProgram::DoVibrate();
    ShortcutSlotDataMgr::setSlotAutoUse(slotDataIndex(), autoUse);
}

// --- Until it can be used again ---

void HeroSkillBtn::onFrame() {
    WidgetBase::onFrame();
    const Monster* const hero = hero_;
    const Skill* const now = skill();
    // skill() is null without a hero, so a skill found here means that hero can be dereferenced.
    if (now && isUnlock_) updateCooltime(*hero, *now);
}

void HeroSkillBtn::updateCooltime(const Monster& hero, const Skill& now) {
    const bool applies = !hero.IsDead() && !now.isDefault();
    // True only in the frame in which the hero dies or revives or the skill's kind changes, so the
    // marks are not reset every frame.
    if (applies != std::exchange(updateCoolTimeAbleSub_, applies)) {
        showReady();
        cooltimeEndedActivate(false);
    }
    if (!applies) return;
    int64_t remain = 0, total = 0;
    hero.getCooltime(now.getSkillType(), remain, total);
    if (remain < 1) {
        cooltimeSlider->object()->setActive(false);
        SetCoolTime(0);
        // Only a wait that was seen running ends with flash and sound. init clears the flag, so a
        // skill just put into the slot does not flash for the former one.
        if (!std::exchange(isCooling_, false)) return;
        cooltimeEndedActivate(true);
        SoundPlayer::PlaySfx("skill_cooldown_complate");
        return;
    }
    isCooling_ = true;
    const double seconds = GameTime::ticksToSec(remain);
    float rate = total > 0 ? static_cast<float>(seconds / GameTime::ticksToSec(total)) : 1;
    // Only a rise is smoothed: from 0.2 towards 1 the slider glides, while from 0.5 to 0.49 it is
    // set directly. A hidden slider also starts directly at its rate.
    if (cooltimeSlider->object()->activeSelf() && cooltimeSlider->value() <= rate) { // it has begun anew
        rate = Vector3::SmoothDamp({cooltimeSlider->value(), 0, 0}, {rate, 0, 0}, sliderSpeed_, 0.1f,
                                   MathHelper::Infinity, FrameLoop::deltaTime())
                   .x;
    }
    cooltimeSlider->setQuietly(rate);
    // Rounded up, so 2.3 seconds show as 3 and 0.4 as 1, and the label does not run out before the
    // wait does.
    SetCoolTime(toInteger<int32_t>(std::ceil(seconds)));
    cooltimeSlider->object()->setActive(true);
}

// Called each frame while a skill cools, but touches the label only when the whole second changes.
// 0 clears it.
void HeroSkillBtn::SetCoolTime(int32_t seconds) {
    if (seconds == std::exchange(coolTime_, seconds)) return;
    tmp_cooltimeLabel->setText(seconds > 0 ? toText(seconds) : "");
}

void HeroSkillBtn::cooltimeEndedActivate(bool active) {
    // An earlier timer would otherwise hide a new flash before its 1.5 seconds are over.
    canUsableEnd_.stop();
    canUsableObject->setActive(active);
    if (active) canUsableEnd_ = startForLife(EngineHelper::HideAfter(canUsableObject, 1.5f));
}

// --- Where it strikes ---

void HeroSkillBtn::createTargetingEff(const Skill& now) {
    // The same data means the same area, so the effect is kept. Holding the data by shared pointer
    // keeps its address from being reused, which the comparison relies on.
    if (targetingEff_ && targetingEffData_ == now.holdData()) return;
    if (targetingEff_) targetingEff_->object()->destroy();
    targetingEff_ = nullptr;
    targetingEffData_ = now.holdData();
    if (!now.getData().IsTargetable() || targetingEffectRes.isEmpty()) return;
    targetingEff_ = Templates::make<SkillTargetingEffect>(targetingEffectRes.path(), nullptr);
    targetingEff_->init(now.getData());
}

void HeroSkillBtn::clearTargetingEff() {
    if (targetingEff_) targetingEff_->hide();
}

void HeroSkillBtn::onSkillExecuted(const Skill& used, const SkillTarget& target) {
    const Monster* const hero = hero_;
    if (!hero || !IsSkillOfThisBtn(used)) return;
    object()->setLocalScale(Vector3::one);
    if (targetingEff_) targetingEff_->showFor(*hero, used, target.getPos(hero->world));
}
void HeroSkillBtn::onSkillCanceled(const Skill& canceled) {
    if (!IsSkillOfThisBtn(canceled)) return;
    object()->setLocalScale(Vector3::one);
    clearTargetingEff();
}

void HeroSkillBtn::PlayEffectSkillEquip() {
    const Skill* const now = skill();
    if (!Eff_skillPresetChange || !now || now->isDefault()) return;
    Eff_skillPresetChange->object()->setActive(true);
    Eff_skillPresetChange->object()->setPosition(object()->position());
    // Stopped and rewound, so that a second change during the effect plays it from the beginning.
    Eff_skillPresetChange->stop();
    Eff_skillPresetChange->setTime(0);
    Eff_skillPresetChange->play();
}

} // namespace game
