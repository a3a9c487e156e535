#pragma once

#include "core/settings/AccountType.h"
#include "engine/ui/Graphic.h"

namespace game {

// Shows the one that stands for the platform of an account; the last one for guests and while there is none.
inline void showPlatformSign(AccountType type, const Image& facebook, const Image& google, const Image& apple,
                             const Image& guest) {
    facebook.object()->setActive(type == AccountType::Facebook);
    google.object()->setActive(type == AccountType::Google || type == AccountType::PGS);
    apple.object()->setActive(type == AccountType::Apple);
    guest.object()->setActive(type == AccountType::Guest || type == AccountType::None);
}

} // namespace game
