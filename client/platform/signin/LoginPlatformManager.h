#pragma once

#include <memory>

#include "client/platform/signin/ILoginPlatformSystem.h"
#include "core/settings/AccountType.h"

namespace game {

// The ways to sign in that this edition has on this device.
namespace LoginPlatformManager {

// Ready for use, unless somebody else has just begun to prepare it. None for a way that there is not. There
// is one system for each, as long as the program runs.
Task<Ref<ILoginPlatformSystem>> GetOrCreateSystem(AccountType platform);
bool HasSystem(AccountType platform); // that this device can use

// For tests: a system in place of the usual one, which none brings back.
void SetSystem(AccountType platform, std::unique_ptr<ILoginPlatformSystem> system);

} // namespace LoginPlatformManager
} // namespace game
