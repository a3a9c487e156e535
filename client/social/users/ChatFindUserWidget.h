#pragma once

#include <functional>
#include <string>

#include "client/ui/windows/Parts.h"

namespace game {

// Finds a player by his name, and shows what he tells of himself.
class ChatFindUserWidget : public Component {
public:
    Ref<TextInput> input;
    Ref<Button> Btn_find; // also looks once more for the last one

    void SetCallback(std::function<void()> onSearched) { callback_ = std::move(onSearched); }
    void Clear();
    void write(); // shows it, empty, and the player can write at once
    // The press that is under way has ended an edit, and so has begun a search. What was pressed may be a
    // button that would do the same, or show this again.
    bool pressHasSearched() const;

    void onCreate() override;
    COMPONENT

private:
    void onEndEdit(const std::string& text, TextInput::End how);
    void onFind();

    std::string teamName_; // of the last search
    double leftAt_ = -1;   // when a press began the last search, by FrameLoop::realTime
    std::function<void()> callback_;
};

// A button with a number, which it tells.
class ChatHotkeyItem : public Component {
public:
    Ref<Label> tmp_index;

    void Set(int32_t idx, std::function<void(int32_t idx)> onSend);
    COMPONENT
};

} // namespace game
