/*
 * Shows one notice, either as a cell of the list or as a banner that closes after its answer. Both
 * ways go through Set, which fills the item and keeps the id and callback; a click on the item or
 * on its close button then reaches answer, which hands both back to the owner.
 */
#include "client/hud/pushes/IngamePushItem.h"

#include "client/hud/pushes/IngamePushWidget.h"
#include "client/ui/motion/AlphaTween.h"
#include "client/ui/motion/ScaleTween.h"
#include "client/ui/windows/Window.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/quests/AchievementTable.h"

namespace game {

AUTHORED(IngamePushItem, TimedPopUp, icon, desc, btn_close)

void IngamePushItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { answer(false); });
    GUIHelper::AddButtonHandler(btn_close, [this] { answer(true); });
}

void IngamePushItem::answer(bool justClose) {
    // The call may lead to a new Set on this very item, when the list is refreshed, and so replace
    // callback_. The copy keeps the running function alive.
    const auto call = callback_;
    if (call) call(id_, justClose);
    if (isInstant_) DoClose();
}

// An achievement has a picture of its own.
static void showIcon(Image* icon, const IngamePushItem::PushData& data) {
    if (data.type != PushType::Achievement_Complete) {
        GUIHelper::setSprite(icon, IngamePushWidget::getIcon(data.type));
        return;
    }
    int32_t id = 0;
    // The id is text here: "12" looks up row 12. If it is no number or has no row, the picture
    // isn't touched.
    const auto* const row = tryParse(data.id.get(), id) ? Data::AchievementTable()->Get(id) : nullptr;
    if (row) GUIHelper::setSprite(icon, row->icon);
}

void IngamePushItem::Set(const PushData& data, Callback callback) {
    btn_close->object()->setActive(IngamePushManager::IsRemovable(data));
    isInstant_ = false;
    id_ = data.id.get();
    callback_ = std::move(callback);
    showIcon(icon, data);
    desc->setText(textOf("innerpush", toLower(toText(data.type)), {data.data.get()}));
}

void IngamePushItem::SetInstant(const PushData& data, Callback callback) {
    Set(data, std::move(callback));
    // Has to follow Set, which clears the flag.
    isInstant_ = true;
    ShowForAWhile();
    if (!object()->active()) return DoClose(); // nobody could see it
    ScaleTween::Play(object(), 0, 1, 0.3f, false, EaseValue::Method::EaseOut);
    object()->setLocalScale(Vector3::zero);
}

void IngamePushItem::setStartDisable() {
    if (isInstant_) return;
    auto& fade = object()->need<AlphaTween>();
    fade.autoPlay = false;
    // startRemoveAllAction waits until each cell it fades is inactive, so the fade has to switch
    // the object off at its end.
    fade.deactivateObject = true;
    fade.s = 1;
    fade.e = 0;
    fade.duration = 0.1f;
    fade.Play([&fade] { fade.Reset(); }); // it is used again
}

} // namespace game
