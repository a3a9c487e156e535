#pragma once

#include "client/battle/control/quests/QuestBehaviour.h"

namespace game {

class WidgetWindow;

// The player does it in a window, which opens once the hero is there. Closing it ends the quest's course,
// except for a store, where he may look around first.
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
