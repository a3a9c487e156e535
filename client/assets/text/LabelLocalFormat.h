#pragma once

#include <string>
#include <vector>

#include "core/text/Format.h"
#include "engine/ui/Label.h"

namespace game {

// Has the label of its object show a text of the game. A template names category and key.
class LabelLocalFormat : public Component {
public:
    std::string category, stringkey;
    bool textSetByCode = false; // code sets the text, and it stays

    // Shows the text with its places filled, from now on also after a change of language.
    void setParams(std::vector<FormatArg> values);
    // Looks the text up again.
    void Invalidate();

    void onEnable() override { Invalidate(); }
    COMPONENT

private:
    std::vector<FormatArg> args_;
};

} // namespace game
