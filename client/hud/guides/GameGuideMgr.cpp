/*
 * Remembers which guides the player has read and picks the next one when something happens.
 * Quests, rewards, fields and reported moments all pass through showGameGuide, which hands the
 * first fitting rule to the pop-up. The pop-up calls back processClose, which records the guide
 * and may bring its successor.
 */
#include "client/hud/guides/GameGuideMgr.h"

#include <algorithm>

#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/MainUI.h"
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/net/session/Session.h"
#include "client/news/GameGuides.h"
#include "core/text/StringExtention.h"
#include "core/text/TextUtil.h"
#include "engine/device/Preferences.h"

namespace game {

constexpr const char* preference = "GameGuideTypeKeys";

// The list is loaded before listening, or guides already read would come again. A default argument
// does not travel with a function pointer, so GameGuides::met has to deliver both values of judge.
Routine GameGuideMgr::DoInit(TaskToken) {
    loadGameGuideTypes();
    listen(Session::onApplyReward, [this](const RewardInfo& reward) { judgeGameGuide_Reward(&reward); });
    listen(QuestManager::begun, [this](const QuestInfo* quest) { judgeGameGuide_Quest(quest); });
    listen(GameGuides::met, judge);
    co_return;
}

// --- What the player has read ---

bool GameGuideMgr::checkGuidePassed(GameGuideType checkType) const {
    return !std::ranges::count(read_, checkType);
}

// Reads which guides the player has seen. Unknown names are left out.
void GameGuideMgr::loadGameGuideTypes() {
    read_.clear();
    const std::string all = Preferences::text(preference);
    for (const std::string_view name : split(all, ';')) {
        GameGuideType type = GameGuideType::None;
        // checkGuidePassed also drops duplicates: "Pet;Pet;Guild" loads as Pet and Guild.
        if (EnumUtil<GameGuideType>::TryParse(name, false, type) && checkGuidePassed(type)) {
            read_.push_back(type);
        }
    }
}
// Names are stored, not numbers, so the enum may be reordered; a renamed type is unknown to the
// next load and counts as unread.
void GameGuideMgr::saveGameGuideTypes() const {
    std::vector<std::string> names;
    for (const GameGuideType type : read_) names.push_back(toText(type));
    Preferences::set(preference, StringExtention::JoinStr(names, ";"));
    Preferences::save();
}

// --- Moments ---

GameGuidePopUp* GameGuideMgr::popUp() {
    return MainUI::instance ? MainUI::instance->popups->gameGuide.get() : nullptr;
}

template <class Condition>
void GameGuideMgr::showGameGuide(const Condition& condition, bool repeatable) {
    GameGuidePopUp* const guide = popUp();
    // Nothing is queued: a moment that falls here is lost until it is reported again.
    if (!guide || guide->isActive() || guide->isComing()) return;
    const auto rules = GameGuideRule::all();
    const auto rule = std::ranges::find_if(
        rules, [&](const GameGuideRule& each) { return checkGuidePassed(each.type) && condition(each); });
    if (rule != rules.end()) guide->Show(rule->type, repeatable);
}

void GameGuideMgr::judgeGameGuide_Quest(const QuestInfo* questInfo) {
    if (!questInfo) return;
    showGameGuide([&](const auto& rule) { return rule.Check_Quest && rule.Check_Quest(*questInfo); });
}
void GameGuideMgr::judgeGameGuide_Reward(const RewardInfo* reward) {
    if (!reward) return;
    showGameGuide([&](const auto& rule) { return rule.Check_Reward && rule.Check_Reward(*reward); });
}
void GameGuideMgr::judgeGameGuide_Field(const BattleParam* battleParam) {
    if (!battleParam) return;
    showGameGuide([&](const auto& rule) { return rule.Check_Field && rule.Check_Field(*battleParam); });
}
void GameGuideMgr::judgeGameGuide_PrevGuide(GameGuideType eType) {
    // None is the default of GameGuideRule::after, so without this test it would match the rules
    // that have no predecessor.
    if (eType != GameGuideType::None)
        showGameGuide([&](const GameGuideRule& rule) { return rule.after == eType; });
}
void GameGuideMgr::judgeGameGuide_EtcAction(GameGuideType eType, bool repeatable) {
    // A type whose rule has no Check_EtcAction, such as Pet, cannot be brought this way.
    const auto isDue = [eType](const GameGuideRule& rule) {
        return rule.type == eType && rule.Check_EtcAction && rule.Check_EtcAction();
    };
    showGameGuide(isDue, repeatable);
}

// The type must stay a copy: Hide sets the pop-up's own curType_ to None, yet the last step still
// needs the closed type.
void GameGuideMgr::processClose(GameGuideType type, bool repeatable) {
    const bool isGuide = std::ranges::count(GameGuideRule::all(), type, &GameGuideRule::type) > 0;
    if (!DevMode && isGuide && !repeatable && checkGuidePassed(type)) {
        read_.push_back(type);
        saveGameGuideTypes();
    }
    // Hiding comes before the follow-up, because showGameGuide gives up while the pop-up is
    // active. Closing Weapons thus leads on to ItemStrength.
    if (popUp()) popUp()->Hide();
    judgeGameGuide_PrevGuide(type);
}

} // namespace game
