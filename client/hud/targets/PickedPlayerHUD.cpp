/*
 * Turns a tap into a ray through the battle camera, clicks the first target it meets and, when two
 * or more are left, lists them as tags so that the player can choose otherwise. Control runs from
 * OnPicking through Show to setData; a tapped tag hands its target back to processSelectTarget.
 * onFrame closes the list when its time is up, too few targets are valid or one is too far away.
 * Targets are held as Ref, since a click can end them between these steps.
 */
#include "client/hud/targets/PickedPlayerHUD.h"

#include <algorithm>
#include <map>

#include "battle/monsters/Monster.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/InnerPanel.h"
#include "engine/device/Input.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PickedPlayerTag, Component, tmp_name)
AUTHORED(PickedPlayerHUD, Component, grid, several(3, tags), viewCount, disableDistance, totalLiveTime)

// --- One of them ---

void PickedPlayerTag::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        if (auto* const list = object()->getInParents<PickedPlayerHUD>()) list->processSelectTarget(target_);
    });
}

static std::string tagOf(const PickingTarget& target) {
    using Type = PickingTarget::TargetType;
    const std::string name = target.getTagName();
    if (target.getTargetType() == Type::Player) return format("<color=#cccccc>{0}</color>", name);
    if (target.getTargetType() != Type::Dungeon) return format("<color=#ffcc33>{0}</color>", name);
    return format("<color=#33ccff>{0}</color> ", name) + LocalStringMgr::getString("buttontxt", "enter");
}

void PickedPlayerTag::Set(PickingTarget& target) {
    target_ = &target;
    tmp_name->setText(tagOf(target));
    Rect& ground = Rect::of(*object());
    // The width follows the text, so the text must be set first: a label that starts at 10 and
    // wants 80 gives 10 + 80 + 15 = 105. The height stays.
    ground.setSize({Rect::of(*tmp_name->object()).anchoredPosition.x + tmp_name->preferredWidth() + 15,
                    ground.size().y});
}

// --- The list ---

void PickedPlayerHUD::onCreate() {
    InnerPanel::on(grid, [this] { close(); });
    close();
}

// Without a usable pointer or camera, picked_ and an open list stay as they were; a ray that meets
// nothing clears the one and closes the other.
bool PickedPlayerHUD::OnPicking() {
    const Vector2 at = Input::pointer();
    if (at.x > 100000 || !BattleCamera::IsValidCamera()) return false;
    const auto hits = PickingTarget::RaycastAll(BattleCamera::ScreenPointRenderTargetToRay(at));
    picked_ = hits.empty() ? nullptr : hits[0];
    Show(hits);
    return !hits.empty();
}
bool PickedPlayerHUD::hasPickedFighter() const {
    return picked_ && dynamic_cast<const Combatant*>(picked_->handler.get());
}

void PickedPlayerHUD::Show(std::vector<PickingTarget*> targets) {
    // The old targets lose their mark here, before setData overwrites the tags that lead to them.
    if (isOpened()) close();
    if (targets.empty()) return;
    std::vector<Ref<PickingTarget>> there(targets.begin(), targets.end());
    // Done before sorting, as the order by type below may put another target first.
    targets[0]->onClick();
    std::erase_if(there, [](const auto& each) { return !each; }); // the click may have ended some
    if (there.size() < 2) return;
    targets.assign(there.begin(), there.end());
    std::ranges::stable_sort(targets, {}, [](const auto* each) { return each->getTargetType(); });
    setData(targets);
    grid->object()->setActive(true);
    distanceCheckDelay_ = 0;
    curLiveTime_ = totalLiveTime;
}

void PickedPlayerHUD::setData(const std::vector<PickingTarget*>& targets) {
    // Five targets with three tags and a viewCount of 2 give two rows; a negative viewCount counts
    // as 0.
    const std::size_t count =
        std::min({targets.size(), tags.size(), static_cast<std::size_t>(std::max(viewCount, 0))});
    for (std::size_t i = 0; i < tags.size(); ++i) {
        tags[i]->object()->setActive(i < count);
        if (i >= count) continue;
        targets[i]->onPicked(true);
        tags[i]->Set(*targets[i]);
    }
    Rect& room = Rect::of(*grid->object());
    const float margins = static_cast<float>(grid->padding.top + grid->padding.bottom);
    room.setSize({room.size().x, margins + (grid->cellSize.y + 3) * static_cast<float>(count)});
}

std::vector<PickingTarget*> PickedPlayerHUD::valid() const {
    std::vector<PickingTarget*> found;
    for (const auto& tag : tags) {
        // A hidden tag keeps its last target, so the active flag decides whether it counts.
        PickingTarget* const target = tag->object()->activeSelf() ? tag->target() : nullptr;
        if (target && target->isValid()) found.push_back(target);
    }
    return found;
}

void PickedPlayerHUD::onFrame() {
    if (!isOpened()) return;
    distanceCheckDelay_ -= BattleTime::deltaTime();
    curLiveTime_ -= BattleTime::deltaTime();
    const auto offered = valid();
    if (curLiveTime_ < 0 || offered.size() < 2) return close();
    if (distanceCheckDelay_ >= 0 || !CurrentBattle::getFieldData()) return;
    // Adding instead of assigning keeps the remainder: a delay of -0.02 becomes 0.08, which holds
    // the pace at about ten checks a second.
    distanceCheckDelay_ += 0.1f;
    const Monster* const hero = CurrentBattle::hero();
    const Vector3 from = hero ? hero->getPos() : Vector3();
    const auto isFar = [&](const PickingTarget* each) {
        return Vector3::Distance(each->getTagPos(), from) > disableDistance;
    };
    if (std::ranges::any_of(offered, isFar)) close();
}

void PickedPlayerHUD::processSelectTarget(PickingTarget* target) {
    // Closing first takes the marks off the offered targets; the chosen one is marked again after
    // its click, if it still exists.
    close();
    if (!target) return;
    const Ref<PickingTarget> chosen = target;
    target->onClick();
    if (chosen) chosen->onPicked(true);
}

void PickedPlayerHUD::close() {
    for (const auto& tag : tags) {
        if (isOpened() && tag->object()->activeSelf() && tag->target()) tag->target()->onPicked(false);
    }
    // Hidden last: isOpened in the loop reads this flag, and the marks would stay on if it were
    // off already.
    grid->object()->setActive(false);
}

} // namespace game
