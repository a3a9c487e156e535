#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "core/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"

namespace game {

// News run across it, one behind the other. There is one, made when it is first needed:
//
//     NoticeBoard::ShowMsg("castle.taken", guildName); // a text of "noticeboard"
class NoticeBoard : public Component {
public:
    inline static Ref<NoticeBoard> instance;

    Ref<Label> tmp_msgTemplate;
    Ref<Rect> dispRect;
    float space = 100;      // between two of them
    float scrollSpeed = 20; // units a second

    static void ShowMsg(std::string_view key, const FormatArg& arg);
    void showMsg(const std::string& text);

    void onCreate() override { tmp_msgTemplate->object()->setActive(false); }
    COMPONENT

private:
    Routine scroll(Ref<Label> message);

    bool empty_ = true; // there is room for the next one
    std::deque<std::string> textsInQueue_;
};

} // namespace game
