#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

#include "core/text/Format.h"

namespace game {

class AvatarGuildSchema;

// What the lines of the log have in common.
namespace LogTexts {

using Card = std::shared_ptr<AvatarGuildSchema>; // null for a character that no longer exists

// A text of "systemmsg"; empty when the game has none.
std::string line(std::string_view key, std::initializer_list<FormatArg> args);
std::string nameOf(const Card& card);
std::string linkTo(const Card& card); // the name, which leads to him
void showPlayer(const Card& card);    // what he tells of himself

} // namespace LogTexts
} // namespace game
