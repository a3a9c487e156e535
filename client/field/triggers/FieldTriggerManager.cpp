/*
 * Builds a FieldTrigger for each stage setting that has a real condition, and keeps the point to
 * which the hero is led. A trigger's callback arrives in onTriggeredPoint, a party member's
 * message in onPartyMember; both end in leadOn, which copies the next trigger's point into
 * nextTriggerPoint_. GetNextPosition and the shared way from pathData read that copy.
 */
#include "client/field/triggers/FieldTriggerManager.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/GameClient.h"
#include "client/net/NetMsgExtension.h"
#include "core/generic/Exception.h"

namespace game {

void FieldTriggerManager::Init(WorldProxy& worldProxy,
                               const std::vector<FieldSettingTrigger*>& triggerSettings) {
    worldProxy_ = &worldProxy;
    triggers_.clear();
    nextTriggerPoint_.reset();
    for (const FieldSettingTrigger* const each : triggerSettings) {
        const auto waits = [](TriggerType condition) { return condition != TriggerType::None; };
        // A list that is empty or holds only None makes no trigger.
        if (!std::ranges::any_of(each->triggerPoint.condition, waits)) continue;
        triggers_.emplace_back(create(*each));
        // Started only after create has called Init and filled objects, which the running check
        // uses.
        triggers_.back()->startTrigger();
    }
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &FieldTriggerManager::onPartyMember, true);
    }
}
void FieldTriggerManager::onDestroy() {
    if (GameClient* const client = GameClient::Instance) {
        // Takes back the subscription made in Init, as the handler is bound to this component.
        client->SubscribePacket(this, &FieldTriggerManager::onPartyMember, false);
    }
}

FieldTrigger* FieldTriggerManager::create(const FieldSettingTrigger& setting) {
    const std::string name = TriggerPointUtil::getName(setting.triggerPoint);
    auto* const made = SceneObject::create(name, object())->add<FieldTrigger>();
    made->Init(*worldProxy_, setting.triggerPoint, [this](const Monster& monster, const TriggerPoint& point) {
        onTriggeredPoint(monster, point);
    });
    for (auto* const each : setting.object()->allInTree<FieldTriggerableObject>(true)) {
        made->objects.emplace_back(each);
    }
    return made;
}
void FieldTriggerManager::Add(FieldTrigger&) {
    throw NotImplementedException();
}

// --- Somebody comes to one ---

void FieldTriggerManager::onTriggeredPoint(const Monster& monster, const TriggerPoint& point) {
    if (worldProxy_->isHero(&monster)) {
        NetMsg::ActivateTrigger request;
        request.triggerIndex = point.nodeIndex;
        NetMsgExtension::Request(request);
    }
    // Runs for a monster other than the hero too; only the request above is for him alone.
    leadOn();
}

// The server has this from the party member himself, so it is not told again.
void FieldTriggerManager::onPartyMember(const NetMsg::ActivateTrigger::Notify& notify) {
    const auto isIts = [&](const auto& each) {
        return each && each->pointData.nodeIndex == notify.triggerIndex;
    };
    // Notices about a team that is not in this world, or an index that none of these triggers has,
    // change nothing.
    const bool isHere = worldProxy_ && worldProxy_->findPlayerByTeamId(notify.teamId);
    if (isHere && std::ranges::any_of(triggers_, isIts)) leadOn();
}

FieldTrigger* FieldTriggerManager::getNextTrigger() const {
    FieldTrigger* next = nullptr;
    for (const auto& each : triggers_) {
        if (!each || !each->isActive()) continue;
        // Order comes from nodeIndex, not from the place in the list: with 1 gone off and 3 and 2
        // still active, 2 is next. For equal indices the earlier entry stays. A trigger that has
        // been reset counts again.
        if (!next || each->pointData.nodeIndex < next->pointData.nodeIndex) next = each;
    }
    return next;
}
void FieldTriggerManager::leadOn() {
    // With no active trigger left the last point stays, so the way does not vanish.
    if (const FieldTrigger* const next = getNextTrigger()) nextTriggerPoint_ = next->pointData;
}

// --- The way ---

std::optional<Vector3> FieldTriggerManager::GetNextPosition(const Vector3&) const {
    if (!nextTriggerPoint_) return std::nullopt;
    return nextTriggerPoint_->pos;
}

std::shared_ptr<const IPathData> FieldTriggerManager::pathData() const {
    class Way : public IPathData {
    public:
        explicit Way(const FieldTriggerManager* triggers) : triggers_(triggers) {}
        std::optional<Vector3> GetNextPosition(const Vector3& playerPos) const override {
            return triggers_ ? triggers_->GetNextPosition(playerPos) : std::nullopt;
        }

    private:
        // Tested before use, because whoever shares the way can hold it longer than the manager
        // lives.
        const Ref<const FieldTriggerManager> triggers_;
    };
    return std::make_shared<Way>(this);
}

} // namespace game
