#pragma once

#include <cstdint>
#include <vector>

#include "client/app/modules/ModuleBase.h"

namespace game {

class HUDTextEntry;

// The texts that rise from units. They are made once for all battles of a character, so that none is made
// while a battle runs. A text for which none is free is not shown.
class HudTextEntryPool : public ModuleBase<HudTextEntryPool> {
public:
    HUDTextEntry* Alloc(bool isMyText); // shown; none when all are in use
    void Free(HUDTextEntry& entry);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override;
    void OnBattleStageInit(const FieldData& fieldData) override;

private:
    struct UnusedList {
        std::vector<Ref<HUDTextEntry>> entries; // the last one goes first
        std::size_t reserved = 0;
    };

    void reserve(bool isMyText, int32_t size);
    UnusedList& listOf(bool isMyText) { return isMyText ? mine_ : others_; }

    UnusedList mine_;
    UnusedList others_;
    Ref<SceneObject> root_; // under which they were made: they go with it
};

} // namespace game
