/*
 * Ties the signals of a field battle to notices, guides and tutorials. A begun field brings the
 * first notice and the guides at once, while a wanted tutorial becomes a routine that waits until
 * nothing else claims the screen.
 */
#include "client/hud/FieldLessons.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/field/loading/LoadingUI.h"
#include "client/hud/MainUI.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/hud/notices/NoticeEventWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/ModalWindow.h"
#include "engine/objects/Scenes.h"

namespace game {

// Whoever was away reads first what he is offered, which would lie under the lesson.
static Routine showTutorial(TutorialInfoType tutorial) {
    // The null check stands before isIdle because MainUI may not exist yet. As the wait ends only
    // when it does, the line below can use the instance unchecked.
    co_await until([] {
        return !Scenes::find<LoadingUI>() && MainUI::instance && MainUI::instance->isIdle() &&
               !NoticeEventWindow::isFirstComing() && !Attention::isAsked() && !Scenes::find<ModalWindow>();
    });
    TutorialMgr::ShowTutorial(MainUI::instance->mainMenuWindow()->object(), tutorial);
}

void tellOfFields(Component& listener) {
    listener.listen(FieldBattleSceneParam::begun, [](const FieldBattleSceneParam& field) {
        TutorialMgr::ableCheckTutorialType();
        NoticeEventWindow::showFirstNotice();
        PelandroMgr::showBannerInSuccessfullyEnterTheGame();
        if (GameGuideMgr::Instance) GameGuideMgr::Instance->judgeGameGuide_Field(field.battleParam());
    });
    listener.listen(FieldBattleSceneParam::tutorialWanted, [](FieldBattleSceneParam& field) {
        // Started on the field, not on the listener, which may outlive it.
        static_cast<Component&>(field).start(showTutorial(field.tutorial)); // it ends with the battle
    });
    listener.listen(FieldBattleSceneParam::revived, TutorialMgr::onRevived);
}

} // namespace game
