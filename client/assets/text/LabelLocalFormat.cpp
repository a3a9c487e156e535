/*
 * Keeps a label's text and font in step with the current language. onEnable registers the
 * component with LocalStringMgr, and each refresh first adapts the font, then the text. Arguments
 * given to setParams are kept for later refreshes.
 */
#include "client/assets/text/LabelLocalFormat.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LabelLocalFormat, Component, category, stringkey, textSetByCode, DoNotChangeFont)

void LabelLocalFormat::onEnable() {
    if (!LocalStringMgr::Instance) return;
    LocalStringMgr::RegisterInvalidator(this);
    refreshUI();
}

void LabelLocalFormat::setParams(std::vector<FormatArg> arg) {
    args_ = std::move(arg);
    setString(LocalStringMgr::getFormat(category, stringkey, *args_));
}

void LabelLocalFormat::setString(const std::string& txt) {
    if (label()) label()->setText(txt);
}

void LabelLocalFormat::addString(const std::string& txt) {
    // Restores the basic text first, so that repeated calls don't pile up endings. A text that
    // textRefresh leaves alone does grow with each call.
    refreshUI();
    if (label()) label()->setText(label()->text + txt);
}

void LabelLocalFormat::setDefault() {
    refresh(true);
}

void LabelLocalFormat::refresh(bool forced) {
    fontRefresh();
    textRefresh(forced);
}

void LabelLocalFormat::fontRefresh() {
    if (prevLanguageType_ == LocalStringMgr::CurLang()) return;
    prevLanguageType_ = LocalStringMgr::CurLang();
    if (!DoNotChangeFont && label()) LocalStringMgr::ChangeFont(label());
}

void LabelLocalFormat::textRefresh(bool forced) {
    // Stored arguments win over textSetByCode, and setDefault doesn't clear them.
    if (args_) {
        setString(LocalStringMgr::getFormat(category, stringkey, *args_));
    } else if ((!textSetByCode || forced) && !category.empty() && !stringkey.empty()) {
        setString(LocalStringMgr::getString(category, stringkey));
    }
}

} // namespace game
