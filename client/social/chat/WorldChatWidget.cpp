/*
 * Switches the chat's input between ordinary and world speech: speaker icon, background colour and
 * access to emotions change together. Turning it on also closes the emotion panel, and turning it
 * off only brings its tabs back.
 */
#include "client/social/chat/WorldChatWidget.h"

#include "client/social/chat/EmotionWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(WorldChatWidget, Component, ChatWorldIcon, iconWorldSpeaker, iconGlobalSpeaker, BgImage,
         emotionWidget, bgColor, bgGlobalColor, bgOriginalColor, levelLimit)

void WorldChatWidget::SetActiveItem(bool on, bool isGlobal) {
    ChatWorldIcon->setActive(on);
    EngineHelper::setActive(iconWorldSpeaker, !isGlobal);
    EngineHelper::setActive(iconGlobalSpeaker, isGlobal);
    for (TabMenu* const tab : {emotionWidget->Tab_Ani.get(), emotionWidget->Tab_Emoticon.get()}) {
        EngineHelper::setActive(tab, !on);
    }
    if (on) emotionWidget->Hide();
    // Off wins over isGlobal: with on false the original colour returns, whichever speaker was
    // chosen.
    BgImage->color = !on ? bgOriginalColor : isGlobal ? bgGlobalColor : bgColor;
}

} // namespace game
