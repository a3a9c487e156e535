#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/TextInput.h"

namespace game {

// Lets the input field of its object have only so many lines: a line break too many goes again, and what was
// pasted is cut when the edit ends.
class InputFieldLineControl : public Component {
public:
    int32_t LineLimit = 3;

    void onCreate() override;
    COMPONENT

private:
    void onChanged(const std::string& text);
    void onEndEdit(const std::string& text);

    Ref<TextInput> field;
};

} // namespace game
