/*
 * Takes the hero's ability context when a helper is made and again when it is destroyed, and hands
 * both to heroNews.power. One static flag is shared by all helpers, so a nested one keeps before_
 * null and its destructor does nothing.
 */
#include "client/net/session/BattlePowerUpHelper.h"

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "engine/loop/FrameLoop.h"

namespace game {

static std::shared_ptr<MonsterAbilityContext> abilities() {
    const Session* session = Session::instance();
    return session ? session->GetAbilityContext() : nullptr;
}

static bool isWithinOne = false;

BattlePowerUpHelper::BattlePowerUpHelper(bool isCosmetic) {
    if (isCosmetic || isWithinOne || heroNews.power.empty()) return;
    before_ = abilities();
    isWithinOne = before_ != nullptr;
}

BattlePowerUpHelper::~BattlePowerUpHelper() {
    if (!before_) return;
    // Cleared before the event is raised, so that a listener can already use a helper of its own.
    isWithinOne = false;
    FrameLoop::guarded("BattlePowerUpHelper", [&] {
        const auto now = abilities();
        if (now) heroNews.power(*before_, *now);
        MonsterAbilityContextFactory::Release(now);
    });
    MonsterAbilityContextFactory::Release(before_);
}

} // namespace game
