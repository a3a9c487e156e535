#include "client/battle/control/HeroSkillBtn.h"

#include <cmath>

#include "battle/skills/Skill.h"
#include "client/battle/control/HeroControlWidget.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "core/math/ToInteger.h"
#include "core/time/GameTime.h"
#include "data/skills/SkillData.h"
#include "engine/look/Look.h"
#include "engine/templates/Authored.h"
#include "records/team/skills/ShortcutSchema.h"

namespace game {

AUTHORED(HeroSkillBtn, WidgetBase, slotUIUnlock, icon, cooltimeSlider, tmp_cooltimeLabel)

static int32_t skillInSlot(int32_t slot) {
    constexpr int32_t attack = 99;
    if (slot == attack) return 0;
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return -1;
    for (const auto& each : team->shortcuts) {
        if (static_cast<int32_t>(each->subId) == slot) return each->value;
    }
    return -1;
}

void HeroSkillBtn::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { onTab(); });
}

void HeroSkillBtn::init(Monster& hero, HeroControlWidget& control) {
    hero_ = &hero;
    control_ = &control;
    skillType_ = skillInSlot(slotUIUnlock);
    const Skill* const skill = hero.findSkill(skillType_);
    icon->object()->setActive(skill != nullptr);
    if (skill) icon->sign = Look::signOf(skillType_ == 0 ? "attack" : skill->getData().skillicon.path());
}

void HeroSkillBtn::onTab() {
    constexpr int32_t notEnoughMana = -2;
    Monster* const hero = hero_;
    Skill* const skill = hero ? hero->findSkill(skillType_) : nullptr;
    if (!skill || !control_) return;
    const int32_t ready = skill->isReady();
    if (ready == 0) control_->useSkill(*skill);
    if (ready == notEnoughMana) Toast::ShowMsg(Toast::Key("resource.notenoughmana"));
}

void HeroSkillBtn::onFrame() {
    WidgetBase::onFrame();
    const Monster* const hero = hero_;
    int64_t remain = 0, total = 0;
    if (hero && skillType_ > 0) hero->getCooltime(skillType_, remain, total);
    const bool isCooling = remain > 0 && total > 0;
    cooltimeSlider->object()->setActive(isCooling);
    tmp_cooltimeLabel->object()->setActive(isCooling);
    if (!isCooling) return;
    cooltimeSlider->setQuietly(static_cast<float>(static_cast<double>(remain) / static_cast<double>(total)));
    tmp_cooltimeLabel->setText(toText(toInteger<int32_t>(std::ceil(GameTime::ticksToSec(remain)))));
}

} // namespace game
