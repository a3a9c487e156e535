#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/assets/AssetPath.h"

namespace game {

class ZozeZizaraEventWidget;

// How the piece of a board game moves, and what its boards look like. Times are in seconds.
class ZozeZizaraEventData : public DataAssetBase<ZozeZizaraEventData> {
public:
    struct ZozeZizaraData {
        int32_t checkValue = 0;         // of the events that are played on it
        std::string widgetTemplatePath; // a ZozeZizaraEventWidget
        void authored(Authored& fields);
    };

    float moveUpTime = 0.5f, moveDownTime = 0.5f; // of a hop; a step across takes the first one alone
    float moveDelay = 0.2f;                       // before the first step, and after each
    float jumpXRate = -0.5f, jumpYRate = 0.5f;    // how far a hop leaves its way, in lengths of the step
    float rollDiceTime = 1.5f, rollDiceSpeed = 1;
    TexturePath defaultEventBgImg; // where the event's own cannot be had
    std::vector<ZozeZizaraData> zozeZizaraDataList;

    // The board of such events, below the parent, in place of the one that was shown before. None for an
    // unknown number.
    ZozeZizaraEventWidget* GetZozeZizaraData(int32_t checkValue, SceneObject* parent);
    std::vector<int32_t> GetAvailableCheckValue() const;

    void authored(Authored& fields);

private:
    Pooled currentWidget_;
};

} // namespace game
