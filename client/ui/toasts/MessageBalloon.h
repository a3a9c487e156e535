#pragma once

#include <string>

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// A speech balloon. It goes when its time is over or when it is hidden.
class MessageBalloon : public Component {
public:
    Ref<Label> labelText;
    Ref<Image> bg;
    Vector2 margin;

    // Seconds of game time; 0 for one that stays.
    void ShowWindow(const std::string& msg, float duration);
    void Close();

    void onDisable() override { Close(); }
    COMPONENT

private:
    Routine CloseAfter(float duration);

    bool alive_ = false; // shown and not closed
};

// The line for messages of the system.
class SystemMessage : public Component {
public:
    Ref<Label> labelMsgText;

    void Show_Internal(const std::string& msg) { labelMsgText->setText(msg); }
    COMPONENT
};

} // namespace game
