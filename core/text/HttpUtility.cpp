/*
 * Escapes and unescapes texts for HTML and addresses, and prepares web requests. HtmlEncode works
 * on UTF-16 units, each judged by isEscaped and written by reference. HtmlDecode works on the
 * UTF-8 text itself and takes references off its front through three layers: takeCharacter joins
 * surrogate halves, takeReference cuts out one reference, and referred finds its character by name
 * or number. In all three, 0 means that there is none, and the text then stays as it was.
 * UrlEncode and CreateWebRequest stand on their own.
 */
#include "core/text/HttpUtility.h"

#include <algorithm>
#include <charconv>

#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"

namespace game::HttpUtility {

namespace {

// Names stand without "&" and ";", as takeReference cuts them out. A char16_t is enough: the
// highest character here is 9830.
struct NamedCharacter {
    std::string_view name;
    char16_t character;
};

// The named characters of HTML 4.01, in the order of their names.
// clang-format off
constexpr NamedCharacter namedCharacters[] = {
    {"AElig", 198}, {"Aacute", 193}, {"Acirc", 194}, {"Agrave", 192}, {"Alpha", 913}, {"Aring", 197},
    {"Atilde", 195}, {"Auml", 196}, {"Beta", 914}, {"Ccedil", 199}, {"Chi", 935}, {"Dagger", 8225},
    {"Delta", 916}, {"ETH", 208}, {"Eacute", 201}, {"Ecirc", 202}, {"Egrave", 200}, {"Epsilon", 917},
    {"Eta", 919}, {"Euml", 203}, {"Gamma", 915}, {"Iacute", 205}, {"Icirc", 206}, {"Igrave", 204},
    {"Iota", 921}, {"Iuml", 207}, {"Kappa", 922}, {"Lambda", 923}, {"Mu", 924}, {"Ntilde", 209}, {"Nu", 925},
    {"OElig", 338}, {"Oacute", 211}, {"Ocirc", 212}, {"Ograve", 210}, {"Omega", 937}, {"Omicron", 927},
    {"Oslash", 216}, {"Otilde", 213}, {"Ouml", 214}, {"Phi", 934}, {"Pi", 928}, {"Prime", 8243},
    {"Psi", 936}, {"Rho", 929}, {"Scaron", 352}, {"Sigma", 931}, {"THORN", 222}, {"Tau", 932},
    {"Theta", 920}, {"Uacute", 218}, {"Ucirc", 219}, {"Ugrave", 217}, {"Upsilon", 933}, {"Uuml", 220},
    {"Xi", 926}, {"Yacute", 221}, {"Yuml", 376}, {"Zeta", 918}, {"aacute", 225}, {"acirc", 226},
    {"acute", 180}, {"aelig", 230}, {"agrave", 224}, {"alefsym", 8501}, {"alpha", 945}, {"amp", 38},
    {"and", 8743}, {"ang", 8736}, {"aring", 229}, {"asymp", 8776}, {"atilde", 227}, {"auml", 228},
    {"bdquo", 8222}, {"beta", 946}, {"brvbar", 166}, {"bull", 8226}, {"cap", 8745}, {"ccedil", 231},
    {"cedil", 184}, {"cent", 162}, {"chi", 967}, {"circ", 710}, {"clubs", 9827}, {"cong", 8773},
    {"copy", 169}, {"crarr", 8629}, {"cup", 8746}, {"curren", 164}, {"dArr", 8659}, {"dagger", 8224},
    {"darr", 8595}, {"deg", 176}, {"delta", 948}, {"diams", 9830}, {"divide", 247}, {"eacute", 233},
    {"ecirc", 234}, {"egrave", 232}, {"empty", 8709}, {"emsp", 8195}, {"ensp", 8194}, {"epsilon", 949},
    {"equiv", 8801}, {"eta", 951}, {"eth", 240}, {"euml", 235}, {"euro", 8364}, {"exist", 8707},
    {"fnof", 402}, {"forall", 8704}, {"frac12", 189}, {"frac14", 188}, {"frac34", 190}, {"frasl", 8260},
    {"gamma", 947}, {"ge", 8805}, {"gt", 62}, {"hArr", 8660}, {"harr", 8596}, {"hearts", 9829},
    {"hellip", 8230}, {"iacute", 237}, {"icirc", 238}, {"iexcl", 161}, {"igrave", 236}, {"image", 8465},
    {"infin", 8734}, {"int", 8747}, {"iota", 953}, {"iquest", 191}, {"isin", 8712}, {"iuml", 239},
    {"kappa", 954}, {"lArr", 8656}, {"lambda", 955}, {"lang", 9001}, {"laquo", 171}, {"larr", 8592},
    {"lceil", 8968}, {"ldquo", 8220}, {"le", 8804}, {"lfloor", 8970}, {"lowast", 8727}, {"loz", 9674},
    {"lrm", 8206}, {"lsaquo", 8249}, {"lsquo", 8216}, {"lt", 60}, {"macr", 175}, {"mdash", 8212},
    {"micro", 181}, {"middot", 183}, {"minus", 8722}, {"mu", 956}, {"nabla", 8711}, {"nbsp", 160},
    {"ndash", 8211}, {"ne", 8800}, {"ni", 8715}, {"not", 172}, {"notin", 8713}, {"nsub", 8836},
    {"ntilde", 241}, {"nu", 957}, {"oacute", 243}, {"ocirc", 244}, {"oelig", 339}, {"ograve", 242},
    {"oline", 8254}, {"omega", 969}, {"omicron", 959}, {"oplus", 8853}, {"or", 8744}, {"ordf", 170},
    {"ordm", 186}, {"oslash", 248}, {"otilde", 245}, {"otimes", 8855}, {"ouml", 246}, {"para", 182},
    {"part", 8706}, {"permil", 8240}, {"perp", 8869}, {"phi", 966}, {"pi", 960}, {"piv", 982},
    {"plusmn", 177}, {"pound", 163}, {"prime", 8242}, {"prod", 8719}, {"prop", 8733}, {"psi", 968},
    {"quot", 34}, {"rArr", 8658}, {"radic", 8730}, {"rang", 9002}, {"raquo", 187}, {"rarr", 8594},
    {"rceil", 8969}, {"rdquo", 8221}, {"real", 8476}, {"reg", 174}, {"rfloor", 8971}, {"rho", 961},
    {"rlm", 8207}, {"rsaquo", 8250}, {"rsquo", 8217}, {"sbquo", 8218}, {"scaron", 353}, {"sdot", 8901},
    {"sect", 167}, {"shy", 173}, {"sigma", 963}, {"sigmaf", 962}, {"sim", 8764}, {"spades", 9824},
    {"sub", 8834}, {"sube", 8838}, {"sum", 8721}, {"sup", 8835}, {"sup1", 185}, {"sup2", 178}, {"sup3", 179},
    {"supe", 8839}, {"szlig", 223}, {"tau", 964}, {"there4", 8756}, {"theta", 952}, {"thetasym", 977},
    {"thinsp", 8201}, {"thorn", 254}, {"tilde", 732}, {"times", 215}, {"trade", 8482}, {"uArr", 8657},
    {"uacute", 250}, {"uarr", 8593}, {"ucirc", 251}, {"ugrave", 249}, {"uml", 168}, {"upsih", 978},
    {"upsilon", 965}, {"uuml", 252}, {"weierp", 8472}, {"xi", 958}, {"yacute", 253}, {"yen", 165},
    {"yuml", 255}, {"zeta", 950}, {"zwj", 8205}, {"zwnj", 8204},
};
// clang-format on

bool isEscaped(char16_t unit) {
    // Half of a surrogate pair is none of these, so characters beyond U+FFFF pass HtmlEncode
    // unchanged.
    constexpr std::u16string_view signs = u"\"&<>\uFF1C\uFF1E";
    return (unit >= 160 && unit <= 255) || signs.find(unit) != std::u16string_view::npos;
}

std::string reference(char16_t unit) {
    switch (unit) {
        case u'"':
            return "&quot;";
        case u'&':
            return "&amp;";
        case u'<':
            return "&lt;";
        case u'>':
            return "&gt;";
        default:
            // Without a name here, the number in decimal: 233 gives "&#233;", and the full-width
            // "<" gives "&#65308;".
            return "&#" + toText(unit) + ';';
    }
}

// The character of a reference without its "&" and ";", or 0 when there is none of that name or number.
char32_t referred(std::string_view name) {
    if (!name.starts_with('#')) {
        // A binary search, which needs the table in byte order: capitals before small letters, so
        // "Zeta" stands before "aacute". Names differ by case, "Dagger" being 8225 and "dagger"
        // 8224.
        const auto* found = std::ranges::lower_bound(namedCharacters, name, {}, &NamedCharacter::name);
        return found != std::end(namedCharacters) && found->name == name ? found->character : 0;
    }
    const bool hex = name.starts_with("#x") || name.starts_with("#X");
    // Now only the digits are left: "#xE9" becomes "E9", read with base 16 as 233.
    name.remove_prefix(hex ? 2 : 1);
    uint32_t number = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number, hex ? 16 : 10);
    // Trailing characters, as in "#12a", and numbers too large for 32 bits make it no reference.
    // Neither is "#0" one, as its value is the sign for none.
    const bool whole = error == std::errc() && end == name.data() + name.size();
    return whole && number <= 0x10FFFF ? number : 0;
}

// Takes a reference off the text's front. 0 when there is no complete known one: the text then stays.
char32_t takeReference(std::string_view& text) {
    // An "&" before the ";" breaks the reference off, so in "&lt &amp;" the first "&" is not
    // joined to the ";" of the second.
    const std::size_t end = text.starts_with('&') ? text.find_first_of("&;", 1) : std::string_view::npos;
    if (end == std::string_view::npos || text[end] != ';') return 0;
    const char32_t character = referred(text.substr(1, end - 1));
    if (character != 0) text.remove_prefix(end + 1);
    return character;
}

// The same for a character, which may also be written as its two halves in UTF-16.
char32_t takeCharacter(std::string_view& text) {
    // Works on a copy, so that text moves only when a whole character is found, and stays when the
    // second half is missing.
    std::string_view rest = text;
    char32_t character = takeReference(rest);
    // D800 to DBFF is a first half, DC00 to DFFF a second one. "&#55357;&#56832;" is D83D and
    // DE00, and in hex 10000 + (3D << 10) + 200 gives U+1F600. A half without its partner counts
    // as no character, since UTF-8 has no valid form for it.
    if (character >= 0xD800 && character < 0xE000) {
        const char32_t second = takeReference(rest);
        const bool halves = character < 0xDC00 && second >= 0xDC00 && second < 0xE000;
        character = halves ? 0x10000 + ((character - 0xD800) << 10) + (second - 0xDC00) : 0;
    }
    if (character != 0) text = rest;
    return character;
}

} // namespace

std::string HtmlEncode(std::string_view s) {
    const std::u16string text = toUtf16(s);
    // With nothing to escape, the bytes are given back as they came, without the way through
    // UTF-16 and back.
    if (std::ranges::none_of(text, isEscaped)) return std::string(s);
    std::u16string encoded;
    for (const char16_t unit : text) {
        if (isEscaped(unit)) {
            encoded += toUtf16(reference(unit));
        } else {
            encoded += unit;
        }
    }
    return toUtf8(encoded);
}

// Decodes once only: what is written to decoded is not looked at again, so "&amp;lt;" becomes
// "&lt;" and not "<".
std::string HtmlDecode(std::string_view s) {
    std::string decoded;
    for (;;) {
        const std::size_t start = s.find('&');
        decoded += s.substr(0, start);
        if (start == std::string_view::npos) return decoded;
        s.remove_prefix(start);

        if (const char32_t character = takeCharacter(s)) {
            decoded += toUtf8(character);
        } else {
            // The "&" must come off the front here, else the next search would find the same one
            // for ever.
            decoded += '&';
            s.remove_prefix(1);
        }
    }
}

std::string UrlEncode(std::string_view text) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string encoded;
    for (const char each : text) {
        if (plain.find(each) != std::string_view::npos) {
            encoded += each;
        } else {
            // char may be signed, and a byte from hex 80 on would then give a negative index. A
            // blank is byte 20 in hex and becomes "%20", not "+".
            const auto byte = static_cast<unsigned char>(each);
            encoded += {'%', digits[byte >> 4], digits[byte & 15]};
        }
    }
    return encoded;
}

WebRequest CreateWebRequest(std::string url, bool clearCache) {
    WebRequest request{.url = std::move(url)};
    // Read from request.url, since url has been moved away by now. Schemes mean the same in upper
    // and lower case, hence toLower.
    const std::string scheme = toLower(request.url.substr(0, request.url.find(':')));
    if (scheme == "http" || scheme == "https") request.headers["User-Agent"] = UserAgent;
    if (clearCache) {
        request.useCache = false;
        // In HTTP this asks caches on the way not to answer without checking with the server.
        request.headers["Cache-Control"] = "no-cache";
    }
    return request;
}

} // namespace game::HttpUtility
