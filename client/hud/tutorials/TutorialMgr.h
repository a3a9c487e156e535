#pragma once

#include <functional>

#include "client/app/modules/ModuleBase.h"
#include "data/tutorials/TutorialInfoType.h"

namespace game {

class Rect;
class SceneObject;

// Shows the tutorials: one at a time, all others wait. Windows ask for theirs when they open, and then name
// what its steps point at and do:
//
//     TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_13);
//     TutorialMgr::registerDynamicTransform(TutorialInfoType::Info_13, 1, [this] { return rectOf(Btn_Craft);
//     });
//
// Without the module nothing happens.
class TutorialMgr : public ModuleBase<TutorialMgr> {
public:
    using Target = std::function<Rect*()>; // what it points at, or none

    static bool isShowTutorial() { return false; } // there is one on the screen
    static bool isCurTutorial(TutorialInfoType) { return false; }
    static bool judgeTutorialPassed(TutorialInfoType) { return false; }
    // The one whose last page was reached, until the next one begins: what it opens may go on with another.
    inline static TutorialInfoType curDoneTutorialType = TutorialInfoType::None;

    // Unless the character has passed it.
    static void ShowTutorial(SceneObject* /*parentObj*/, TutorialInfoType) {}
    static void ForceShowTutorial(SceneObject* /*parentObj*/, TutorialInfoType) {}
    static void forceEndTutorial() {}
    static void changeParentObj(SceneObject* /*newParentObj*/) {}
    // The player has done what it teaches.
    static void onTutorialInfoPassed(TutorialInfoType) {}

    // What a tap at that step does, what it points at.
    static void registerLinkAction(TutorialInfoType, int32_t /*actionNum*/, std::function<void()>) {}
    static void registerDynamicTransform(TutorialInfoType, int32_t /*transformNum*/, Target) {}
    // For later: the second call runs the action of the first, once.
    static void setTriggerTutorial(TutorialInfoType, std::function<void()>) {}
    static void activateTriggerTutorial(TutorialInfoType) {}

    // --- Beginners ---
    static void ableCheckTutorialType() {} // in the first field: from now on they may be shown
    static void onQuestDungeonFailed(bool /*moveToRecommendedFieldAfterRevive*/) {}
    static void onRevived(bool /*moveToRecommendedFieldAfterRevive*/) {}
    // The first quest begins by itself, once on each device.
    inline static std::function<void()> linkAction_QuestStart;
    static void QuestAutoStart() {}

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
};

} // namespace game
