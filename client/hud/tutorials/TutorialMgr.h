#pragma once

#include <functional>
#include <map>
#include <set>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "data/tutorials/TutorialInfoType.h"

namespace game {

class Rect;
class RewardInfo;
class SceneObject;
class TutorialInfoData;
class TutorialMainWindow;

// Shows the tutorials: one at a time, all others wait. Windows ask for theirs when they open, and then name
// what its steps point at and do:
//
//     TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_13);
//     TutorialMgr::registerDynamicTransform(TutorialInfoType::Info_13, 1, [self = Ref(this)]() -> Rect* {
//         return self ? &Rect::of(*self->firstRow()) : nullptr;
//     });
//
// What they show is data (TutorialInfoTable), or is laid out in the template of their window. Without the
// module nothing is shown.
class TutorialMgr : public ModuleBase<TutorialMgr> {
public:
    using Action = std::function<void()>;
    using Target = std::function<Rect*()>; // what it points at, or none

    inline static bool DevMode = false; // for authors: none counts as passed, pages follow their data

    static bool isShowTutorial();                          // there is one on the screen
    static bool isCurTutorial(TutorialInfoType checkType); // never one that is data
    static bool judgeTutorialPassed(TutorialInfoType eType);
    // The one whose last page was reached, until the next one begins: what it opens may go on with another.
    inline static TutorialInfoType curDoneTutorialType = TutorialInfoType::None;

    // Unless the character has passed it, there is none of that type, or he is asked how to get up again.
    static void ShowTutorial(SceneObject* parentObj, TutorialInfoType eType);
    static void ForceShowTutorial(SceneObject* parentObj, TutorialInfoType eType);
    static void forceEndTutorial(); // it counts as passed
    static void giveWay();          // to what cannot wait: it comes again when its window asks
    static void changeParentObj(SceneObject* newParentObj);
    // The player has done what it teaches.
    static void onTutorialInfoPassed(TutorialInfoType eType);

    // What a tap at that step does, what it points at. Both last until no tutorial is left to show.
    static void registerLinkAction(TutorialInfoType eType, int32_t actionNum, Action linkAction);
    static void registerDynamicTransform(TutorialInfoType eType, int32_t transformNum, Target callback);
    // Sets the action that starts a tutorial later: the second call runs the action of the first, once.
    static void setTriggerTutorial(TutorialInfoType eType, Action triggerAction);
    static void activateTriggerTutorial(TutorialInfoType eType);

    // --- Beginners ---
    static void ableCheckTutorialType(); // in the first field: from now on they may be shown
    static void onQuestDungeonFailed(bool moveToRecommendedFieldAfterRevive);
    static void onRevived(bool moveToRecommendedFieldAfterRevive);
    // The character has passed it. What the server gives for that pops up, with the offer to be shown around.
    static void startTutorialAsync(TutorialInfoType tutorialInfoType, bool force);
    // The first quest begins by itself, once on each device.
    inline static Action linkAction_QuestStart;
    static void QuestAutoStart();

    // --- For the tutorials themselves ---
    // The data that draws it; none when the window has it laid out.
    static const TutorialInfoData* dataOf(TutorialInfoType eType);
    // The next one that waits comes, or the window goes. With an id, only that window's tutorial ends.
    static void closeTutorialWindow(uint32_t wndObjId);
    static void processAction(TutorialInfoType eType); // of the next step
    static void processActionDic(TutorialInfoType eType, int32_t actionNum);
    static Rect* processMagneticTransform(TutorialInfoType eType, int32_t magneticIdx);
    static int32_t GetCurMargeticTransformIdx(); // counts what is pointed at

    Routine DoInit(TaskToken) override;
    void DoRelease() override;

private:
    struct Request {
        Ref<SceneObject> parentObj;
        TutorialInfoType tutorialType = TutorialInfoType::None;
        bool force = false;
    };
    using Step = std::pair<TutorialInfoType, int32_t>;

    static void changeTutorialStateAsync(TutorialInfoType tutorialInfoType, bool byCheat,
                                         std::function<void(const std::shared_ptr<RewardInfo>&)> then = {});
    static void MoveToRecommendField();
    static TutorialInfoType GetAvailableBeginnerTutorial();

    bool mayRegister(TutorialInfoType eType) const { return tutorialWindow_ && able_.contains(eType); }
    void accept(Request request);
    void begin(const Request& request);
    void end();
    Request getAbleReserveTutorial(); // None when no more waits
    bool loadWindow();

    Ref<TutorialMainWindow> tutorialWindow_;
    std::vector<Request> reserved_;
    std::map<Step, Action> linkActions_;
    std::map<Step, Target> targets_;
    std::map<TutorialInfoType, Action> triggers_;
    int32_t linkActionCurSeq_ = 0, magneticCurIdx_ = 0;
    std::set<TutorialInfoType> able_;
    bool checkAbleList_ = false;
    bool firstQuestAutoStarted_ = false;
};

} // namespace game
