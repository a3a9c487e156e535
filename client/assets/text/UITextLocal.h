#pragma once

#include <string>
#include <vector>

#include "core/text/Format.h"
#include "core/text/LanguageType.h"
#include "engine/ui/Label.h"

namespace game {

// Names the fonts of a scene. Nobody reads them: the language has its own (LocalStringMgr::getFont).
class LocalMgrStartFont : public Component {
public:
    struct FontData {
        LanguageType lang = LanguageType::None;
        Ref<Font> font;
        void authored(Authored& fields);
    };
    std::vector<FontData> fonts;
    COMPONENT
};

// Has the label of its object show a text of the game, whenever it appears.
class UITextLocal : public Component {
public:
    std::string stringKey; // "category@key", or a key of "ui"
    bool DoNotChangeFont = false;
    std::vector<LocalMgrStartFont::FontData> fonts;
    Ref<Font> orgFont; // at first that of the label

    void refreshUIText();
    virtual void doRefreshUIText();
    Font* getFont(LanguageType lang) const; // the one that `fonts` has for it

    void onCreate() override;
    void onEnable() override;
    COMPONENT

protected:
    void show(const std::string& text);
};

// A text with places for values. Its key is always one of the category "ui".
class UITextLocalFormat : public UITextLocal {
public:
    std::vector<FormatArg> args; // at most four count

    void doRefreshUIText() override;
    COMPONENT
};

} // namespace game
