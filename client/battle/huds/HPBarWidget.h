#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class Monster;
enum class BaseAbilityClassType : int32_t;

// The health of a unit with its shields, on a panel. That of a boss may be several bars that lie over each
// other.
class HPBarWidget : public Component {
public:
    Ref<Slider> hp, none, magical, physical; // each shield goes on where the one before ends
    Ref<Label> hpText;
    Ref<Image> bgGage;               // the next bar, behind the present one
    bool useValueMode = false;       // several bars
    std::vector<Style> hpBarResList; // their looks, the last one to go first

    void Set(const Monster* monster);
    int32_t getCurGauge() const { return curHpGauge_; } // from 0 for the last one; -1 for none yet
    static int32_t getBossGaugeCount(BaseAbilityClassType classType);

    void onCreate() override;
    COMPONENT

private:
    struct Amounts {
        float hp = -1, none = -1, magical = -1, physical = -1;
        bool operator==(const Amounts&) const = default;
    };
    void setSub_RateMode(Amounts rates);
    void setSub_ValueMode(const Amounts& values);
    bool layOut(const Monster& monster); // false when it has as many bars as the one before
    void stack(const Amounts& parts, float whole);

    float maxMonsterHp_ = -1, hpPerGauge_ = 0;
    int32_t maxGaugeCount_ = 0, curHpGauge_ = -1;
    Amounts drawn_;
    float maxHp_ = -1; // as it is drawn
};

} // namespace game
