/*
 * Turns the name of a style into a pointer to its entry in Look, which copies of the style share;
 * an empty name gives none.
 */
#include "engine/look/Style.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/look/Look.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(Style::Data, name, top, bottom, edge, radius, line, shadow, text, size, bold, outlined)

Style::Style(std::string_view name) {
    if (name.empty()) return;
    data_ = Look::instance().find(name);
    if (data_) return;
    Logger::Error(format("There is no style {0}", name));
    data_ = &Look::unknown();
}

Style Style::Parse(std::string_view name) {
    Style style;
    // Not by the constructor, whose fallback would count as found here.
    if (!name.empty()) style.data_ = Look::instance().find(name);
    if (!name.empty() && !style) throw FormatException(format("no style {0}", name));
    return style;
}

} // namespace game
