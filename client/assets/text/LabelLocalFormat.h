#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/assets/text/LocalStringMgr.h"
#include "engine/ui/Label.h"

namespace game {

// Has the label of its object show a text of the game, in every language. A template names category and key.
class LabelLocalFormat : public Component, public LocalStringMgr::IInvalidate {
public:
    std::string category, stringkey;
    bool textSetByCode = false; // code sets the text, and it stays
    bool DoNotChangeFont = false;

    // Shows the text with its places filled, from now on also after a change of language.
    void setParams(std::vector<FormatArg> arg);
    // Shows another text, until the next change.
    void setString(const std::string& txt);
    // Appends to the text that is shown.
    void addString(const std::string& txt);
    // Shows the text that the template names, whatever code has set.
    void setDefault();
    void refreshUI() { refresh(false); }

    Label* label() const { return object()->get<Label>(); }

    bool isActive() const override { return running(); }
    void Invalidate() override { refreshUI(); }
    void onEnable() override;
    void onDisable() override { LocalStringMgr::UnregisterInvalidator(this); }
    COMPONENT

private:
    void refresh(bool forced);
    void fontRefresh();
    void textRefresh(bool forced);

    std::optional<std::vector<FormatArg>> args_;
    LanguageType prevLanguageType_ = LanguageType::None; // whose font the label has
};

} // namespace game
