#pragma once

#include <functional>
#include <string>

#include "core/generic/Enum.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// A text with one button, one at a time: while it is there, others are not shown. New code takes
// MessageWindow.
class NoticeWindow : public Component {
public:
    GAME_NESTED_ENUM(NoticeType, Error, Info, Gold, Crystal, Reward)
    using NoticeWindowCloseCallback = std::function<void()>;

    Ref<Label> Notice_Label;
    Ref<Button> Btn_Ok;

    // The kind does not change its look.
    static void Show(const std::string& msg, NoticeType type = NoticeType::Info) { Show(msg, {}, type); }
    static void Show(const std::string& msg, NoticeWindowCloseCallback callback,
                     NoticeType type = NoticeType::Info);
    static void ShowLarge(const std::string& msg, NoticeType type = NoticeType::Info) { Show(msg, {}, type); }
    static void ShowLarge(const std::string& msg, NoticeWindowCloseCallback callback,
                          NoticeType type = NoticeType::Info) {
        Show(msg, std::move(callback), type);
    }

    bool IsActive() const { return shown_; }
    void Close();

    void onCreate() override;
    void bare() override;
    COMPONENT

private:
    bool shown_ = false;
    NoticeWindowCloseCallback callback_;
};

} // namespace game
