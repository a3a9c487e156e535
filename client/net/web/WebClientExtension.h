#pragma once

#include <string>
#include <string_view>

namespace game {

struct WebReply;

namespace WebClientExtension {

// The body as a text, of UTF-8 or what its byte-order mark names.
std::string readText(const WebReply& reply);
std::string readText(std::string_view body);

} // namespace WebClientExtension

// Whether it is no good answer: there was no connection, or the server has refused.
namespace WebRequestExtension {
bool HasError(const WebReply& reply);
}

} // namespace game
