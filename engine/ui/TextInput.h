#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "core/generic/Event.h"
#include "engine/device/Input.h"
#include "engine/ui/Control.h"

namespace game {

class Label;

// A text that the player writes. Its edit begins when it is selected and ends once, for one of four reasons.
// Lengths and places count UTF-16 units.
class TextInput : public Control {
public:
    GAME_NESTED_ENUM(Kind, Any, WholeNumber, Password)
    GAME_NESTED_ENUM(End, Enter, FocusLost, SwitchedOff, Cancelled) // the last one by the escape key

    Kind kind = Kind::Any;
    int32_t limit = 0;                                 // 0: none
    bool multiLine = false;                            // the enter key begins a new line
    Ref<Label> label;                                  // shows the text
    Ref<Label> placeholder;                            // shown while there is none; may be absent
    Event<const std::string&> changed;                 // whoever changed it; the field has the new text
    Event<const std::string& /*text*/, End> editEnded; // before the click of what was pressed instead

    const std::string& text() const { return kept_.text; }
    void setText(const std::string& text) { setLoudly(text); }
    void setLoudly(const std::string& text); // with the event, when it changes
    void setQuietly(const std::string& text);

    // The one that has the keys, or none.
    static TextInput* focused();
    bool editing() const { return editing_; }
    void edit() { Pointer::select(object()); }
    int32_t caret() const { return caret_; }
    void setCaret(int32_t place);

    void onCreate() override { setQuietly(text()); }
    void onDisable() override;
    void onSelect() override;
    void onDeselect() override { end(End::FocusLost); }
    void onKeys() override;
    void bare() override;
    COMPONENT

private:
    // What a template sets and a copy takes over.
    struct Kept {
        std::string text;
        void authored(Authored& fields);
    };
    bool fits(char16_t unit, std::size_t at, std::u16string_view text) const;
    std::u16string allowed(std::u16string_view text) const;
    void insert(const std::string& typed);
    void erase(int32_t from, int32_t to);
    int32_t beside(int32_t direction) const; // the place of the next character
    bool repeats(Key key);
    void end(End reason);
    void showCaret();

    Kept kept_;
    std::string before_; // the edit
    int32_t caret_ = 0;
    float heldFor_ = 0; // the key that repeats
    float moved_ = 0;   // how far its line has gone to the left
    bool editing_ = false;
};

} // namespace game
