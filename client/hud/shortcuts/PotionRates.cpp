/*
 * Ties two percentage sliders to the potion rates in the player's team options and tells the
 * server about changes in batches. A move writes the option at once and sets updateOption_. That
 * flag is then taken either by send or by the routine that wakes a second after the last move, so
 * one batch of moves is sent once. bind must run before show, which uses the sliders it stores.
 */
#include "client/hud/shortcuts/PotionRates.h"

#include <cmath>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/math/ToInteger.h"
#include "messages/character/Settings.h"

namespace game {

void PotionRates::bind(OptionSlider& hp, OptionSlider& mp, std::function<void()> changed) {
    hp_ = &hp;
    mp_ = &mp;
    const auto follow = [&](OptionSlider& slider, float OptionSchema::*rate) {
        slider.setRange(0, 100);
        // Setting a slider from show also lands here, and isShowing_ keeps that from counting as
        // the player's choice. A value of 35 is stored as a rate of about 0.35.
        slider.onValueChanged = [this, rate, changed](int64_t value) {
            TeamInfo* const mine = Session::getTeamInfo();
            if (isShowing_ || !mine) return;
            mine->options.*rate = static_cast<float>(value) * 0.01f;
            updateOption_ = true;
            // Stopping the earlier wait restarts the second, so a drag gives one request instead
            // of one per step.
            sending_.stop();
            sending_ = hp_->startForLife(sendLater());
            changed();
        };
    };
    follow(hp, &OptionSchema::useHpPotionRate);
    follow(mp, &OptionSchema::useMpPotionRate);
}

void PotionRates::show() {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine) return;
    isShowing_ = true;
    hp_->setValue(toInteger<int64_t>(std::ceil(mine->options.useHpPotionRate * 100)));
    mp_->setValue(toInteger<int64_t>(std::ceil(mine->options.useMpPotionRate * 100)));
    isShowing_ = false;
}

static NetMsg::ChangeOption choice() {
    NetMsg::ChangeOption request;
    // Needs team info, which takeNews has checked for both callers. The request gets its own copy
    // of the options.
    request.options = std::make_shared<OptionSchema>(Session::getTeamInfo()->options);
    return request;
}
bool PotionRates::takeNews() {
    // The flag is cleared even when there is no team info, and nothing is sent then.
    return std::exchange(updateOption_, false) && Session::getTeamInfo();
}
void PotionRates::send() {
    if (takeNews()) NetMsgExtension::RequestWithLock(choice(), [](const NetMsg::ChangeOption::Result&) {});
}
Routine PotionRates::sendLater() {
    co_await seconds(1);
    if (takeNews()) NetMsgExtension::Request(choice()); // he may go on moving them
}

} // namespace game
