/*
 * Keeps one popup shown and the others in a line sorted by rank. enter takes rank and patience
 * from the list below, take puts the entry in the line, and advance shows the front one if it
 * matters more than what is shown. In each frame onFrame drops what is too old before it advances,
 * so that nothing outdated gets its turn. Without an instance enter shows the popup at once.
 */
#include "client/widgets/popups/NewsLane.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NewsLane, Component)

namespace {

// For how many seconds it is worth waiting for its turn.
constexpr float always = 3600, aWhile = 20, aMoment = 4;

struct Kind {
    std::string_view popUp; // its class
    float patience;
};

// The first ones matter most. What is not in this list comes last, after a while not at all.
constexpr Kind order[] = {
    {"BossWarningPopUp", aMoment},
    {"BattleWavePopup", aMoment},
    {"GlobalMobaTeamLevelUpPopUp", aMoment},
    {"LevelUpPopUp", always},
    {"QuestChapterCompletePopUp", always},
    {"RewardPopUp", always},
    {"FieldBossRewardPopUp", always},
    {"ContentsUnlockPresent", always},
    {"JobLevelUpPopUp", aWhile},
    {"EnterFieldPopUp", aMoment},
    {"HarvestResultPopUp", aMoment},
    {"PkNoticePopUp", aWhile},
    {"BattlePowerUpPopUp", always},
    {"CastleBattleResultPopUp", always},
    {"GlobalFieldResultPopUp", always},
    {"IngamePushItem", aWhile},
    {"QuestTaskStartPopUp", aMoment},
    {"GameGuidePopUp", aWhile},
    {"SpecialOfferTurn", always},
};

} // namespace

bool (*NewsLane::isPlayerBusy)() = [] { return false; };

void NewsLane::enter(PopUpBase& news, std::function<void()> show) {
    if (!instance_) return show();
    // For a class that is not in the list find gives its end, so the rank becomes the length of
    // the list, greater than that of all in it.
    const auto* const kind = std::ranges::find(order, news.type().name, &Kind::popUp);
    const float patience = kind == std::end(order) ? aWhile : kind->patience;
    instance_->take(
        {&news, std::move(show), static_cast<std::size_t>(kind - order), FrameLoop::time() + patience});
}

std::vector<std::string> NewsLane::kinds() {
    std::vector<std::string> names;
    for (const Kind& each : order) names.emplace_back(each.popUp);
    return names;
}

void NewsLane::take(Entry entry) {
    // A popup has one entry at a time: the newer one replaces what waited or was shown, and brings
    // a new end.
    std::erase_if(waiting_, [&](const Entry& each) { return each.news == entry.news; });
    if (shown_.news == entry.news) shown_ = {};
    wait(std::move(entry));
    advance();
}

void NewsLane::wait(Entry entry) {
    entry.news->waitForTurn();
    // Before the first entry of greater rank, and so behind its equals: with 2, 5, 5, 9 waiting, a
    // new 5 goes before the 9.
    const auto behind =
        std::ranges::find_if(waiting_, [&](const Entry& each) { return each.rank > entry.rank; });
    waiting_.insert(behind, std::move(entry));
}

void NewsLane::onFrame() {
    if (!isShown() && waiting_.empty()) return;
    forgetOld();
    advance();
}

void NewsLane::advance() {
    if (isPlayerBusy()) {
        // It keeps its old end, so its time runs on while the player is busy.
        if (isShown()) wait(std::exchange(shown_, {}));
        return;
    }
    // An equal rank does not push out what is shown: with 3 shown, a waiting 3 stays where it is
    // and a 2 takes over.
    if (waiting_.empty() || (isShown() && shown_.rank <= waiting_.front().rank)) return;
    // Taken out before the shown one goes back, since that insertion shifts the entries.
    Entry next = std::move(waiting_.front());
    waiting_.erase(waiting_.begin());
    if (isShown()) wait(std::move(shown_));
    shown_ = std::move(next);
    // A copy, since the call may come back through enter and replace shown_ while the function
    // still runs.
    const auto show = shown_.show; // it may bring other news
    show();
}

// Nobody has seen them. Some were closed while they waited.
void NewsLane::forgetOld() {
    // Closed only after the loop: DoClose calls OnClose, which may enter other news and so change
    // waiting_ while erase_if goes through it.
    std::vector<Ref<PopUpBase>> old;
    std::erase_if(waiting_, [&](const Entry& each) {
        const bool isOver = !each.news || !each.news->isComing() || each.end < FrameLoop::time();
        if (isOver) old.push_back(each.news);
        return isOver;
    });
    for (const auto& news : old) {
        if (news && news->isComing()) news->DoClose();
    }
}

} // namespace game
