/*
 * Shows a spectator both sides of a finished duel. Set fills the red and the blue half and stores
 * what to do after the return, while the button leads out through OnReturn of ResultWindow.
 */
#include "client/modes/competitions/ArenaObserverResultWindow.h"

#include "client/modes/competitions/MobaResultItemWidget.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"

namespace game {

AUTHORED(ArenaObserverSide, Component, win, lose, draw, avatar, imgPreset, strPreset)
AUTHORED(ArenaObserverResultWindow, ResultWindow, red, blue, Btn_Return)

void ArenaObserverSide::Set(const Fighter& fighter) {
    // Each side brings its own result, so the caller has to pass a matching pair, such as Win and
    // Lose, or Draw twice.
    win->setActive(fighter.result == ArenaResult::Win);
    lose->setActive(fighter.result == ArenaResult::Lose);
    draw->setActive(fighter.result == ArenaResult::Draw);
    avatar->SetFighter(fighter.uid);
    MobaResultItemWidget::SetPreset(ContentType::Battle_Arena, fighter.presetId, *imgPreset, *strPreset);
}

void ArenaObserverResultWindow::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
    object()->add<EnterKey>()->buttons = {Btn_Return};
}
void ArenaObserverResultWindow::Set(const ArenaObserverSide::Fighter& redFighter,
                                    const ArenaObserverSide::Fighter& blueFighter,
                                    std::function<void()> returned) {
    red->Set(redFighter);
    blue->Set(blueFighter);
    // Read when OnReturn runs, so it has to be set before the button is pressed.
    onReturnToField = std::move(returned);
}

} // namespace game
