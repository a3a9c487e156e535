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

    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    void onEndEdit(const std::string& text, TextInput::End how);
    void onFind();

    std::string teamName_; // of the last search
    double leftAt_ = -1;   // by FrameLoop::realTime: he has pressed something else than the enter key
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
