/*
 * Runs linkAction on a tap or on a long press, whichever longPress asks for. Both gestures are
 * registered once and the flag is read as they occur, so it may change afterwards.
 */
#include "client/hud/tutorials/TutorialActionLinker.h"

#include "client/ui/buttons/LongPressButton.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TutorialActionLinker, Component, longPress)

void TutorialActionLinker::onCreate() {
    const auto react = [this](bool held) {
        if (held == longPress) OnClickAction();
    };
    GUIHelper::AddLongButtonAndAddListener(
        object(), [=] { react(false); }, [=] { react(true); }, nullptr);
}

void TutorialActionLinker::OnClickAction() {
    // The copy keeps the running function alive when it assigns linkAction anew.
    const auto action = linkAction; // it may name the next one
    if (action) action();
}

void TutorialActionLinker::setReacting(bool reacts) {
    // Both are switched: a disabled button whose graphic still caught the pointer would block what
    // lies below. Either may be absent.
    if (auto* const button = object()->get<LongPressButton>()) button->setEnabled(reacts);
    if (auto* const graphic = object()->get<Graphic>()) graphic->catchesPointer = reacts;
}

} // namespace game
