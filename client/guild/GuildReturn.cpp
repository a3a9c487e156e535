/*
 * Each function leads to the same guild window under the Guild lock; two of them also name a page.
 */
#include "client/guild/GuildReturn.h"

#include <string>

#include "client/ui/windows/Ways.h"

namespace game {

constexpr Way guild{"GuildWindow", ContentLockType::Guild};

void GuildReturn::toWindow() {
    leadTo(guild);
}
void GuildReturn::toExpDungeons() {
    leadTo(guild, std::string("expdungeon"));
}
void GuildReturn::toRaids() {
    leadTo(guild, std::string("raid"));
}

} // namespace game
