#include "client/hud/dialogs/Dialog.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Dialog, Component)

void Dialog::Play(const std::vector<std::string>&, const OnEnded& onDlgEnded, bool) {
    if (onDlgEnded) onDlgEnded();
}
void Dialog::PlayByTimeline(const std::string&, bool, bool, const OnEnded& onDlgEnded) {
    if (onDlgEnded) onDlgEnded();
}
void Dialog::Stop(bool, bool) {}
void Dialog::ClearAndStop() {}

} // namespace game
