#include "engine/look/Look.h"

#include "core/log/Logger.h"
#include "engine/device/Folders.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"

namespace game {

namespace {

struct Lines {
    std::vector<Style::Data> style;
    void authored(Authored& fields) { fields.fields("style", style); }
};

Style::Data plain(std::string_view name) {
    constexpr Color dark{0.13f, 0.15f, 0.20f, 1};
    Style::Data style;
    style.name = name;
    style.top = style.bottom = dark;
    style.text = {1, 1, 1, 1};
    return style;
}

} // namespace

// Styles point into it for as long as the program runs.
Look& Look::instance() {
    static auto* look = new Look;
    if (look->from_ != Folders::program) look->read();
    return *look;
}

void Look::read() {
    from_ = Folders::program;
    Lines lines;
    try {
        found_ = Templates::read("Data/Look", lines);
    } catch (const std::exception& e) {
        found_ = false;
        Logger::Error(e.what());
    }
    for (Style::Data& each : lines.style) styles_[each.name] = each;
}

const Style::Data* Look::find(std::string_view name) {
    const auto at = styles_.find(name);
    if (at != styles_.end()) return &at->second;
    return found_ ? nullptr : &(styles_[std::string(name)] = plain(name));
}

const Style::Data& Look::unknown() {
    static const Style::Data style = plain("unknown");
    return style;
}

} // namespace game
