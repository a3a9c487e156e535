/*
 * Keeps a board's spaces in the order of play and shows flag and reward on each of them. When the
 * board is created it collects its spaces first and then rearranges the scene objects for drawing.
 */
#include "client/events/boardgame/ZozeZizaraBoard.h"

#include <algorithm>

#include "client/social/MailDescTool.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ZozeZizaraSpace, Component, flag, icon)
AUTHORED(ZozeZizaraBoard, Component)

void ZozeZizaraSpace::SetFlag(bool on) {
    // Ends a planting animation that still runs, so that it cannot go on scaling a flag that has
    // just been set or hidden.
    Tween::finishAll(flag);
    flag->setActive(on);
}

void ZozeZizaraSpace::SetIcon(const MailRewardItem* reward) {
    icon->object()->setActive(reward && MailRewardItemDescTool::SetIcon(*reward, icon));
}

Routine ZozeZizaraSpace::PlayFlagAnimation() {
    flag->setLocalScale({2.4f, 2.4f, 1});
    co_await *Tween::scale(flag, Vector3::one, 0.4f, {.ease = Ease::OutBounce});
    co_await seconds(0.5);
}

void ZozeZizaraBoard::onCreate() {
    boardSpaceList.clear();
    for (SceneObject* const child : object()->children()) {
        if (auto* const space = child->get<ZozeZizaraSpace>()) boardSpaceList.emplace_back(space);
    }
    // Comes after the collecting, because it changes the order of the children, from which the
    // order of play was read.
    ReOrderBoardSpaces(boardSpaceList);
}

// Draws spaces that are lower on the board over those behind them.
void ZozeZizaraBoard::ReOrderBoardSpaces(const std::vector<Ref<ZozeZizaraSpace>>& spaces) {
    // Sorts a copy, so that boardSpaceList keeps the order of play. Heights of 30, 10 and 20 are
    // moved to the end as 30, 20, 10, which leaves the lowest in front.
    auto fromBehind = spaces;
    std::ranges::stable_sort(fromBehind, std::greater(),
                             [](const auto& space) { return space->object()->localPosition().y; });
    for (const auto& space : fromBehind) space->object()->toLast();
}

} // namespace game
