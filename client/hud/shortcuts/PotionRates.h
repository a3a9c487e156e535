#pragma once

#include <functional>

#include "client/ui/sliders/OptionSlider.h"

namespace game {

// Two sliders with which the player says how weak the hero may be before he drinks a potion by himself. The
// server hears of it when it is sent, or a second after his last choice: he may leave the game at any time.
class PotionRates {
public:
    // `changed` runs when the player has moved one.
    void bind(OptionSlider& hp, OptionSlider& mp, std::function<void()> changed);
    void show(); // as the character has it
    void send(); // what the player has changed since, if anything

private:
    bool takeNews(); // whether the server has yet to hear of something; from then on it has
    Routine sendLater();

    Ref<OptionSlider> hp_, mp_;
    bool isShowing_ = false;
    bool updateOption_ = false; // the server has yet to hear of it
    Running sending_;           // waits for a second without another choice
};

} // namespace game
