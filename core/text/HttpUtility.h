#pragma once

#include <string>
#include <string_view>

#include "core/text/WebRequest.h"

namespace game::HttpUtility {

// What the system calls itself towards web servers.
inline constexpr const char* UserAgent =
    "Mozilla/5.0 (Windows NT 6.1; WOW64; rv:25.0) Gecko/20100101 Firefox/25.0";

// Escapes the quotation mark, &, <, >, the full-width < and > and the characters from 160 to 255. The
// apostrophe stays.
std::string HtmlEncode(std::string_view s);

// Replaces "&name;", "&#233;" and "&#xE9;" by their characters. What is no complete known reference stays.
std::string HtmlDecode(std::string_view s);

// For a value in an address or a form: all but letters, digits and -._~ as the bytes of UTF-8, "%C3%A9".
std::string UrlEncode(std::string_view text);

// With clearCache, the answer comes from the server itself and is kept nowhere.
WebRequest CreateWebRequest(std::string url, bool clearCache);

} // namespace game::HttpUtility
