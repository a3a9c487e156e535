/*
 * Checks the escaping of text for HTML and addresses, and the headers of web requests.
 */
#include "core/text/HttpUtility.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(HttpUtility, EncodesWhatHtmlMustEscape) {
    EXPECT_EQ(HttpUtility::HtmlEncode("it's 100% 가\u0152"), "it's 100% 가\u0152");
    EXPECT_EQ(HttpUtility::HtmlEncode("<a href=\"x\">&\u00E9\U0001F600"),
              "&lt;a href=&quot;x&quot;&gt;&amp;&#233;\U0001F600");
    // Characters from 160 to 255 become numbers, but 159 does not. The full-width angle brackets
    // are escaped as well.
    EXPECT_EQ(HttpUtility::HtmlEncode("\u009F\u00A0\u00FF\uFF1C\uFF1E"),
              "\u009F&#160;&#255;&#65308;&#65310;");
}

TEST(HttpUtility, DecodesCompleteKnownReferencesOnce) {
    // Each reference is decoded once, so &amp;lt; stops at &lt;. Malformed or unknown ones stay as
    // written. Two surrogates in direct succession form one character: 0x10000 + 0x3D * 0x400 +
    // 0x200 = 0x1F600; alone or apart they are left undecoded.
    const struct {
        const char* text;
        const char* decoded;
    } cases[] = {
        {"&lt;b&gt; &quot;&eacute;&quot; &euro;&thetasym;&zwnj;&AElig;",
         "<b> \"\u00E9\" \u20AC\u03D1\u200C\u00C6"},
        {"&#233;&#xe9;&#xE9;&#x1F600;", "\u00E9\u00E9\u00E9\U0001F600"},
        {"&amp;lt;", "&lt;"},
        {"&amp &amp; &", "&amp & &"},
        {"&none; &; &#; &#x; &#12a; &#-1; &#0;", "&none; &; &#; &#x; &#12a; &#-1; &#0;"},
        {"&#xD800; &#x110000; &#99999999999;", "&#xD800; &#x110000; &#99999999999;"},
        {"&#xD83D;&#xDE00; &#55357;&#56832;", "\U0001F600 \U0001F600"},
        {"&#xD83D;&amp;&#xDE00;&#xD83D;", "&#xD83D;&&#xDE00;&#xD83D;"},
    };
    for (const auto& c : cases) EXPECT_EQ(HttpUtility::HtmlDecode(c.text), c.decoded);
}

TEST(HttpUtility, EncodesWhatAnAddressCannotHold) {
    // Escapes are made per UTF-8 byte, so é takes two, and a blank becomes %20, not a plus.
    EXPECT_EQ(HttpUtility::UrlEncode("a-Z_0.9~ &=+%/é"), "a-Z_0.9~%20%26%3D%2B%25%2F%C3%A9");
}

TEST(HttpUtility, WebRequestsNameTheirAgentAndMayForbidCaches) {
    // The scheme is recognised in capitals too; a file address gets no agent.
    const WebRequest plain = HttpUtility::CreateWebRequest("HTTPS://example.com/list", false);
    EXPECT_EQ(plain.url, "HTTPS://example.com/list");
    EXPECT_EQ(*plain.headers.find("User-Agent"),
              "Mozilla/5.0 (Windows NT 6.1; WOW64; rv:25.0) Gecko/20100101 Firefox/25.0");
    EXPECT_TRUE(plain.useCache);

    const WebRequest file = HttpUtility::CreateWebRequest("file:///list", true);
    EXPECT_FALSE(file.headers.contains("User-Agent"));
    EXPECT_EQ(*file.headers.find("Cache-Control"), "no-cache");
    EXPECT_FALSE(file.useCache);
}

} // namespace
} // namespace game
