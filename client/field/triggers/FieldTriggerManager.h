#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "client/battle/view/indicators/IPathData.h"
#include "client/field/triggers/FieldTrigger.h"
#include "messages/party/Party.h"

namespace game {

// The triggers of the field in which a battle takes place. The server hears when the hero comes to one, and
// the arrows before his feet lead to the next.
class FieldTriggerManager : public Component {
public:
    // Takes the triggers that wait for something.
    void Init(WorldProxy& worldProxy, const std::vector<FieldSettingTrigger*>& triggerSettings);
    [[noreturn]] static void Add(FieldTrigger& trigger); // all come with the stage: it throws

    const std::vector<Ref<FieldTrigger>>& triggers() const { return triggers_; }
    FieldTrigger* getNextTrigger() const; // the first one that has not gone off, or none
    // Somebody has come to one. The server hears of the hero.
    void onTriggeredPoint(const Monster& monster, const TriggerPoint& point);
    std::optional<Vector3> GetNextPosition(
        const Vector3& heroPos) const;                 // none before the first one went off
    std::shared_ptr<const IPathData> pathData() const; // gives the same, none without it

    void onDestroy() override;

private:
    FieldTrigger* create(const FieldSettingTrigger& setting);
    void onPartyMember(const NetMsg::ActivateTrigger::Notify& notify);
    void leadOn();

    Ref<WorldProxy> worldProxy_;
    std::vector<Ref<FieldTrigger>> triggers_;
    std::optional<TriggerPoint> nextTriggerPoint_;
};

} // namespace game
