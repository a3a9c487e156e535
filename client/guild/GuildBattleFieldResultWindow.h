#pragma once

#include "client/modes/ResultWindow.h"
#include "client/ui/windows/Parts.h"

namespace game {

// How the guilds' battle for the sky-light towers has ended.
class GuildBattleFieldResultWindow : public ResultWindow {
public:
    Ref<SceneObject> win, lose;
    Ref<Button> Btn_Return;

    void Set(bool victory, std::function<void()> returned);

    void onCreate() override;
    COMPONENT
};

} // namespace game
