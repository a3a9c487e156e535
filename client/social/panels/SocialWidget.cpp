/*
 * Lists the friends who are online under two tabs, and lets a card fly into the menu button when
 * one of them enters the player's place. onFrame watches the session for a new group and hooks
 * onMemberNotify to it. An event there asks for a redraw and, if the friend is here, waits for his
 * avatar and then hands him to the notifier. The notifier takes a card from its pool, grows it,
 * moves it into the button and puts it back.
 */
#include "client/social/panels/SocialWidget.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/AvatarManager.h"
#include "client/social/users/UserListItem.h"
#include "client/ui/windows/Window.h"
#include "engine/animation/Tween.h"

namespace game {

using NetMsg::SocialMember;
using NetMsg::SocialMemberState;

AUTHORED(SocialWidget, DropDownPanel, sameTab, otherTab, rows<UserListItem>(smartGrid), notifier)
AUTHORED(SocialMemberNotifier, Component, card)

// --- Who is online ---

void SocialWidget::onCreate() {
    DropDownPanel::onCreate();
    tabGroup_.init({sameTab, otherTab});
    // Selected before the callback is set, so this first choice cannot set off a redraw.
    tabGroup_.setSelected(sameTab);
    tabGroup_.OnTabChanged = [this](TabMenu&) { DoInvalidate(); };
}

void SocialWidget::prepare() {
    tabGroup_.setSelected(sameTab);
}

void SocialWidget::DoInvalidate() {
    const auto group = Session::HasInstance() ? Session::instance()->socialGroup : nullptr;
    if (!isOpened() || !group) return;
    const Text field = CurrentBattle::getFieldId();
    const uint64_t battle = CurrentBattle::getBattleStateId();
    const auto members = sameTab->selected() ? group->getSameStateMembers(field, battle)
                                             : group->getOtherStateMembers(field, battle);
    smartGrid->SetData<UserListItem>(members.get(),
                                     [](const auto& member, UserListItem& row) { row.Set(member); });
    smartGrid->setPos(0);
}

// --- Who has come ---

void SocialWidget::onFrame() {
    DropDownPanel::onFrame();
    if (Session::HasInstance()) hearOfGroup();
}

// Runs in every frame but does its work only when the group has changed. heard_ is weak, so this
// widget does not keep an old group alive; a group that is gone locks to null, which equals having
// no group at all.
void SocialWidget::hearOfGroup() {
    const auto& group = Session::instance()->socialGroup;
    if (heard_.lock() == group) return;
    heard_ = group;
    if (!group) return;
    // The group may outlive this widget, so the callback holds a Ref and tests it before use.
    group->onMemberEvent = [self = Ref(this)](const SocialMember& member, SocialMemberState state) {
        if (self) self->onMemberNotify(member, state);
    };
    Invalidate();
}

// An empty field id counts as nowhere. Without that test a member with no field would match a
// player whose own id is empty too.
static bool isHere(const SocialMember& member) {
    return !member.fieldId.empty() && member.fieldId == CurrentBattle::getFieldId() &&
           member.battleStateId == CurrentBattle::getBattleStateId();
}
// Asks the current group instead of the member copied at the event, because the avatar may arrive
// after he has moved on or signed out.
static bool isStillHere(uint64_t teamId) {
    const auto group = Session::instance()->socialGroup;
    return group && std::ranges::any_of(*group->members, [=](const auto& each) {
               return each && each->teamId == teamId && isHere(*each);
           });
}

void SocialWidget::onMemberNotify(const SocialMember& member, SocialMemberState state) {
    if (state == SocialMemberState::Enter && isHere(member) && button()) {
        AvatarManager::once(member.teamId, notifier, [this, member](uint64_t id, const AvatarManager::Card&) {
            if (isStillHere(id)) notifier->fireOne(*button()->object(), member);
        });
    }
    Invalidate();
}

// --- Cards of those ---

static constexpr std::size_t atOnce = 3;

// Takes back every card, including one whose flight was broken off, so that none stays marked as
// used and lost to the pool.
void SocialMemberNotifier::onEnable() {
    reserve(atOnce);
    for (PooledObj& each : objs_) {
        Tween::stopAll(each.obj);
        each.obj->setActive(false);
        each.bUsed = false;
    }
}

void SocialMemberNotifier::reserve(std::size_t count) {
    while (objs_.size() < count) {
        SceneObject* const made = Templates::copy(*card, object());
        made->setActive(false);
        objs_.push_back({made});
    }
}

// Hands out the first free card. When all 3 are in use, before is 3, the pool grows to 6 and entry
// 3, the first new one, is taken. Growing may move the entries, so the iterator is set anew, and a
// caller must not keep the returned reference past the next call.
SocialMemberNotifier::PooledObj& SocialMemberNotifier::take() {
    auto free = std::ranges::find(objs_, false, &PooledObj::bUsed);
    if (free == objs_.end()) {
        const std::size_t before = objs_.size();
        reserve(before + atOnce);
        free = objs_.begin() + static_cast<std::ptrdiff_t>(before);
    }
    free->bUsed = true;
    return *free;
}

void SocialMemberNotifier::fireOne(const SceneObject& button, const SocialMember& member) {
    if (!object()->active()) return;
    SceneObject& shown = *take().obj;
    const Vector3 from = button.position();
    shown.setPosition(from);
    const Vector3 place = shown.localPosition();
    shown.setLocalPosition({place.x, 0, place.z});
    // With no size the card is active yet unseen. It begins to grow only when the row calls back
    // into show.
    shown.setLocalScale(Vector3());
    shown.setActive(true);
    shown.getInTree<UserListItem>()->Set(std::make_shared<SocialMember>(member), {},
                                         [this, obj = Ref(&shown), from] { show(*obj, from); });
}

// The card grows for half a second, stays for another, then moves and shrinks together in a third,
// so it goes back to the pool about 1.5 seconds after this call.
void SocialMemberNotifier::show(SceneObject& shown, Vector3 button) {
    SoundPlayer::PlaySfx("friend_notification");
    const auto grown = Tween::scale(&shown, Vector3::one, 0.5f, {.ease = Ease::OutBounce});
    constexpr float stays = 0.5f; // seconds
    Tween::moveInWorld(&shown, button, 0.5f, {.delay = stays, .after = grown});
    Tween::scale(&shown, Vector3(), 0.5f,
                 {.delay = stays, .after = grown, .onEnd = [this, obj = Ref(&shown)] {
                      // Searched for by its object, since objs_ may have grown during the flight
                      // and a reference kept from the start would dangle.
                      const auto used = std::ranges::find(objs_, obj, &PooledObj::obj);
                      used->obj->setActive(false);
                      used->bUsed = false;
                  }});
}

} // namespace game
