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

BattlePowerUpHelper::BattlePowerUpHelper(bool isCosmetic) {
    if (!isCosmetic && !heroNews.power.empty()) before_ = abilities();
}

BattlePowerUpHelper::~BattlePowerUpHelper() {
    if (!before_) return;
    FrameLoop::guarded("BattlePowerUpHelper", [&] {
        const auto now = abilities();
        if (now) heroNews.power(*before_, *now);
        MonsterAbilityContextFactory::Release(now);
    });
    MonsterAbilityContextFactory::Release(before_);
}

} // namespace game
