/*
 * Brings up the title screen with music, animation and logo. Editions for adults use their own
 * music and animation where these are set and fall back to the common ones otherwise, each on its
 * own.
 */
#include "client/login/LogInWindow.h"

#include "client/app/sound/Soundtrack.h"
#include "core/log/StepTime.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/BuildStage.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(LogInWindow, Component, tmp_msg, bgms, bgms_19, loginAnimationTemplate, loginTemplate19,
         loginAnimationPivot, logoTemplate, logoParents)

static bool isForAdults() {
    const BuildStage stage = BuildSetting::runtimeStage();
    return stage == BuildStage::BIRCH19 || stage == BuildStage::BIRCHONESTORE19;
}

void LogInWindow::Show() {
    StepTime::start("loginwindow");
    StepTime::check("loginwindow", "refresh");
    object()->setActive(true);
    playMusic();
    const bool other = isForAdults() && !loginTemplate19.isEmpty();
    Templates::make((other ? loginTemplate19 : loginAnimationTemplate).path(), loginAnimationPivot);
    showLogo();
}

void LogInWindow::playMusic() const {
    // An edition for adults with an empty bgms_19 plays bgms. If the chosen list is empty too, the
    // current music is left alone.
    const auto& music = isForAdults() && !bgms_19.empty() ? bgms_19 : bgms;
    if (!music.empty()) Soundtrack::PlaySoundTrack("LoginWindow", music, false);
}

void LogInWindow::showLogo() const {
    if (!logoParents || logoTemplate.isEmpty()) return;
    // Without this, a second Show would put another logo beside the first.
    for (SceneObject* old : logoParents->children()) old->destroy();
    Templates::make(logoTemplate.path(), logoParents);
}

} // namespace game
