/*
 * Closes at most one open panel for each call, in a fixed order: macros, emotions, the camera,
 * channels, the party's confirmation and its menu, then the social and the union panel. Each part
 * is taken through made() and tested for null before it is asked anything. The first that closes
 * something ends the search with true.
 */
#include "client/hud/PanelsBeside.h"

#include "client/hud/MainMenuWindow.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/social/chat/MacroChatWidget.h"
#include "client/social/panels/SocialWidget.h"
#include "client/social/panels/UnionWidget.h"
#include "client/social/party/PartyPopUpMenu.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/screenshot/ScreenShotWidget.h"
#include "client/widgets/channels/ChannelWidget.h"

namespace game {

// With both open, one call hides the macros and the next one the emotions.
static bool closeLines(const ChatWindowMini& chat) {
    if (chat.macroWidget->isOpen()) {
        chat.macroWidget->Hide();
    } else if (chat.emotionWidget->isOpen()) {
        chat.emotionWidget->Hide();
    } else {
        return false;
    }
    return true;
}

static bool closeParty(const PartyWidget& party) {
    if (party.createConfirm->isActive()) {
        party.createConfirm->Show(false);
    } else if (party.popUp->object()->activeSelf()) {
        party.popUp->Close();
    } else {
        return false;
    }
    return true;
}

// Null counts as not open, so the result of made() can be passed straight in.
static bool closeDropDown(DropDownPanel* panel) {
    if (!panel || !panel->isOpened()) return false;
    panel->Show(false);
    return true;
}

bool closePanelBeside(const MainMenuWindow& bar) {
    if (const auto* const chat = bar.chatMini.made(); chat && closeLines(*chat)) return true;
    if (auto* const camera = bar.screenShotWidget.made(); camera && camera->isOpen()) {
        camera->Reactive();
        return true;
    }
    if (auto* const channels = bar.channelWidget.made(); channels && channels->IsOpened()) {
        channels->OnCloseChannelChange();
        return true;
    }
    if (const auto* const party = bar.party.made(); party && closeParty(*party)) return true;
    // The second call is skipped when the first has closed something, which keeps it to one panel
    // at a time.
    return closeDropDown(bar.socialWidget.made()) || closeDropDown(bar.unionWidget.made());
}

} // namespace game
