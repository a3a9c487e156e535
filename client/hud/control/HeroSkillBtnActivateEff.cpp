/*
 * Flashes eff for 1.2 seconds in a coroutine; Show stops a running one first, so that it cannot
 * cut the new flash short.
 */
#include "client/hud/control/HeroSkillBtnActivateEff.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(HeroSkillBtnActivateEff, Component, eff)

void HeroSkillBtnActivateEff::Show() {
    object()->setActive(true);
    coPlayEff_.stop();
    coPlayEff_ = start(playEff());
}
void HeroSkillBtnActivateEff::onDisable() {
    eff->setActive(false);
}

Routine HeroSkillBtnActivateEff::playEff() {
    eff->setActive(false);
    eff->setActive(true);
    co_await seconds(1.2f);
    eff->setActive(false);
}

} // namespace game
