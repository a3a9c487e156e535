/*
 * Leads the player through the steps in a fixed order and sends the finished card. goTo is where
 * the step changes: it shows one page, lets it prepare itself and has the buttons and the counter
 * redrawn. The answers stay in the pages, and makeTempLicenseInfo collects them both for the
 * preview and for the request.
 */
#include "client/social/cards/RegisterLicenseWindow.h"

#include "client/social/cards/RegisterLicense_Photo.h"
#include "client/ui/windows/Window.h"
#include "core/ids/Uid.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/social/LicenseInfo.h"

namespace game {

AUTHORED(RegisterLicenseWindow, WidgetWindow, gender, age, nation, address, photo, prefs, check, tmp_step)

void RegisterLicenseWindow::onCreate() {
    // The order matters: address reads the nation chosen before it, and check shows what all the
    // others hold. Confirm appears only on the last.
    steps_ = {gender, age, nation, address, photo, prefs, check};
    for (Step* const step : steps_) {
        onClick(step->Btn_Prev, [this] { OnPrev(); });
        onClick(step->Btn_Next, [this] { OnNext(); });
        onClick(step->Btn_Confirm, [this] { OnCirfirm(); });
    }
}

void RegisterLicenseWindow::Show(bool show) {
    WidgetWindow::Show(show);
    if (show) goTo(0);
}

// --- From step to step ---

void RegisterLicenseWindow::goTo(std::size_t step) {
    curstep_ = step;
    // The page is made active before its onOpen runs, and the others are switched off in the same
    // pass.
    for (Step* const each : steps_) each->object()->setActive(each == GetCurrentStep());
    GetCurrentStep()->onOpen();
    Invalidate();
}

void RegisterLicenseWindow::OnNext() {
    // The check comes first, so its toast appears when an answer is missing. On the last step
    // nothing follows and the page stays.
    if (GetCurrentStep()->checkNext() && curstep_ + 1 < steps_.size()) goTo(curstep_ + 1);
}
void RegisterLicenseWindow::OnPrev() {
    if (curstep_ > 0) goTo(curstep_ - 1);
}

// Closes for who has a card: the answer that says so may have been lost with the line.
void RegisterLicenseWindow::DoInvalidate() {
    if (!mine().team.license.empty()) return void(Close());
    const bool isLast = curstep_ + 1 == steps_.size();
    const Step& step = *GetCurrentStep();
    // On the first step the button stays in view but cannot be pressed, unlike the other two,
    // which are hidden when not needed.
    GUIHelper::SetInteractable(step.Btn_Prev, curstep_ > 0);
    EngineHelper::setActive(step.Btn_Next, !isLast);
    EngineHelper::setActive(step.Btn_Confirm, isLast);
    tmp_step->setText(format("{0} / {1}", curstep_ + 1, steps_.size()));
}

// --- The card ---

std::pair<std::shared_ptr<AvatarGuildSchema>, std::shared_ptr<LicenseInfo>>
RegisterLicenseWindow::makeTempLicenseInfo(const TeamInfo& team) const {
    const auto avatar = team.getAvatar();
    // The photo is left out of both records; the preview and the request each take it from the
    // photo page.
    avatar->photoUid = 0;
    avatar->gender = gender->selected();
    avatar->nation = static_cast<int8_t>(nation->selected());
    const auto card = std::make_shared<LicenseInfo>();
    card->teamId = Uid::TEMPLICENSE;
    card->gender = avatar->gender;
    card->nation = avatar->nation;
    card->age = age->selected();
    card->address = address->selected();
    card->prefs = prefs->selected();
    return {avatar, card};
}

void RegisterLicenseWindow::OnCirfirm() {
    // Made by the same function as the preview, so what is sent matches what the player has just
    // seen.
    const auto [avatar, card] = makeTempLicenseInfo(mine());
    NetMsg::RegisterLicense request;
    request.gender = card->gender;
    request.nation = card->nation;
    request.age = card->age;
    request.address = card->address;
    request.photoUid = photo->photoUid;
    request.prefs = card->prefs;
    ask(this, request, [this](const NetMsg::RegisterLicense::Result&) { Close(); });
}

} // namespace game
