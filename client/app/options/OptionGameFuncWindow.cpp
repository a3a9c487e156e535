/*
 * Joins a page of toggles to two stores: the permissions in the session's TeamInfo, which also go
 * to the server, and two chat options in OptionManager. A press writes to the store first and then
 * calls DoInvalidate, which sets the toggles from the stores again. So what is shown follows the
 * stores, not the press itself.
 */
#include "client/app/options/OptionGameFuncWindow.h"

#include "client/app/options/OptionManager.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/log/Logger.h"
#include "engine/templates/Authored.h"
#include "messages/character/Settings.h"

namespace game {

AUTHORED(OptionGameFuncWindow, WidgetWindow, allowWhisper, allowFriend, allowPartyInvite, allowProposeInvite,
         allowaAdoptInvite, allowProposePopup, allowCheckStat, monsterChatBalloon, miniChatWorldOn,
         optional(autoBattleSight))

std::vector<OptionGameFuncWindow::Permission> OptionGameFuncWindow::permissions() const {
    // Both onCreate and DoInvalidate go through this table, so a permission added here gets its
    // callback and its display together.
    return {
        {allowWhisper, &OptionSchema::allowWhisper},    {allowFriend, &OptionSchema::allowFriend},
        {allowPartyInvite, &OptionSchema::allowInvite}, {allowProposeInvite, &OptionSchema::allowPropose},
        {allowaAdoptInvite, &OptionSchema::allowAdopt}, {allowProposePopup, &OptionSchema::allowProposePopup},
        {allowCheckStat, &OptionSchema::allowCheckStat}};
}

void OptionGameFuncWindow::onCreate() {
    if (autoBattleSight) autoBattleSight->setRange(0, 20);
    for (const Permission& each : permissions()) {
        // The flag is copied into the callback, as the table it comes from is gone once the loop
        // ends.
        each.toggle->callback = [this, flag = each.flag](const TabMenu& toggle) {
            TeamInfo* const team = Session::getTeamInfo();
            if (!team) return;
            // The toggle still has its state from before the press, so the opposite is stored: one
            // shown as on writes false, and DoInvalidate then shows it as off.
            team->options.*flag = !toggle.selected();
            DoInvalidate();
            sendOptionChanged();
        };
    }
    // These two options are stored the other way round: 1 stands for off.
    const auto bind = [this](TabMenu& toggle, SystemOption OptionManager::Options::*option) {
        toggle.callback = [this, option](const TabMenu& pressed) {
            (OptionManager::options.*option).set(pressed.selected() ? 1 : 0);
            DoInvalidate();
        };
    };
    bind(*monsterChatBalloon, &OptionManager::Options::monsterChatBalloon);
    bind(*miniChatWorldOn, &OptionManager::Options::miniChatWorldOn);
}

void OptionGameFuncWindow::DoInvalidate() {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without team info the refresh ends here, for the two chat options as well.
    if (!team) return Logger::Log("no teamInfo");
    for (const Permission& each : permissions()) each.toggle->setSelected(team->options.*each.flag);
    const OptionManager::Options& options = OptionManager::options;
    monsterChatBalloon->setSelected(options.monsterChatBalloon.get() != 1);
    miniChatWorldOn->setSelected(options.miniChatWorldOn.get() != 1);
}

// Nobody waits for the answer.
void OptionGameFuncWindow::sendOptionChanged() {
    NetMsg::ChangeOption change;
    // Sends a copy of all the options, not just the changed one. The caller has made sure that
    // there is team info.
    change.options = std::make_shared<OptionSchema>(Session::getTeamInfo()->options);
    NetMsgExtension::Request(change);
}

} // namespace game
