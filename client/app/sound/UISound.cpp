/*
 * Plays the sound named by soundid when its element is clicked or when it is enabled, whichever
 * EventType selects.
 */
#include "client/app/sound/UISound.h"

#include "client/app/sound/SoundPlayer.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UISound, Component, EventType, soundid)

void UISound::OnClick() {
    if (EventType == UIEventType::Click) SoundPlayer::PlaySfx(soundid);
}

void UISound::onEnable() {
    if (EventType == UIEventType::Enable) SoundPlayer::PlaySfx(soundid);
}

} // namespace game
