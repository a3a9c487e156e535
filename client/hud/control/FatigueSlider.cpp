/*
 * Shows how far the team is from the fatigue limit, as a gauge and a head picture that onFrame()
 * keeps up to date. The slider's type decides which fatigue is read, which rate counts and which
 * pictures are used. If no state of the game's parameters changes that rate, onCreate() hides the
 * whole widget. A tap opens a popup with details, which are refreshed while it is open and which a
 * timer closes again.
 */
#include "client/hud/control/FatigueSlider.h"

#include <algorithm>

#include "client/app/reports/ErrorLineChecker.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/math/ToInteger.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FatigueSlider, Component, fatigueType, gaugeImg, headImg, objPopup, detailText, Btn_showPopUp,
         colors)

float FatigueSlider::rateOf(const FatigueState& state, FatigueType type) {
    return type == FatigueType::Battle ? state.expRate : state.resrcProbRate;
}
float FatigueSlider::fatigueOf(const TeamTable& team) const {
    return fatigueType == FatigueType::Battle ? team.battleFatigue : team.resrcFatigue;
}

bool FatigueSlider::SupportFatigue(FatigueType fatigueType) {
    const GameParameters* const rules = Data::GameParameters(); // none before the game's data are there
    // A rate of 1 changes nothing: rates of 1, 1 and 0.5 make the type count, while 1, 1 and 1 do
    // not.
    const auto counts = [=](const FatigueState& state) { return rateOf(state, fatigueType) != 1; };
    return rules && std::ranges::any_of(rules->fatigueState, counts);
}

void FatigueSlider::onCreate() {
    objPopup->setActive(false);
    if (!SupportFatigue(fatigueType)) {
        detailText->object()->setActive(false);
        object()->setActive(false);
        return;
    }
    GUIHelper::AddButtonHandler(Btn_showPopUp, [this] { OnFaigueSliderClicked(); });
    if (objPopup->get<Button>()) return;
    GUIHelper::AddButtonHandler(objPopup, [this] {
        // Stopped first, or the old timer would close the popup too early when it is opened again.
        popupTimer_.stop();
        objPopup->setActive(false);
    });
}

void FatigueSlider::OnFaigueSliderClicked() {
    objPopup->setActive(true);
    // Fills in the text at once instead of a frame later. The popup has to be active before this,
    // as onFrame() writes details only then.
    onFrame();
    // A tap while the timer runs does not start another, so the popup still closes three seconds
    // after the first one.
    if (!popupTimer_) popupTimer_ = startForLife(CoPopupTimer());
}
Routine FatigueSlider::CoPopupTimer() {
    co_await seconds(3);
    objPopup->setActive(false);
}

static TexturePath headOf(FatigueSlider::FatigueType type, int32_t step) {
    const char* const name = type == FatigueSlider::FatigueType::Battle ? "fatigue" : "fatiguegather";
    // There are pictures for steps 1 to 4, and others take the nearest: step 0 gives
    // icon_fatigue_1.png and step 6 icon_fatigue_4.png.
    return TexturePath(format("Images/main_default/icon_{0}_{1}.png", name, std::clamp(step, 1, 4)));
}

void FatigueSlider::onFrame() {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const GameParameters& rules = *Data::GameParameters();
    const float fatigue = fatigueOf(team->team);
    const auto [step, state] = rules.GetFatigueState(fatigue);
    ErrorLineChecker guard("FatigueSlider", "onFrame", "");
    guard.Check("headImg", headImg);
    // The exchange stores the new step and returns the old one, so the picture is set only on a
    // change. The initial -1 makes the first real step count as one.
    if (std::exchange(fatigueStateIdx_, step) != step)
        GUIHelper::setSprite(headImg, headOf(fatigueType, step));
    guard.Check("popupDetailText", detailText);
    if (state && objPopup->activeSelf()) showDetails(fatigue, step, *state);
    // A fatigue of 50 with a maximum of 200 leaves 0.75. A maximum of 0 gives 0 instead of a
    // division by zero, and the gauge keeps at least 0.01.
    const float rest = rules.fatigueMax > 0 ? 1 - fatigue / rules.fatigueMax : 0;
    gaugeImg->fill = std::max(rest, 0.01f);
    guard.Complete();
}

// Shows what is left, the step of tiredness and what the character still gains, in the colour of the step.
void FatigueSlider::showDetails(float fatigue, int32_t step, const FatigueState& state) {
    // The step is an index into colors; one without a colour leaves the text as it was.
    if (step < 0 || step >= std::ssize(colors)) return;
    const auto colored = [&](const std::string& text) {
        return format("<color=#{0}>{1}</color>", colors[static_cast<std::size_t>(step)], text);
    };
    const auto rest = toInteger<int32_t>(Data::GameParameters()->fatigueMax - fatigue);
    GUIHelper::setFormat(detailText, colored(toText(rest)),
                         colored(LocalStringMgr::getString("fatiguestate", toText(step))),
                         colored(toText(rateOf(state, fatigueType))), 0);
}

} // namespace game
