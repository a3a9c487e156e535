#pragma once

#include <string>

#include "core/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"

namespace game {

// Has a background grow with the text of its object's label: by as much as it was larger at first, and a bit.
class TextWithBg : public Component {
public:
    Ref<Rect> rectBg;
    Vector2 addMargin{10, 0};

    const std::string& text() { return label().text; }
    void setText(std::string value);
    // Fills the place of the text that the label's LabelLocalFormat names.
    void setFormat(const FormatArg& obj);
    COMPONENT

private:
    Label& label(); // measures the background when it is first asked for
    void layout();

    Ref<Label> txt_;
    Vector2 margin_;
};

} // namespace game
