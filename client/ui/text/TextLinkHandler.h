#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

namespace game {

// Opens what the links of its object's label lead to: a character ("chr"), a guild ("guild") or one of the
// guild's contents ("raid", "castle", "guildexpdungeon"). A link with another id does nothing.
class TextLinkHandler : public Component,
                        public IPointerDown,
                        public IPointerUp,
                        public IPointerEnter,
                        public IPointerExit {
public:
    bool hasLinkAt(Vector2 point) const; // of the screen
    // Uses the event when it is on a link.
    void OnPointerClickDelegate(PointerEvent& data);

    void onCreate() override { text_ = object()->get<Label>(); }
    void onPointerDown(PointerEvent&) override {} // so that the release comes here
    void onPointerUp(PointerEvent& data) override {
        if (OnHover_) OnPointerClickDelegate(data);
    }
    void onPointerEnter(PointerEvent&) override { OnHover_ = true; }
    void onPointerExit(PointerEvent&) override { OnHover_ = false; }
    COMPONENT

private:
    Ref<Label> text_;
    bool OnHover_ = false;
};

// Texts with links, and the labels that show them.
namespace TextLinkHandlerHelper {

// Makes the links of a label work: call it once for each.
void addTextLinkHandler(Label& text);
std::string buildLinkText(std::string_view linkId, std::string_view linkText);
void setLinkText(Label& text, std::string_view linkId, std::string_view linkText);

// Turns "<chr>name</chr>" and its like into coloured links. A text "category@key" becomes the text of the
// game that it names, with `param` in its place {0}; one that is not there stays.
std::string convertLink(std::string_view fmt, std::string_view param);

} // namespace TextLinkHandlerHelper

} // namespace game
