#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/news/PetSearching.h"
#include "core/generic/Event.h"

namespace game {

// Keeps what goes on by itself while the character is in a field, and tells who lists it what there is to
// see.
class GameNotificationManager : public ModuleBase<GameNotificationManager> {
public:
    using Items = std::vector<IGameNotificationItem*>;

    Event<const Items&> OnListUpdated; // what is shown now, the highest priority first
    void FireListUpdated();
    void RefreshPet(); // a pet has begun a search, or has been taken back from one
    const PetSearching& petSearching() const { return petSearching_; }

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData&) override;
    void OnBattleStageRelease(SceneType, const FieldData*) override { items_.clear(); }
    void OnLogOut() override;

private:
    Routine refreshNowAndThen();

    Items items_;
    PetSearching petSearching_;
};

} // namespace game
