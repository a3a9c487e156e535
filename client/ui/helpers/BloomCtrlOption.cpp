/*
 * Switches the bloom of the interface camera on and off with this component; the graphics quality
 * is read only on enabling, so a later change of it shows the next time.
 */
#include "client/ui/helpers/BloomCtrlOption.h"

#include "client/app/options/OptionManager.h"
#include "client/ui/windows/IMainUI.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BloomCtrlOption, Component)

void BloomCtrlOption::onEnable() {
    if (!IMainUI::instance) return;
    IMainUI::instance->enableBloomToUICamera(OptionManager::options.grapicQuality.get() == 2);
}

void BloomCtrlOption::onDisable() {
    if (IMainUI::instance) IMainUI::instance->enableBloomToUICamera(false);
}

} // namespace game
