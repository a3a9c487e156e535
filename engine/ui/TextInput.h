#pragma once

#include <string>
#include <utility>

#include "core/generic/Enum.h"
#include "core/generic/Event.h"
#include "engine/device/Input.h"
#include "engine/ui/Control.h"

namespace game {

class Label;

// A text that the player writes. Its edit begins when it is selected and ends once, for one of four reasons.
// Lengths and places count UTF-16 units.
class TextInput : public Control, public IPointerDown, public IPointerDrag {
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

    // --- What is selected: typing replaces it ---
    using Range = std::pair<int32_t, int32_t>; // from the lower place to the higher
    Range selection() const { return std::minmax(caret_, anchor_); }
    std::string selectedText() const;
    void select(int32_t from, int32_t to); // the caret comes to the second
    void selectAll();
    int32_t caret() const { return caret_; }
    void setCaret(int32_t place) { select(place, place); }

    // What is drawn in its label, by places there. What an input method has not finished yet stands at the
    // caret and is not part of the text.
    struct Marks {
        Range selected, unfinished;
        int32_t caret;
    };
    Marks marks() const;

    void onCreate() override { setQuietly(text()); }
    void onDisable() override;
    void onSelect() override;
    void onDeselect() override { end(End::FocusLost); }
    void onKeys() override;
    void onPointerDown(PointerEvent& event) override;
    void onDrag(PointerEvent& event) override;
    float dragDistance() const override { return 0; }
    void bare() override;
    COMPONENT

private:
    // What a template sets and a copy takes over.
    struct Kept {
        std::string text;
        void authored(Authored& fields);
    };
    // --- The text ---
    bool fits(char16_t unit, std::size_t at, std::u16string_view text) const;
    std::u16string allowed(std::u16string_view text) const;
    void insert(const std::string& typed);
    void erase(Range range);
    void show();
    void showCaret();
    // --- Places ---
    int32_t beside(int32_t direction) const; // the place of the next character
    int32_t wordBeside(int32_t direction) const;
    int32_t lineBeside(int32_t direction) const;
    Range wordAt(int32_t place) const;
    int32_t placeAt(Vector2 screenPoint) const;
    // --- Keys ---
    void takeText();
    void takeUnfinished();
    void eraseByKeys();
    void moveByKeys();
    void useClipboard();
    void endByKeys();
    void editNext(int32_t direction);
    bool repeats(Key key);
    void end(End reason);

    Kept kept_;
    std::string before_; // the edit
    std::string unfinished_;
    int32_t caret_ = 0, anchor_ = 0; // the ends of the selection
    double pressed_ = -1;            // when the pointer was last put there
    float heldFor_ = 0;              // the key that repeats
    float moved_ = 0;                // how far its line has gone to the left
    bool editing_ = false;
};

} // namespace game
