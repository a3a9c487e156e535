#pragma once

#include <string>

namespace game {

struct WebReply;

namespace WebClientExtension {

// The body as a text, of UTF-8 or what its byte-order mark names.
std::string readText(const WebReply& reply);

} // namespace WebClientExtension

} // namespace game
