#pragma once

#include <span>

#include "client/news/GameGuideType.h"

namespace game {

class BattleParam;
class QuestInfo;
class RewardInfo;

// When a guide is worth showing. What a rule does not name never brings its guide.
struct GameGuideRule {
    GameGuideType type;
    bool (*Check_Quest)(const QuestInfo& quest) = nullptr; // that the hero begins
    bool (*Check_Reward)(const RewardInfo& reward) = nullptr;
    bool (*Check_Field)(const BattleParam& battle) = nullptr; // that he enters
    GameGuideType after = GameGuideType::None;                // the guide before it
    bool (*Check_EtcAction)() = nullptr;                      // a window or a fight reports this very guide

    static std::span<const GameGuideRule> all(); // the first ones come first
};

} // namespace game
