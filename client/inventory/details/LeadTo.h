#pragma once

#include <any>
#include <string_view>

#include "data/locks/ContentLockType.h"

namespace game {

enum class ContentType : int32_t;

// Opens a window for a thing, by the name of its class, unless the operators have closed its content. One
// that is still to come tells the player so.
void leadTo(std::string_view window, ContentLockType lock, std::any param = {}, std::any paramEx = {});
// The same through the menu, for a content that the character may not have reached yet.
void leadTo(std::string_view window, ContentType content, std::any param = {});

} // namespace game
