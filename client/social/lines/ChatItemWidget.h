#pragma once

#include <memory>

#include "client/ui/lists/IView.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;
struct ChatLog;

// A line of chat in a plain list: who has said it, when and what.
class ChatItemWidget : public Component, public IView<std::shared_ptr<ChatLog>> {
public:
    Ref<AvatarWidget> portrait; // may be absent
    Ref<Label> tmp_msg, tmp_sender, tmp_time;

    void Set(const std::shared_ptr<ChatLog>& data, bool force) override;

    void onCreate() override;
    COMPONENT

private:
    void OnAvartar() const; // a tap on who has said it

    std::shared_ptr<ChatLog> log_;
};

// Shows the last message for some seconds.
class ChatWidget : public Component {
public:
    Ref<SceneObject> recentMsgHolder;
    Ref<Label> tmp_recentMsg;
    float recentMsgShowTime = 5;

    void showRecentMsg(const std::string& text);

    void onStart() override;
    void onFrame() override;
    COMPONENT

private:
    float remainTime_ = 0;
};

} // namespace game
