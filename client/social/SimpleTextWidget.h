#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/social/chat/WhisperManager.h"
#include "engine/ui/Label.h"

namespace game {

// A text that is no lower and no higher than it may be.
class SimpleTextWidget : public Component {
public:
    Ref<Label> text;
    float maxHeight = 0, minHeight = 0; // 0 for no limit

    void Set(const std::string& msg);
    void Set(const std::vector<std::shared_ptr<ChatLog>>& logs); // a line for each
    void Set(const WhisperManager::WhisperContainer* cont);      // what was whispered; none for nothing
    COMPONENT

private:
    void resetHeight();
};

} // namespace game
