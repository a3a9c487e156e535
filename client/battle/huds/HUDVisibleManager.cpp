/*
 * Decides which huds show, from the player's options, the kind of each hud and how crowded the
 * field is. Huds subscribe and are judged at once by isVisible; later changes come through
 * SetState, which judges one group again: pets, monsters, or all others. DoInit ties each option
 * or event to the groups it touches and starts the loop that watches for crowds. busy_ is shared
 * by all these decisions, so it must be set before the groups are judged.
 */
#include "client/battle/huds/HUDVisibleManager.h"

#include <algorithm>

#include "client/app/options/OptionManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/huds/PetHud.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/net/stores/PartyManager.h"

namespace game {

// --- Who is there ---

void HUDVisibleManager::subscribe(IVisibleHUD* hud) {
    // Subscribing twice keeps one entry but still judges the hud again.
    if (std::ranges::find(huds_, hud, &Ref<IVisibleHUD>::get) == huds_.end()) huds_.emplace_back(hud);
    hud->SetVisible(isVisible(*hud));
}
void HUDVisibleManager::unsubscribe(const IVisibleHUD* hud) {
    // Uses the occasion to drop huds that are gone as well.
    std::erase_if(huds_, [hud](const Ref<IVisibleHUD>& each) { return !each || each.get() == hud; });
}

// --- What the player wants ---

HudVisibleState HUDVisibleManager::curState() const {
    const auto state = static_cast<HudVisibleState>(OptionManager::options.hudvisible.get());
    // A crowd narrows wider choices to the party but never undoes HideAll. The comparison relies
    // on HideAll coming before the wider states in the enum.
    return busy_ && state > HudVisibleState::HideAll ? HudVisibleState::OnlyParty : state;
}
// A crowd counts as if the player had asked to hide others, whatever the option says.
bool HUDVisibleManager::hidePlayer() const {
    return busy_ || OptionManager::IsHidePlayer(CurrentBattle::getFieldData());
}
bool HUDVisibleManager::petHudActive() const {
    return !busy_ && OptionManager::options.petHudVisible.get() == 1;
}
bool HUDVisibleManager::monsterHudActive() const {
    return !busy_ && OptionManager::options.monsterHudVisible.get() == 1;
}

// --- Who shows ---

static bool isHeroPet(const IVisibleHUD& hud) {
    const WorldProxy* const world = WorldProxy::instance();
    // Without a world or a pet no hud is the hero's, so the caller then treats it as that of
    // someone else.
    const PetProxy* const pet = world ? world->heroPet() : nullptr;
    return pet && pet->Hud() == &hud;
}
static bool isFriend(const IVisibleHUD& hud) {
    return hud.GetHudType() == HudTypeSub::Me || hud.GetHudType() == HudTypeSub::Party;
}

bool HUDVisibleManager::isVisible(IVisibleHUD& hud) const {
    // The type may have changed since the last time, for example with the party, and every check
    // below reads it.
    hud.RefreshHudType();
    if (hud.GetHudType() == HudTypeSub::Observer) return false;
    // Pets and monsters have options of their own and do not depend on curState. The hero's pet
    // stays when other players are hidden, but not in a crowd, as petHudActive is false then.
    if (hud.hudType() == HudType::Pet) return petHudActive() && (isHeroPet(hud) || !hidePlayer());
    if (hud.hudType() == HudType::Monster) return monsterHudActive();
    const HudVisibleState state = curState();
    if (state == HudVisibleState::HideAll) return false;
    // Has to come before the check of hidePlayer, or the hero would lose his own hud in a crowd.
    if (hud.GetHudType() == HudTypeSub::Me) return true;
    return !hidePlayer() && (state != HudVisibleState::OnlyParty || isFriend(hud));
}

// The group none stands for every hud that is neither a pet's nor a monster's.
static HudObjectType groupOf(const IVisibleHUD& hud) {
    if (hud.hudType() == HudType::Pet) return HudObjectType::pet;
    return hud.hudType() == HudType::Monster ? HudObjectType::monster : HudObjectType::none;
}

void HUDVisibleManager::SetState(HudObjectType objecttype) {
    Huds group;
    for (IVisibleHUD* const hud : huds_) {
        // Entries whose hud is gone are skipped here, so the loops over the group need no check.
        if (hud && groupOf(*hud) == objecttype) group.emplace_back(hud);
    }
    if (objecttype != HudObjectType::none) {
        for (IVisibleHUD* const hud : group) hud->SetVisible(isVisible(*hud));
        return;
    }
    // This hides the whole group when others are to be hidden, the hero included. His hud is
    // therefore set again afterwards; the other way round it would be lost.
    SetState(curState(), group);
    const WorldProxy* const world = WorldProxy::instance();
    CombatantHud* const hero = world && world->getHero() ? world->getHero()->hud() : nullptr;
    const bool onlyWatches = hero && hero->GetHudType() == HudTypeSub::Observer;
    if (hero) hero->SetVisible(curState() != HudVisibleState::HideAll && !onlyWatches); // also in a crowd
}

// Unlike isVisible it makes no exception for the hero, so its caller has to see to him.
void HUDVisibleManager::SetState(HudVisibleState state, const Huds& huds) const {
    for (IVisibleHUD* const hud : huds) {
        hud->RefreshHudType();
        const bool isWanted =
            state == HudVisibleState::OnlyParty ? isFriend(*hud) : hud->GetHudType() != HudTypeSub::Observer;
        hud->SetVisible(isWanted && state != HudVisibleState::HideAll && !hidePlayer());
    }
}

// --- Crowds ---

bool HUDVisibleManager::CheckBusy(bool& busy) {
    const WorldProxy* const world = WorldProxy::instance();
    // Only more than the limit is a crowd: with a limit of 30, the 31st combatant makes one.
    // Without a world the result is false, and busy says nothing.
    busy = world &&
           world->GetCombatantCount() > VersionCheckModule::serverstatus().ManageMemorySetting.CrowdHudCount;
    return world;
}

static void setAll(HUDVisibleManager& huds) {
    // The three groups together cover each subscribed hud once.
    for (const auto group : {HudObjectType::none, HudObjectType::monster, HudObjectType::pet})
        huds.SetState(group);
}

void HUDVisibleManager::SetBusy(bool busy) {
    // First, because SetState reads it through curState and the option checks.
    busy_ = busy;
    setAll(*this);
}

Routine HUDVisibleManager::AutoControlHudVisivility() {
    for (;;) {
        bool busy = false;
        // Acts only on a change, so the huds are not all set again every second. Between worlds
        // the last state is kept.
        if (CheckBusy(busy) && busy != busy_) SetBusy(busy);
        co_await seconds(1);
    }
}

Routine HUDVisibleManager::DoInit(TaskToken) {
    // The loop has no end, so it is started beside this routine; waiting for it would keep the
    // listeners below from being added.
    startForLife(AutoControlHudVisivility());
    listen(PartyManager::onPartyStateChanged, [this] { SetState(HudObjectType::none); });
    listen(heroNews.level, [this](int32_t) { SetState(HudObjectType::monster); }); // to whom they are weaker
    auto& options = OptionManager::options;
    listen(options.hudvisible.changed, [this](int32_t) { SetState(HudObjectType::none); });
    listen(options.monsterHudVisible.changed, [this](int32_t) { SetState(HudObjectType::monster); });
    listen(options.petHudVisible.changed, [this](int32_t) { SetState(HudObjectType::pet); });
    listen(options.hidePlayer.changed, [this](int32_t) { onHidePlayer(); });
    co_return;
}

void HUDVisibleManager::onHidePlayer() {
    WorldProxy* const world = WorldProxy::instance();
    if (world) world->SetHidePlayer(!OptionManager::IsHidePlayer(CurrentBattle::getFieldData()));
    // All groups, since hiding players also hides the huds of other players' pets.
    setAll(*this);
}

} // namespace game
