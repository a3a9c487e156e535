#pragma once

#include <limits>
#include <string>

#include "core/generic/Enum.h"
#include "engine/ui/Font.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RichText.h"
#include "engine/ui/Watched.h"

namespace game {

// What becomes of a text that is larger than its rectangle. Free: it goes on. Dots: it ends in "…". Smaller:
// it shrinks as far as it can be read, then it ends in "…".
GAME_ENUM(LabelFit, Free, Dots, Smaller);

// A text, with the tags of RichText. Its measures follow from text and width whenever they are asked for,
// also without a screen.
class Label : public Graphic {
    struct Words : std::string {
        using std::string::operator=;
        static Words Parse(std::string_view text); // from a template
    };
    struct Kept {
        Words text;
        void authored(Authored& fields);
    };
    Kept kept_;

public:
    const std::string& text = kept_.text;
    WatchedRef<Font> font{this};     // none for the standard one
    Watched<Style> style{this};      // of its letters; none for that of the box it stands on
    Watched<float> fontSize{this};   // 0 for that of its style, else 20
    Watched<bool> tags{this, true};  // or they are shown as they stand
    Watched<bool> wraps{this, true}; // or each line goes on beyond its rectangle
    Watched<LabelFit> fit{this, LabelFit::Free};
    Vector2 alignment{0, 1}; // x 0 left, y 1 top

    static constexpr float usualSize = 20;

    void setText(std::string newText);
    float letterSize() const;

    // Of the text without line breaks of its own, whatever width the label has.
    float preferredWidth() const { return measured(false).width; }
    // Of all lines in the width that it has.
    float preferredHeight() const { return measured(wraps).height; }
    LayoutSize layoutWidth() override { return {-1, preferredWidth(), -1}; }
    LayoutSize layoutHeight() override { return {-1, preferredHeight(), -1}; }

    const std::vector<RichText::Link>& links() const { return measured(wraps).links; }
    int32_t linkAt(Vector2 screenPoint) const; // its place among them, or -1

    // Any text, broken into lines.
    struct Measure {
        float size, room;
        const Font* font = nullptr;
        bool tags = true;
    };
    static RichText read(std::string_view text, const Measure& measure);

    // What is drawn.
    const RichText& lines() const;
    // The upper left corner of a line, as its object sees it.
    Vector2 cornerOf(std::size_t line) const;

    void bare() override;
    COMPONENT

private:
    // A result, and what it was made from.
    struct Measured {
        std::string text;
        const Font* font = nullptr;
        float size = 0;
        Vector2 room;
        bool tags = false;
        RichText result;
        bool isOf(const Label& label, float size, Vector2 room) const;
    };
    const RichText& measured(bool broken) const;
    RichText fitted(const RichText& all, Vector2 room) const;

    mutable Measured measured_[2];
    mutable Measured fitted_; // where that is less, or smaller
};

} // namespace game
