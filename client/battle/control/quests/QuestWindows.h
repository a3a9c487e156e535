#pragma once

#include "client/battle/control/quests/QuestBehaviour.h"

namespace game {

class WidgetWindow;

// A task that the player does in a window. It opens when the hero has arrived. If the player closes it, the
// hero stops working on the quest, except for a store, where the player may look around first.
class QuestBehaviour_Window final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

protected:
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    Ref<WidgetWindow> window_;
};

} // namespace game
