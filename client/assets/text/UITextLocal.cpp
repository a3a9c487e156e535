/*
 * Fills the label of an object with a localized text found by key, then gives it the font of the
 * language. Enabling leads to refreshUIText, which takes the words from the virtual
 * doRefreshUIText before it changes the font. The variant with values overrides just that step, so
 * both share the font handling.
 */
#include "client/assets/text/UITextLocal.h"

#include <algorithm>

#include "client/assets/text/LocalStringMgr.h"
#include "core/text/FormatValues.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UITextLocal, Component, stringKey, DoNotChangeFont, fonts, orgFont)
AUTHORED(UITextLocalFormat, UITextLocal)
AUTHORED(LocalMgrStartFont, Component, fonts)
AUTHORED_RECORD(LocalMgrStartFont::FontData, lang, font)

void UITextLocal::onCreate() {
    const auto* const label = object()->get<Label>();
    // A font that was authored wins over the one of the label.
    if (!orgFont && label) orgFont = label->font;
}

void UITextLocal::onEnable() {
    if (LocalStringMgr::Instance) refreshUIText();
}

void UITextLocal::refreshUIText() {
    doRefreshUIText();
    auto* const label = object()->get<Label>();
    if (!DoNotChangeFont && label) LocalStringMgr::ChangeFont(label);
}

void UITextLocal::doRefreshUIText() {
    if (stringKey.empty()) return;
    // The first '@' splits: "shop@title" asks for "title" in "shop", while plain "title" is looked
    // up in "ui".
    const std::size_t at = stringKey.find('@');
    const bool named = at != std::string::npos;
    show(LocalStringMgr::getString(named ? stringKey.substr(0, at) : "ui",
                                   named ? stringKey.substr(at + 1) : stringKey));
}

void UITextLocal::show(const std::string& text) {
    if (auto* const label = object()->get<Label>()) label->setText(text);
}

Font* UITextLocal::getFont(LanguageType lang) const {
    const auto found = std::ranges::find(fonts, lang, &LocalMgrStartFont::FontData::lang);
    return found == fonts.end() ? nullptr : found->font.get();
}

void UITextLocalFormat::doRefreshUIText() {
    if (stringKey.empty()) return;
    const std::string text = LocalStringMgr::getString("ui", stringKey);
    // Further values are ignored, and without values the text skips formatValues.
    const std::size_t count = std::min<std::size_t>(args.size(), 4);
    show(count == 0 ? text : formatValues(text, std::span(args).first(count)));
}

} // namespace game
