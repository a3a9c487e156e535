#pragma once

#include <memory>

#include "battle/abilities/MonsterAbilityContext.h"

namespace game::MonsterAbilityContextFactory {

// The abilities of a description, for windows and other looks at a unit that is in no battle. Contexts are
// used again by the thread that releases them.

// Null for no description.
std::shared_ptr<MonsterAbilityContext> Alloc(std::shared_ptr<MonsterInfo> info);
// Does nothing for none and for one that was released already.
void Release(const std::shared_ptr<MonsterAbilityContext>& context);
void Clear();

} // namespace game::MonsterAbilityContextFactory
