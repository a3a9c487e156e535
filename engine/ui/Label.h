#pragma once

#include <string>

#include "engine/ui/Graphic.h"

namespace game {

// A text. Its preferred size, that of one line, is right as soon as the text is set.
class Label : public Graphic {
public:
    static constexpr Vector2 kCharacter{10, 24}; // of a font in which all are equal
    std::string text;

    void setText(std::string newText) { text = std::move(newText); }
    Vector2 preferredSize() const override;
    void bare() override; // says its own name: "Btn_Ok" is "Ok"
    COMPONENT
};

} // namespace game
